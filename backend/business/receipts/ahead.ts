/*
 * Goes through the receivables and then the contracts, yielding one result at a time so that the
 * caller can pause or stop in between. The customers by debit are gathered once before the loop
 * and shared by all receivables. Nothing is read until the caller asks for the first result.
 */
import type { Ahead } from '@backend/server/workAhead';
import type { Receivable } from '@/business/receipts/receivables';
import { bookkeepingOn } from './bookkeeping';
import { openRentsOf, owedOn } from './contractDebts';
import { customersByDebit } from './directDebit';
import { duesIn } from './dues';
import { toVerify } from './queries/account_receivable.verificationQuery';

export const ahead: Ahead = function* (store, today) {
  const customers = customersByDebit(store);
  for (const receivable of store.all('account_receivable') as readonly unknown[] as readonly Receivable[]) {
    yield toVerify(duesIn(store, receivable, today), customers);
    yield bookkeepingOn(store, receivable, today);
    yield openRentsOf(receivable);
  }
  for (const { id } of store.all('contract_main_info_res')) yield owedOn(store, id);
};
