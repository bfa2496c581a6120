/** Customers whose rents the firm draws from their accounts, by the account of the firm that gets them. */
import type { Store, Stored } from '@backend/server/contract';
import { oncePerList } from '@backend/store/finding';
import { save } from '@backend/store/versions';
import type { DirectDebit, DirectDebitCustomer } from '@/business/receipts/directDebit';

export const DIRECT_DEBITS = 'direct_debit_info';

export const customersByDebit = (store: Pick<Store, 'all'>): ReadonlySet<string | undefined> =>
  customersIn(store.all(DIRECT_DEBITS));

const customersIn = oncePerList(
  (debits) =>
    new Set(
      debits.flatMap(({ content }) =>
        (content.formData as unknown as DirectDebit).customers.map(({ custId }) => custId),
      ),
    ),
);

/** Begins with the customers who have agreed to it. What was adjusted since stays as it is. */
export function beginDebits(store: Store, accountId: string, by?: string): Stored['content']['formData'] {
  const before = store.find(DIRECT_DEBITS, accountId);
  if (before) return before.content.formData;
  const customers = store
    .all('customer_account_info')
    .map(({ content }) => content.formData)
    .filter(({ directDebitAccount }) => directDebitAccount === accountId)
    .map(({ customerId, bankAccountName, openingBank, bankAccountNo }) => ({
      custId: customerId,
      custName: store.find('customer_basic_info', String(customerId))?.content.formData.custName,
      ...{ bankAccountName, openingBank, bankAccountNo },
    }));
  return save(store, DIRECT_DEBITS, { id: accountId, content: { formData: { accountId, customers } } }, by).content
    .formData;
}

export function adjustDebits(
  store: Store,
  accountId: string,
  customers: readonly DirectDebitCustomer[],
  by?: string,
): void {
  const formData = { accountId, customers };
  save(store, DIRECT_DEBITS, { id: accountId, content: { formData } }, by);
}
