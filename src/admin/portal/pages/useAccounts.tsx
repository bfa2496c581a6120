/*
 * Holds what the screens of accounts share: the rows, the states with their labels, and the
 * operations with their questions and messages. `useAccounts` reads and filters the accounts, and
 * `change` is the one way to freeze, activate or reset, whether it starts from a row or from the
 * opened form. After a change the rows are asked for again, so what is shown comes from the server
 * and isn't adjusted by hand.
 */
import { useMemo } from 'react';
import { type Action, adding } from '@/components/Actions';
import { StateMark } from '@/components/StateMark';
import { usePhone } from '@/core/device';
import { ask, message } from '@/core/notices';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { pickDocuments } from '@/lists/pickDocuments';
import { inPages, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../../access/calls';
import { handleShow } from '../../access/checks';
import type { Account } from '../systemAccount';
import * as service from '../systemAccount';
import { createAccount, openAccount } from './openAccount';

/**
 * Each entry holds the kind of mark, then the Chinese and the English label. The search offers the
 * states in this order, and its values are these keys.
 */
export const STATES = {
  frozen: ['over', '已冻结', 'Frozen'],
  open: ['good', '已激活', 'Open'],
  new: ['waiting', '待激活', 'To be activated'],
} as const;

export function State({ state }: Pick<Account, 'state'>) {
  // The state must be a key of `STATES`; any other value would make this line throw.
  const [kind, chinese, english] = STATES[state];
  return <StateMark kind={kind}>{trStr(chinese, english)}</StateMark>;
}

/** The accounts of all customers or of one, and what the user may do with them. */
export function useAccounts(customer?: string) {
  const isPhone = usePhone();
  // Whoever looks after a customer prepares its accounts; administrators let them in.
  const isAdministrator = handleShow('user:edit');
  // The service gives one list, and the conditions are applied here. An empty box fits everything,
  // as each text includes the empty one; "1004" finds "ZL001004001". `useMemo` keeps the same
  // function between renders until the customer changes.
  const read = useMemo(
    () =>
      inPages(async ({ account = '', custName = '', state }) =>
        (dataIn(await service.list()) ?? []).filter(
          (one) =>
            (!customer || one.custId === customer) &&
            one.account.includes(account) &&
            (one.custName ?? '').includes(custName) &&
            (!state || one.state === state),
        ),
      ),
    [customer],
  );
  const rows = useRows(read, { conditions: {}, pageSize: 20 });

  const open = async (one: Account) => {
    // The form gets `change` bound to this account, so its buttons ask the same questions as the
    // row does.
    if (await openAccount(one, (operation) => change(one, operation))) await rows.ask();
  };
  const change = async (one: Account, operation: keyof typeof OPERATIONS) => {
    const { question, done, write } = OPERATIONS[operation];
    // Freezing and resetting are marked as dangerous and put the focus on cancel, so a hasty Enter
    // doesn't confirm them. Activating has neither.
    const isWanted = await ask({
      title: trStr(...question),
      content: `${one.account} ${englishNameIn(one, 'custName') ?? one.custName ?? ''}`,
      ...(operation !== 'valid' && { okButtonProps: { danger: true }, autoFocusButton: 'cancel' }),
    });
    if (!isWanted) return false;
    // The message and the new rows come after the write; if it throws, neither is reached.
    dataIn(await write({ accountId: one.id }));
    message.success(trStr(...done));
    await rows.ask();
    // Tells the opened form that it may close.
    return true;
  };
  const add = adding(async () => {
    // Leaving the choice of a customer gives undefined, and nothing more happens.
    const chosen = customer ?? (await pickCustomer());
    if (chosen && (await createAccount(chosen))) await rows.ask();
  });
  // A new or a frozen account offers only activation. An open one offers freezing and, if it has a
  // password, the reset. Without the right, or without `mayChange`, only the view on phones is
  // left.
  const operations = (one: Account): Action[] => [
    ...(isPhone ? [{ text: trStr('查看', 'View'), onClick: () => open(one) }] : []),
    ...(!isAdministrator || !one.mayChange
      ? []
      : one.state !== 'open'
        ? [{ text: trStr('激活', 'Activate'), onClick: () => change(one, 'valid') }]
        : [
            { text: trStr('冻结', 'Freeze'), kind: 'refusal' as const, onClick: () => change(one, 'lock') },
            ...(one.hasPassword
              ? [{ text: trStr('重置密码', 'Reset password'), onClick: () => change(one, 'passwordReset') }]
              : []),
          ]),
  ];
  // Others at a desktop would get an empty list for each row, so they get no operations at all;
  // the link on the account still opens it.
  return { rows, add, open, operations: isAdministrator || isPhone ? operations : undefined };
}

async function pickCustomer(): Promise<string | undefined> {
  // A dialog that was left without a choice may give no list; the empty one keeps this from
  // throwing.
  const [picked] =
    (await pickDocuments({
      list: 'custBasicInfoQuery',
      service: 'customer',
      single: true,
      title: ['选择客户', 'Choose the customer'],
    })) ?? [];
  return picked?.uniqueId ?? picked?.id;
}

interface Operation {
  question: readonly [chinese: string, english: string];
  done: readonly [chinese: string, english: string];
  write: typeof service.lock;
}

/**
 * The keys are the names that `openAccount` passes to `operate`. A new operation needs an entry
 * here, and a `write` that takes an `accountId`.
 */
const OPERATIONS: Record<'lock' | 'valid' | 'passwordReset', Operation> = {
  lock: {
    question: ['冻结该账户？', 'Freeze this account?'],
    done: ['用户已冻结', 'The account is frozen'],
    write: service.lock,
  },
  valid: {
    question: ['激活该账户，并告知其登录方式？', 'Activate this account and tell its holder how to sign in?'],
    done: ['用户已激活', 'The account is open'],
    write: service.valid,
  },
  passwordReset: {
    question: ['重置该账户的密码？', 'Reset the password of this account?'],
    done: ['密码已重置', 'The password was reset'],
    write: service.passwordReset,
  },
};
