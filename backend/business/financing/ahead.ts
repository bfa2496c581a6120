/*
 * Works through the receivables one by one, yielding after each what collectedOn finds for it and
 * its loan, so the consumer can pause in between.
 */
import { loanOf } from '@backend/business/receipts/dues';
import type { Ahead } from '@backend/server/workAhead';
import type { Receivable } from '@/business/receipts/receivables';
import { collectedOn } from './capitalPosition';

export const ahead: Ahead = function* (store) {
  for (const receivable of store.all('account_receivable') as readonly unknown[] as readonly Receivable[]) {
    yield collectedOn(receivable, loanOf(store, receivable.content.loanId));
  }
};
