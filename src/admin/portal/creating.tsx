/*
 * Opens a dialog that makes an account for a customer: a user who can sign in, that user's role,
 * and a document that ties both to the customer. `createAccount` keeps its progress in variables
 * around `save`, so saving again after a failure skips the steps that are done. Before any write,
 * `portalPlace` turns the codes that `portalSettings` reads from a parameter into ids.
 */
import { Input } from 'antd';
import { ContactFields } from '@/admin/access/ContactFields';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../access/calls';
import { organizationAll } from '../access/OrganizationService';
import { getAllRoles } from '../access/RoleService';
import type { Organization } from '../access/types';
import { saveOrUpdate } from '../access/UserService';
import { nextSerial, paramUtil } from '../params';
import { assignRoles } from './systemAccount';

export const ACCOUNTS = { collectionName: 'customer_systemAccount_info', serviceName: 'customer' };
export const SCHEMA = { uniqueCode: 'SystemAccount', content: { collectionName: ACCOUNTS.collectionName } };

export interface Customer {
  custId: string;
  custCode: string;
  custName: string;
}

interface Holder {
  name: string;
  telno: string;
  email?: string;
}

/** Codes of the organisation and the role of all partners, and the name of the password that resets give. */
export async function portalSettings() {
  // The items are read by position: organisation, role, password. Changing their order in the
  // parameter changes what they mean here.
  const [organization, role, password] = await paramUtil.get('createAccountInfo');
  if (!organization?.name || !role?.name || !password?.name) {
    throw new RequestFailure('refused', {
      said: '参数“客户账户设置”不完整',
      inEnglish: 'The parameter "createAccountInfo" is not complete',
    });
  }
  return { organization: organization.name, role: role.name, passwordName: password.name };
}

/**
 * Puts each organisation before its descendants, so a search by code reaches all levels of the
 * tree.
 */
const flat = (tree: readonly Organization[]): Organization[] =>
  tree.flatMap((one) => [one, ...flat(one.children ?? [])]);

/** Where partners belong and what they may do, by their ids. */
async function portalPlace() {
  const settings = await portalSettings();
  const orgId = flat(dataIn(await organizationAll({ valid: '1' })) ?? []).find(
    ({ code }) => code === settings.organization,
  )?.id;
  const roleId = (dataIn(await getAllRoles({ valid: ['1'] })) ?? []).find(({ code }) => code === settings.role)?.id;
  // Both ids are needed before the first write; without them the save ends here and no user is
  // made.
  if (orgId && roleId) return { orgId, roleId };
  throw new RequestFailure('refused', {
    said: '没有找到客户所属机构或客户角色',
    inEnglish: 'The organisation or the role of partners does not exist',
  });
}

/** Makes an account for somebody who acts for the customer. What is done already isn't done again by the next try. */
export function createAccount(customer: Customer, onSaved: () => unknown): void {
  // These three last as long as the dialog, not just for one save. They are what lets a second try
  // go on where the first one stopped.
  let account: string | undefined;
  let userId = '';
  let isGranted = false;
  const save = async (holder: Holder, once: object) => {
    const { orgId, roleId } = await portalPlace();
    // `??=` draws the number once for each dialog, so a retry keeps it. The first `$` of the key
    // is a plain character: for "ZL001004" the key is "customerAccount$ZL001004", and a serial
    // "001" gives the account "ZL001004001".
    account ??= customer.custCode + (await nextSerial(`customerAccount$${customer.custCode}`, '000', { stays: true }));
    // A constant keeps the type `string` inside the functions below; `account` may be undefined
    // there as far as the type check knows.
    const username = account;
    const organizations = [{ id: orgId, isDefault: '1' as const, organizationName: '' }];
    const makeUser = async () => {
      // Nobody knows this password: the holder signs in by a code, or with the one that a reset sends.
      const user = { ...holder, username, organizations, valid: '1' as const, addOrEdit: 'add', password: secret() };
      userId = dataIn(await saveOrUpdate({ user }, { once }))?.id ?? '';
    };
    // The flag is set only after the role was assigned, so a failed call is made again by the next
    // save.
    const grant = async () => {
      dataIn(await assignRoles({ roleId, orgId, userId }));
      isGranted = true;
    };
    // `userId` is read when this step runs, not when the list of steps is built; by then
    // `makeUser` has filled it.
    const keep = (how: object) => {
      const formData = { ...customer, account: username, userId, accountStatus: '1', isValid: 'yes' };
      return strict.createDocument({ schema: SCHEMA, serviceName: 'customer', content: { formData } }, how);
    };
    // The order matters: the role needs the id of the user, and the document records that id. The
    // document is in the list on each try, since nothing is finished without it. If the role
    // fails, the next save has two steps, the role and the account.
    await writeInSteps([
      ...(userId ? [] : [{ name: trStr('用户', 'the user'), write: makeUser }]),
      ...(isGranted ? [] : [{ name: trStr('角色', 'the role'), write: grant }]),
      { name: trStr('账户', 'the account'), write: keep },
    ]);
    message.success(trStr(`账户 ${username} 已创建`, `The account ${username} was created`));
  };
  // `refusedAt` ties the code `TELNO_EXIST` to the field `telno`, so that refusal is shown at the
  // telephone number.
  openRecord<Holder>({
    title: trStr(`新建账户—${customer.custName}`, `New account — ${customer.custName}`),
    save,
    refusedAt: { [codeConstants.TELNO_EXIST.code]: 'telno' },
    fields: (
      <>
        <Field
          name="name"
          label={trStr('姓名', 'Name')}
          rules={[{ required: true, whitespace: true, message: trStr('请输入姓名', 'Please enter the name') }]}
        >
          <Input maxLength={50} />
        </Field>
        <ContactFields />
      </>
    ),
    onSaved,
  });
}

/**
 * Joins four random 32-bit numbers as decimal text: 7, 12, 305 and 4 would give "7123054-a". The
 * ending adds a sign and a small letter to what would be digits alone.
 */
const secret = () => `${[...crypto.getRandomValues(new Uint32Array(4))].join('')}-a`;
