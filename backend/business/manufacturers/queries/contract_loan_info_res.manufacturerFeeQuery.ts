/*
 * Lists released loans that still have open service fees, one row for each loan with the sum of
 * those fees. `openFeesIn` is called once, and the function it returns is then asked about loan
 * after loan.
 */
import { LESSEES } from '@backend/business/schedules/lessees';
import type { StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';
import { sumOf } from '@/core/money';
import { openFeesIn } from '../manufacturers';

/** The loans for which a manufacturer can still ask its service fee. */
export const query: StoredQuery = (_, { store, internals }) => {
  const openFeesOf = openFeesIn(internals.store);
  return store.all(releasedOf(LESSEES.loans)).flatMap((loan) => {
    const fees = openFeesOf(loan);
    // `flatMap` drops the empty array, so a loan without open fees gives no row.
    if (!fees.length) return [];
    const { custId } = loan.content.formData;
    return {
      id: loan.id,
      uniqueId: loan.id,
      manufacturerName: store.find('customer_basic_info', String(custId))?.content.formData.custName,
      fees: sumOf(fees, 'chargeAmount'),
      ...pick(loan.content.formData, ['loanNum', 'custId', 'custName', 'loanAmount', 'actualLoanDate']),
    };
  });
};
