/*
 * Works out the invoice rows for today, one receivable per step, so that whoever runs the
 * generator can pause between two.
 */
import type { Ahead } from '@backend/server/workAhead';
import type { Receivable } from '@/business/receipts/receivables';
import { billableOf } from './billable';
import { rowsFor } from './rows';

export const ahead: Ahead = function* (store, today) {
  for (const receivable of store.all('account_receivable') as readonly unknown[] as readonly Receivable[]) {
    yield rowsFor(store, billableOf(store, receivable), today);
  }
};
