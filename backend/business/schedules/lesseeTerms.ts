/**
 * Terms of manufacturers' projects: each loan is for one lessee, by the quotation that was approved with the project. The
 * manufacturer sells the device to the firm, which leases it to the lessee.
 */
import type { Store, Stored } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import { pick, pickBy } from 'lodash-es';
import {
  COLLECTED,
  chargesPlannedIn,
  HANDLING,
  type LesseeLoan,
  type LesseeQuotation,
} from '@/business/manufacturers/records';
import { ALGORITHM, type ChargeRow, type ScheduleTerms } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { listIn } from '@/core/values';
import { LESSEES } from './lessees';

/** By which its tax is reckoned. */
export const DIRECT_LEASE = { leaseType: '0' } as const;

/** As schedules call it. */
const HANDLING_FEE = '1';

/** Of a loan, or of a quotation. */
export function termsOfLessee(store: Store, { id, createdTime, content }: Stored): ScheduleTerms {
  const own = content.formData as LesseeLoan & LesseeQuotation;
  const { projectQuotationUniqueId: quotationId } = own;
  if (!quotationId) return termsQuoted(own, dayOf(createdTime));
  const quotation = store.find(LESSEES.quotations, quotationId)?.content.formData;
  return termsLent(id, own, (quotation ?? {}) as LesseeQuotation);
}

/** Without a day of its own it begins on the day on which it was made. */
export function termsQuoted(quotation: LesseeQuotation, madeOn: string): ScheduleTerms {
  const { chargeAmount, marginCollectAmount, leasePeriodStr, startDate, ...terms } = quotation;
  return {
    algTemplate: ALGORITHM.equalRents,
    rentalFrequency: '1',
    ...terms,
    leasePeriod: Number(leasePeriodStr) || undefined,
    startDate: startDate || madeOn,
    chargeList: chargeAmount ? [{ chargeType: HANDLING_FEE, chargeAmount }] : [],
    marginList: marginCollectAmount ? [{ marginCollectAmount }] : [],
  };
}

export function termsLent(id: string, loan: LesseeLoan & ScheduleTerms, quotation: LesseeQuotation): ScheduleTerms {
  // Once somebody has gone over the charges, those count.
  const { chargeList, marginList } = loan.chargeList
    ? loan
    : chargesPlannedIn([{ id, content: { formData: loan } }], newId);
  const fromLessee = (rows: unknown) => listIn<ChargeRow>(rows).filter((row) => row.collectOrExpend === COLLECTED);
  return {
    ...termsQuoted(quotation, ''),
    // What was agreed for the loan itself.
    ...pickBy(pick(loan, 'agreedRepayMent', 'algorithmItemInfo'), (rows) => listIn(rows).length > 0),
    principal: loan.loanAmount,
    startDate: loan.actualLoanDate || loan.estimateLoanDate,
    chargeList: fromLessee(chargeList).map((row) => ({
      ...row,
      chargeType: row.chargeType === HANDLING ? HANDLING_FEE : row.chargeType,
    })),
    marginList: fromLessee(marginList),
  };
}
