import { useCallback } from 'react';
import type { Action } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { type BusinessDocument, strict } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { STAYS } from '@/core/request';
import type { ScreenProps } from '@/core/routing/routes';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { pickDocuments } from '@/lists/pickDocuments';
import { RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../../access/calls';
import { ACCOUNTS, createAccount, portalSettings, SCHEMA } from '../creating';
import * as service from '../systemAccount';

interface Account {
  account: string;
  custId: string;
  custCode: string;
  custName?: string;
  userId: string;
  /** "0" once frozen. */
  accountStatus?: string;
  isValid?: string;
}
type AccountDocument = BusinessDocument<Account>;

const of = ({ content }: AccountDocument) => content.formData;
const isFrozen = (one: AccountDocument) => of(one).accountStatus === '0';

const State = ({ one }: { one: AccountDocument }) =>
  isFrozen(one) ? (
    <StateMark kind="over">{trStr('已冻结', 'Frozen')}</StateMark>
  ) : (
    <StateMark kind="good">{trStr('已激活', 'Open')}</StateMark>
  );

/** The accounts of business partners, of one customer if the address names it. */
export default function SystemAccountsPage({ location }: ScreenProps) {
  const customer = location.query.id;
  const read = useCallback<ReadRows<AccountDocument>>(
    async ({ currentPage, pageSize, conditions: { account = '', custName = '', state } }) => {
      const all = await strict.getDocuments<AccountDocument>(ACCOUNTS, STAYS);
      const found = all.filter(
        (one) =>
          (!customer || of(one).custId === customer) &&
          of(one).account.includes(account) &&
          (of(one).custName ?? '').includes(custName) &&
          (!state || isFrozen(one) === (state === '0')),
      );
      return { dataArray: found.slice((currentPage - 1) * pageSize, currentPage * pageSize), count: found.length };
    },
    [customer],
  );
  const rows = useRows(read, { conditions: {}, pageSize: 20 });

  const change = async (one: AccountDocument, operation: keyof typeof OPERATIONS) => {
    const { question, done, steps } = OPERATIONS[operation];
    const isWanted = await ask({
      title: trStr(...question),
      content: `${of(one).account} ${of(one).custName ?? ''}`,
      okText: trStr('确定', 'OK'),
      okButtonProps: { danger: true },
      cancelText: trStr('取消', 'Cancel'),
      autoFocusButton: 'cancel',
    });
    if (!isWanted) return;
    try {
      await writeInSteps(steps(one, (await portalSettings()).passwordName));
      message.success(trStr(...done));
    } finally {
      // What is half done shows, and can be done again.
      await rows.ask();
    }
  };
  const add: Action = {
    text: trStr('新增', 'Add'),
    kind: 'main',
    async onClick() {
      const [picked] =
        (await pickDocuments({
          list: 'custBasicInfoQuery',
          service: 'customer',
          single: true,
          title: ['选择客户', 'Choose the customer'],
        })) ?? [];
      if (!picked) return;
      const { custId: custCode, custName } = picked.content?.formData ?? {};
      const custId = picked.uniqueId ?? picked.id ?? '';
      createAccount({ custId, custCode: String(custCode), custName: String(custName) }, rows.ask);
    },
  };
  return (
    <RowsPage
      name={trStr('客户账户', 'Partner accounts')}
      actions={[add]}
      search={
        <SearchBoxes
          boxes={[
            { name: 'account', label: trStr('账户名', 'Account') },
            { name: 'custName', label: trStr('客户名称', 'Customer') },
            {
              name: 'state',
              label: trStr('状态', 'State'),
              options: [
                { value: '1', label: trStr('已激活', 'Open') },
                { value: '0', label: trStr('已冻结', 'Frozen') },
              ],
            },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>{rows.isSearched ? trStr('没有符合条件的账户', 'No account fits the search') : undefined}</Nothing>
      }
      columns={[
        {
          key: 'custName',
          title: trStr('客户名称', 'Customer'),
          render: (_, one) => of(one).custName,
          isFilling: true,
        },
        { key: 'custCode', title: trStr('客户编号', 'Customer no.'), width: 160, render: (_, one) => of(one).custCode },
        { key: 'account', title: trStr('账户名', 'Account'), width: 160, render: (_, one) => of(one).account },
        { key: 'state', title: trStr('状态', 'State'), width: 112, render: (_, one) => <State one={one} /> },
      ]}
      card={(one) => ({
        name: of(one).custName,
        state: <State one={one} />,
        lines: [{ text: of(one).account, value: of(one).custCode }],
      })}
      operations={(one) => [
        isFrozen(one)
          ? { text: trStr('激活', 'Open'), onClick: () => change(one, 'thaw') }
          : { text: trStr('冻结', 'Freeze'), kind: 'refusal', onClick: () => change(one, 'freeze') },
        { text: trStr('重置密码', 'Reset password'), onClick: () => change(one, 'reset') },
      ]}
    />
  );
}

const keep = (one: AccountDocument, changed: Partial<Account>) => ({
  name: trStr('账户状态', "the account's state"),
  write: (how: object) =>
    strict.updateDocument(
      {
        id: one.id,
        schema: SCHEMA,
        serviceName: 'customer',
        content: { ...one.content, formData: { ...of(one), ...changed } },
      },
      how,
    ),
});
const mail = ({ id: accountId }: AccountDocument, type: 'Frozen' | 'Thaw' | 'PasswordReset') => ({
  name: trStr('通知邮件', 'the mail'),
  write: async (how: object) => dataIn(await service.accountSendMail({ accountId, type }, how)),
});
const reset = (one: AccountDocument, passwordName: string) => ({
  name: trStr('密码', 'the password'),
  write: async (how: object) =>
    dataIn(await service.passwordReset({ userId: of(one).userId, accountId: one.id, passwordName }, how)),
});
const user = (one: AccountDocument, call: typeof service.lock) => ({
  name: trStr('用户', 'the user'),
  write: async () => dataIn(await call({ ids: [{ id: of(one).userId }] })),
});

interface Operation {
  question: readonly [chinese: string, english: string];
  done: readonly [chinese: string, english: string];
  steps: (one: AccountDocument, passwordName: string) => readonly Step[];
}

const OPERATIONS: Record<'freeze' | 'thaw' | 'reset', Operation> = {
  freeze: {
    question: ['冻结该账户？', 'Freeze this account?'],
    done: ['用户已冻结', 'The account is frozen'],
    steps: (one) => [user(one, service.lock), keep(one, { accountStatus: '0' }), mail(one, 'Frozen')],
  },
  thaw: {
    question: ['激活该账户并重置密码？', 'Open this account and reset its password?'],
    done: ['用户已激活', 'The account is open'],
    steps: (one, passwordName) => [
      user(one, service.valid),
      reset(one, passwordName),
      keep(one, { accountStatus: '1', isValid: 'yes' }),
      mail(one, 'Thaw'),
    ],
  },
  reset: {
    question: ['重置该账户的密码？', 'Reset the password of this account?'],
    done: ['密码已重置', 'The password was reset'],
    steps: (one, passwordName) => [reset(one, passwordName), mail(one, 'PasswordReset')],
  },
};
