/** The account through which somebody acts for a customer: a document, and the user who signs in. */
import { type BusinessDocument, strict } from '@/core/documents';
import { createOnce, RequestFailure } from '@/core/request';
import type { Step } from '@/core/steps';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../access/calls';
import { organizationAll } from '../access/OrganizationService';
import { getAllRoles } from '../access/RoleService';
import { existTelephone, list, saveOrUpdate } from '../access/UserService';
import { paramUtil } from '../params';
import { assignRoles } from './systemAccount';

export const ACCOUNTS = { collectionName: 'customer_systemAccount_info', serviceName: 'customer' };
const SCHEMA = { uniqueCode: 'SystemAccount', content: { collectionName: ACCOUNTS.collectionName } };

export interface Account {
  account: string;
  custId: string;
  custCode: string;
  custName?: string;
  name?: string;
  telno?: string;
  email?: string;
  /** Missing while the user isn't complete. */
  userId?: string;
  /** "0" once frozen, "1" once activated. */
  accountStatus?: string;
  /** "yes" once it has been activated. */
  isValid?: string;
}
export type AccountDocument = BusinessDocument<Account>;

/** Codes of the organisation and the role of all partners, and the name of the password that resets give. */
async function portalSettings() {
  const [organization, role, password] = await paramUtil.get('createAccountInfo');
  if (!organization?.name || !role?.name || !password?.name) {
    throw new RequestFailure('refused', {
      said: '参数“客户账户设置”不完整',
      inEnglish: 'The parameter "createAccountInfo" is not complete',
    });
  }
  return { organization: organization.name, role: role.name, passwordName: password.name };
}

export const getPasswordName = async (): Promise<string> => (await portalSettings()).passwordName;

/** Where partners belong and what they may do, by their ids. */
async function portalPlace() {
  const settings = await portalSettings();
  const orgId = flatTree(dataIn(await organizationAll({ valid: '1' }))).find(
    ({ code }) => code === settings.organization,
  )?.id;
  const roleId = (dataIn(await getAllRoles({ valid: ['1'] })) ?? []).find(({ code }) => code === settings.role)?.id;
  if (orgId && roleId) return { orgId, roleId };
  throw new RequestFailure('refused', {
    said: '没有找到客户所属机构或客户角色',
    inEnglish: 'The organisation or the role of partners does not exist',
  });
}

/** One account on its way through several writes. Whatever stopped, the next try goes on from there. */
export class PortalAccount {
  constructor(private document: Pick<AccountDocument, 'content'> & { id?: string }) {}

  get id(): string {
    return this.document.id ?? '';
  }

  get data(): Account {
    return this.document.content.formData;
  }

  /** Takes over what was typed. */
  change(values: Partial<Account>): void {
    const { content } = this.document;
    this.document = { ...this.document, content: { ...content, formData: { ...this.data, ...values } } };
  }

  /** Stores the document, which arises with the first time; `change` is asked when its turn comes. */
  store(change: () => Partial<Account> = () => ({})): Step {
    return {
      name: trStr('账户', 'the account'),
      write: async (how) => {
        this.change(change());
        const { content, id } = this.document;
        const to = { schema: SCHEMA, serviceName: ACCOUNTS.serviceName, content };
        const update = (known: string) => strict.updateDocument({ ...to, id: known }, how);
        const stored = id
          ? await update(id)
          : await createOnce(
              this,
              content,
              () => strict.createDocument(to, { ...how, once: this }),
              (made) => update(made.id),
            );
        this.document = { ...this.document, id: stored.id };
      },
    };
  }

  /** Makes the user who signs in, with organisation and role; nobody gets in before the account is activated. */
  async complete(): Promise<Step[]> {
    if (this.data.userId) return [];
    const { orgId, roleId } = await portalPlace();
    // An earlier try may have made the user and stopped then. Numbers of accounts are given once.
    let userId = await this.findUser();
    return [
      {
        name: trStr('用户', 'the user'),
        check: () => this.checkTelephone(userId),
        write: async (how) => {
          const { account: username, name = '', telno, email } = this.data;
          const organizations = [{ id: orgId, isDefault: '1' as const, organizationName: '' }];
          const user = { username, name, telno, email, organizations };
          // Nobody knows this password: the holder signs in by a code, or with the one that the activation sends.
          userId ??= dataIn(
            await saveOrUpdate({ user: { ...user, valid: '0', addOrEdit: 'add', password: secret() } }, how),
          )?.id;
        },
      },
      {
        name: trStr('角色', 'the role'),
        write: async () => dataIn(await assignRoles({ roleId, orgId, userId: userId ?? '' })),
      },
      this.store(() => ({ userId })),
    ];
  }

  /** Brings the user up to date with what was typed. */
  changeUser(): Step {
    const { userId: id, name, telno, email } = this.data;
    return {
      name: trStr('用户', 'the user'),
      check: () => this.checkTelephone(id),
      write: async (how) =>
        dataIn(await saveOrUpdate({ user: { id, name, telno, email, addOrEdit: 'edit' }, entityId: id }, how)),
    };
  }

  private async checkTelephone(id: string | undefined): Promise<undefined> {
    dataIn(await existTelephone({ telno: this.data.telno ?? '', id }));
  }

  private async findUser(): Promise<string | undefined> {
    const { account } = this.data;
    const found = dataIn(await list({ username: account, page: { current: 1, pageSize: 100 } }))?.content;
    return found?.find(({ username }) => username === account)?.id;
  }
}

const secret = () => `${[...crypto.getRandomValues(new Uint32Array(4))].join('')}-Aa`;
