/*
 * Lets the staff see and change which customers' rents are drawn to an account of the firm. The
 * page reads the accounts and picks one, and `Customers` loads the rows of that account and keeps
 * changes apart from the stored rows until they are saved. It reports unsaved changes upwards, so
 * the page can ask before another account replaces them. Adding and editing only change the local
 * rows; the whole list is sent on saving.
 */
import { HistoryOutlined } from '@ant-design/icons';
import { Select } from 'antd';
import { useState } from 'react';
import { type Action, adding } from '@/components/Actions';
import { type EditableColumn, EditableRows } from '@/components/EditableRows';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Foot, Page } from '@/components/Page';
import { usePhone } from '@/core/device';
import { strict } from '@/core/documents';
import { readCustomerNames } from '@/core/lookups';
import { askToDiscard, message } from '@/core/notices';
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { ownWords, trStr } from '@/core/utilsI18n';
import { say } from '@/lists/guardedActions';
import { pickDocuments } from '@/lists/pickDocuments';
import { type DirectDebit, type DirectDebitCustomer, faultOfDebits, HISTORY } from '../directDebit';
import { getAdjustDDCustomer, getInitDDCustomer } from '../verificationService';

interface Account {
  accountNo: string;
  accountName: string;
  currency: string;
  state: string;
}

/**
 * Role codes that may add, edit, remove and save. Others see the same rows without these actions.
 */
const ADJUST = ['Finance', 'CFO'];

/** The accounts of the firm that money is drawn to. */
async function readAccounts(): Promise<Account[]> {
  const accounts = await strict.getDocuments<{ content: { formData: Account } }>({
    serviceName: 'param',
    collectionName: 'bank_account',
    condition: { state: '1', currency: 'CNY' },
  });
  return accounts.map(({ content }) => content.formData);
}

/** Whose rents are drawn from their accounts. */
export default function DirectDebitCustomerPage() {
  const accounts = useLookUp('accounts', readAccounts);
  const isPhone = usePhone();
  // Undefined until the user picks an account; the default is worked out on each render and isn't
  // stored.
  const [chosen, choose] = useState<string>();
  const [isUnsaved, setUnsaved] = useState(false);
  if (!accounts.value) return <Unanswered {...accounts} />;
  // Without a choice, the first account with '收款' in its name is taken. If there is none, the page
  // shows the picker alone.
  const accountId = chosen ?? accounts.value.find(({ accountName }) => accountName.includes('收款'))?.accountNo;
  const change = async (next: string) => {
    // Staying returns before `choose`, so the picker keeps showing the old account.
    if (isUnsaved && !(await askToDiscard())) return;
    // The changes go away with the old `Customers`, so the mark has to be cleared here; the new
    // one reports only once something changes.
    setUnsaved(false);
    choose(next);
  };
  const picker = (
    <Select
      // A phone has room for the whole number only.
      prefix={!isPhone && trStr('收款账户', 'Account')}
      aria-label={trStr('收款账户', 'Account')}
      style={{ maxWidth: '100%' }}
      value={accountId}
      options={accounts.value.map(({ accountNo, accountName }) => ({
        value: accountNo,
        label: `${accountName} ${accountNo}`,
      }))}
      onChange={change}
    />
  );
  // The key makes React build `Customers` anew for another account. Without it, rows typed for one
  // account would stay in the state and could be saved to the next.
  return accountId ? (
    <Customers key={accountId} accountId={accountId} picker={picker} onUnsaved={setUnsaved} />
  ) : (
    <Page name={trStr('直扣客户', 'Direct debits')} beside={picker} />
  );
}

interface Props {
  accountId: string;
  picker: React.ReactNode;
  onUnsaved: (isUnsaved: boolean) => void;
}

function Customers({ accountId, picker, onUnsaved }: Props) {
  const stored = useLookUp(accountId, async () => {
    // The request has no rows to send, so an empty list is passed for them.
    const { code, data, message: said } = await getInitDDCustomer(accountId, []);
    // Throwing makes a refusal a failed lookup, which `Unanswered` shows in place of the rows.
    if (Number(code) !== 200) throw new Error(ownWords(said));
    const { customers } = data as DirectDebit;
    await readCustomerNames({ customers });
    return customers;
  });
  // Undefined means that nothing was changed. An empty array is a change too: all customers were
  // removed, and that can be saved.
  const [typed, setTyped] = useState<readonly DirectDebitCustomer[]>();
  // One matching role is enough. A user without roles may only look.
  const mayAdjust = signedInUser().userRole?.some(({ code }) => ADJUST.includes(code ?? '')) ?? false;
  const customers = typed ?? stored.value ?? [];
  // Keeps the local rows and the page's mark in step, so changes should go through here and not
  // through `setTyped` alone.
  const change = (next: readonly DirectDebitCustomer[] | undefined) => {
    setTyped(next);
    onUnsaved(Boolean(next));
  };
  const add = async () => {
    const picked = await pickDocuments({
      list: 'custBasicInfoQuery',
      service: 'customer',
      props: { queryRelease: true },
    });
    // The accounts of all picked customers are read at the same time, and one failed read means
    // that none of them is added. Leaving the dialog without a pick gives an empty list.
    const added = await Promise.all(
      (picked ?? []).map(async ({ uniqueId: custId = '', content }): Promise<DirectDebitCustomer> => {
        const custName = String(content?.formData.custName ?? '');
        // Only the first account is taken when a customer has several.
        const [account] = await strict.getDocuments<{ content: { formData: Partial<DirectDebitCustomer> } }>({
          serviceName: 'customer',
          collectionName: 'customer_account_info',
          condition: { customerId: custId },
        });
        // The defaults stand in for missing fields only. A customer with no account gets its own
        // name as the holder and an empty bank and number, which `faultOfDebits` refuses until
        // someone fills them in.
        const { bankAccountName = custName, openingBank = '', bankAccountNo = '' } = account?.content.formData ?? {};
        return { custId, custName, bankAccountName, openingBank, bankAccountNo };
      }),
    );
    await readCustomerNames({ added });
    // The test keeps a cancelled pick from marking the page as unsaved.
    if (added.length) change([...customers, ...added]);
  };
  const save = async () => {
    // Runs before the request: an empty bank or account number, or the same customer twice with
    // the same number, is told and nothing is sent. One customer with two different numbers
    // passes.
    const fault = faultOfDebits(customers);
    if (fault) return void say(fault);
    const { code, message: said } = await getAdjustDDCustomer(accountId, customers);
    // Thrown before the local rows are dropped, so a refused save leaves them on the screen.
    if (Number(code) !== 200) throw new Error(ownWords(said));
    message.success(trStr('保存成功!', 'Saved!'));
    // Drops the local rows and clears the mark, so the page falls back on the stored rows.
    change(undefined);
    // Those are still the ones from before saving, so they are read again.
    stored.retry();
  };
  const text = (
    field: keyof DirectDebitCustomer,
    title: string,
    width: number,
  ): EditableColumn<DirectDebitCustomer> => ({
    ...{ field, title, width, kind: 'text' },
    isShown: field === 'custName',
  });
  const actions: Action[] = [
    {
      text: trStr('历史版本', 'History'),
      icon: <HistoryOutlined />,
      onClick: () => navigate(HISTORY, { accountId }),
    },
    ...(mayAdjust ? [{ ...adding(add), text: trStr('新增客户', 'Add customers') }] : []),
  ];
  return (
    <Page
      name={trStr('直扣客户', 'Direct debits')}
      beside={picker}
      actions={actions}
      foot={
        mayAdjust && <Foot actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: save, disabled: !typed }]} />
      }
    >
      {stored.value ? (
        <div data-unsaved={typed ? '' : undefined}>
          <EditableRows
            label={trStr('直扣客户', 'Direct debits')}
            columns={[
              text('custName', trStr('客户名称', 'Customer'), 220),
              text('bankAccountName', trStr('账户名称', 'Account holder'), 220),
              text('openingBank', trStr('开户行', 'Bank'), 160),
              text('bankAccountNo', trStr('扣款账号', 'Account no.'), 200),
            ]}
            rows={customers}
            keyOf={(row) => customers.indexOf(row)}
            {...(mayAdjust && {
              // The row is found by identity, and only that one is copied with its new value. The
              // stored array and its rows are never changed in place.
              onChange: (row: DirectDebitCustomer, field: string, value: unknown) =>
                change(customers.map((one) => (one === row ? { ...one, [field]: value } : one))),
              // Works by identity as well, so of two rows with equal contents only the one clicked
              // goes.
              onRemove: (row: DirectDebitCustomer) => change(customers.filter((one) => one !== row)),
            })}
          />
        </div>
      ) : (
        <Unanswered {...stored} />
      )}
    </Page>
  );
}
