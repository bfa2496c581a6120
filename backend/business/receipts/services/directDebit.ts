/** Whose rents are drawn by direct debit. Finance keeps the list; each state of it stays on record. */
import { rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { type DirectDebitCustomer, faultOfDebits } from '@/business/receipts/directDebit';
import { answering } from '../answers';
import { adjustDebits, beginDebits } from '../directDebit';

const ADJUST = 'POST /api/rent/verificationManage/adjustDDCustomer';

/**
 * The constant names both the limit and the route, so the two can't drift apart.
 */
export const callers = { [ADJUST]: ['Finance', 'CFO'], others: 'staff' } as const;

/**
 * Gives the account number only if the firm has an account with exactly this one. Both routes call
 * it as an argument, so an unknown account is refused before anything is written.
 */
const accountOf = (call: Call): string => {
  const accountId = value(call, 'accountId');
  if (call.store.all('bank_account').some(({ content }) => content.formData.accountNo === accountId)) return accountId;
  throw unprocessable('收款账户不存在 / The firm has no such account');
};

export const routes: Routes = {
  'POST /api/rent/verificationManage/getInitDDCustomer': answering(
    (call) => beginDebits(call.internals.store, accountOf(call), call.user.id),
    ok,
  ),
  [ADJUST]: answering((call: Call) => {
    const customers = rowsIn<DirectDebitCustomer>(call.body);
    // The list is checked as a whole: one fault refuses all of it, and no row is adjusted.
    const fault = faultOfDebits(customers);
    if (fault) throw unprocessable(fault.join(' / '));
    adjustDebits(call.internals.store, accountOf(call), customers, call.user.id);
  }),
};
