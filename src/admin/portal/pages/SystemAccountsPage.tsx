import { useMemo } from 'react';
import { paramUtil } from '@/admin/params';
import { type Action, adding } from '@/components/Actions';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { usePhone } from '@/core/device';
import { strict } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { STAYS } from '@/core/request';
import type { ScreenProps } from '@/core/routing/routes';
import { type Step, writeInSteps } from '@/core/steps';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { pickDocuments } from '@/lists/pickDocuments';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../../access/calls';
import { handleShow, judgeRole } from '../../access/checks';
import { ACCOUNTS, type AccountDocument, getPasswordName, PortalAccount } from '../PortalAccount';
import * as service from '../systemAccount';
import { createAccount, openAccount, readCustomer } from './openAccount';

const of = ({ content }: AccountDocument) => content.formData;

const STATES = {
  0: ['over', '已冻结', 'Frozen'],
  1: ['good', '已激活', 'Open'],
  new: ['waiting', '待激活', 'To be activated'],
} as const;

const stateOf = (one: AccountDocument) => {
  const { accountStatus } = of(one);
  return accountStatus === '0' || accountStatus === '1' ? accountStatus : 'new';
};

function State({ one }: { one: AccountDocument }) {
  const [kind, chinese, english] = STATES[stateOf(one)];
  return <StateMark kind={kind}>{trStr(chinese, english)}</StateMark>;
}

/** The accounts of business partners, of one customer if the address names it. */
export default function SystemAccountsPage({ location }: ScreenProps) {
  const customer = location.query.id;
  const isPhone = usePhone();
  const mayEdit = handleShow('user:edit');
  const userRole = useStore(({ user }) => user.userRole);
  // Some roles prepare accounts, and only look at them once these are in use.
  const { value: verdict } = useLookUp('rule', async () =>
    judgeRole({ roleParameter: await paramUtil.get('systemUserParam'), userRole: userRole.map(({ code }) => code) }),
  );
  const isReadonly = (one: AccountDocument) => !mayEdit || !verdict || (verdict === '1' && of(one).isValid === 'yes');
  const read = useMemo(
    () =>
      inPages(async ({ account = '', custName = '', state }) => {
        const all = await strict.getDocuments<AccountDocument>(ACCOUNTS, STAYS);
        return all.filter(
          (one) =>
            (!customer || of(one).custId === customer) &&
            of(one).account.includes(account) &&
            (of(one).custName ?? '').includes(custName) &&
            (!state || stateOf(one) === state),
        );
      }),
    [customer],
  );
  const rows = useRows(read, { conditions: {}, pageSize: 20 });

  const open = async (one: AccountDocument) => {
    if (await openAccount(one, isReadonly(one))) await rows.ask();
  };
  const change = async (one: AccountDocument, operation: keyof typeof OPERATIONS) => {
    const { question, done, steps } = OPERATIONS[operation];
    const isWanted = await ask({
      title: trStr(...question),
      content: `${of(one).account} ${of(one).custName ?? ''}`,
      okButtonProps: { danger: true },
      autoFocusButton: 'cancel',
    });
    if (!isWanted) return;
    try {
      await writeInSteps(await steps(new PortalAccount(one)));
      message.success(trStr(...done));
    } finally {
      // What is half done shows, and can be done again.
      await rows.ask();
    }
  };
  const add = adding(async () => {
    const chosen = customer ?? (await pickCustomer());
    const found = chosen && (await readCustomer(chosen));
    if (found && (await createAccount(found))) await rows.ask();
    else if (chosen && !found) message.warning(trStr('没有找到该客户', 'There is no such customer'));
  });
  const operations = (one: AccountDocument): Action[] => [
    ...(isPhone ? [{ text: trStr('查看', 'View'), onClick: () => open(one) }] : []),
    ...(isReadonly(one)
      ? []
      : stateOf(one) === '1'
        ? [
            { text: trStr('冻结', 'Freeze'), kind: 'refusal' as const, onClick: () => change(one, 'freeze') },
            { text: trStr('重置密码', 'Reset password'), onClick: () => change(one, 'reset') },
          ]
        : [{ text: trStr('激活', 'Activate'), onClick: () => change(one, 'thaw') }]),
  ];
  return (
    <RowsPage
      name={trStr('客户账户', 'Partner accounts')}
      actions={mayEdit ? [add] : undefined}
      search={
        <SearchBoxes
          boxes={[
            { name: 'account', label: trStr('账户名', 'Account') },
            { name: 'custName', label: trStr('客户名称', 'Customer') },
            {
              name: 'state',
              label: trStr('状态', 'State'),
              options: Object.entries(STATES).map(([value, [, chinese, english]]) => ({
                value,
                label: trStr(chinese, english),
              })),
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
        {
          key: 'account',
          title: trStr('账户名', 'Account'),
          width: 160,
          render: (_, one) => <NameLink onClick={() => void open(one)}>{of(one).account}</NameLink>,
        },
        { key: 'name', title: trStr('姓名', 'Name'), width: 112, render: (_, one) => of(one).name },
        { key: 'telno', title: trStr('手机号', 'Telephone'), width: 144, render: (_, one) => of(one).telno },
        { key: 'state', title: trStr('状态', 'State'), width: 128, render: (_, one) => <State one={one} /> },
      ]}
      card={(one) => ({
        name: of(one).custName,
        state: <State one={one} />,
        lines: [{ text: of(one).account, value: of(one).name }],
      })}
      operations={mayEdit || isPhone ? operations : undefined}
      drawnFrom={[rows.rows, verdict]}
    />
  );
}

async function pickCustomer(): Promise<string | undefined> {
  const [picked] =
    (await pickDocuments({
      list: 'custBasicInfoQuery',
      service: 'customer',
      single: true,
      title: ['选择客户', 'Choose the customer'],
    })) ?? [];
  return picked?.uniqueId ?? picked?.id;
}

type Mail = 'Frozen' | 'Thaw' | 'PasswordReset';

const mail = (own: PortalAccount, type: Mail): Step => ({
  name: trStr('通知邮件', 'the mail'),
  write: async (how) => dataIn(await service.accountSendMail({ accountId: own.id, type }, how)),
});
const reset = (own: PortalAccount, passwordName: string): Step => ({
  name: trStr('密码', 'the password'),
  write: async (how) =>
    dataIn(await service.passwordReset({ userId: own.data.userId ?? '', accountId: own.id, passwordName }, how)),
});
const user = (own: PortalAccount, call: typeof service.lock): Step => ({
  name: trStr('用户', 'the user'),
  write: async () => dataIn(await call({ ids: [{ id: own.data.userId ?? '' }] })),
});

interface Operation {
  question: readonly [chinese: string, english: string];
  done: readonly [chinese: string, english: string];
  steps: (own: PortalAccount) => Promise<readonly Step[]>;
}

const OPERATIONS: Record<'freeze' | 'thaw' | 'reset', Operation> = {
  freeze: {
    question: ['冻结该账户？', 'Freeze this account?'],
    done: ['用户已冻结', 'The account is frozen'],
    steps: async (own) => [user(own, service.lock), own.store(() => ({ accountStatus: '0' })), mail(own, 'Frozen')],
  },
  thaw: {
    question: ['激活该账户并重置密码？', 'Activate this account and reset its password?'],
    done: ['用户已激活', 'The account is open'],
    steps: async (own) => [
      // An account whose creation stopped half way is finished first.
      ...(await own.complete()),
      user(own, service.valid),
      reset(own, await getPasswordName()),
      own.store(() => ({ accountStatus: '1', isValid: 'yes' })),
      mail(own, 'Thaw'),
    ],
  },
  reset: {
    question: ['重置该账户的密码？', 'Reset the password of this account?'],
    done: ['密码已重置', 'The password was reset'],
    steps: async (own) => [reset(own, await getPasswordName()), mail(own, 'PasswordReset')],
  },
};
