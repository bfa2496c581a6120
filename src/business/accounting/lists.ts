/*
 * Describes two accounting lists as data: path, title, stored query, hidden buttons and the
 * `BOOKS` authority that both share. Of the two, the ledger alone gets a date range to start with,
 * from `days`.
 */
import { thisMonth } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents';
import type { ListRoute } from '@/lists/contract';

const BOOKS = ['Finance', 'CFO'];

/** The first search is for this month; a reset leaves the days open. */
const days = (isReset: boolean): FormValues => {
  // Read on each call rather than once at loading, so the range follows the calendar.
  const [startDate, endDate] = thisMonth();
  return isReset ? {} : { startDate, endDate };
};

export const lists: ListRoute[] = [
  {
    path: '/Accounting/tallyDetails',
    title: ['明细账', 'Ledger'],
    list: 'tallyDetailedQuery',
    hide: ['add', 'remove', 'operations'],
    authority: BOOKS,
    handlers: { onReset1: (list) => list.onReset() },
    props: { initFormData: days },
  },
  {
    path: '/Accounting/trialBalance',
    title: ['试算平衡表', 'Trial balance'],
    list: 'ssphbQuery',
    hide: ['add', 'remove', 'operations', 'selection'],
    authority: BOOKS,
  },
];
