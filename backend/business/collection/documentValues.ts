/*
 * Supplies the values for two letters to manufacturers about a lease that is late. Each value is
 * worked out from the store at the moment of asking, through late, which refuses when nothing is
 * late any more.
 */
import { LESSEES } from '@backend/business/schedules/lessees';
import type { Documents, Facts } from '@backend/office/documents';
import { unprocessable } from '@backend/server/calls';
import { releasedOf } from '@backend/store/versions';
import { formatAmount } from '@/core/money';
import { lateLessee } from './lateLessees';
import { dayOf } from './overdueCustomers';

/** How late it is now, whatever the list has shown. */
function late({ asked, call }: Facts) {
  const lease = call.store.find(releasedOf(LESSEES.leases), String(asked.uniqueId ?? ''));
  const found = lease && lateLessee(call.store, lease, dayOf(call.now()));
  // An unknown lease and one that has been paid end in the same refusal, so no letter is made
  // without an amount.
  if (!found) throw unprocessable('该租赁物没有逾期款项 / Nothing is late on this lease');
  return found;
}

/**
 * The keys are the names that stand in braces in the text of the letters.
 */
const letter: Documents[string] = {
  manufacturerName: (facts) => late(facts).manufacturerName,
  lesseeName: (facts) => late(facts).lesseeName,
  thingName: (facts) => late(facts).leasesName,
  daysLate: (facts) => late(facts).overdueDays,
  amountLate: (facts) => formatAmount(late(facts).overdueAmount),
};

/**
 * Both letters tell the same facts and differ in their wording only, so they share one set of
 * values.
 */
export const documents: Documents = { manufacturerCollectionNotice: letter, manufacturerSolicitationLetter: letter };
