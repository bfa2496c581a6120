/** Quotations: what they offer is what their schedule repays, and limits go by what they yield. */
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace } from '@backend/store/versions';
import type { Fault } from '@/business/schedules/planRows';
import { isRent, type RentSchedule, type ScheduleReply } from '@/business/schedules/records';
import { ALGORITHM } from '@/business/schedules/terms';
import { roundTo, sameAmount, sumOf } from '@/core/money';
import { LESSEES } from './lessees';
import { generate, isMadeOf, releaseSchedule, scheduleDocumentOf, termsOf } from './storedSchedules';

/** For how many months the firm's prices hold, where no repayment structure says it. */
export const PRICED_MONTHS = { minPeriod: 1, maxPeriod: 36 };

const QUOTATIONS = 'quotation_collection';
const OF_PROJECTS = 'project_quotation_info';

const NO_SCHEDULE: Fault = ['请先生成租金表！', 'Please have the schedule made first!'];
const OTHER_TERMS: Fault = [
  '报价条件已修改，请重新生成租金表！',
  'The terms have changed since: please have the schedule made anew!',
];
const OTHER_AMOUNT: Fault = [
  '租金表的本金合计与报价金额不一致！',
  'The schedule doesn’t repay the amount of the quotation!',
];

/** Why a quotation has no schedule of its own: what is offered is one amount, in its terms as in its rents. */
export function faultOfQuotation(store: Store, collection: string, quotation: Stored): Fault | undefined {
  const { rentCells = [] } = scheduleDocumentOf(store, quotation.id)?.content.rentSchedule ?? {};
  if (!rentCells.length) return NO_SCHEDULE;
  const { principal, algTemplate } = termsOf(store, collection, quotation);
  // An imported one doesn't follow from the terms.
  const isMade = String(algTemplate) !== ALGORITHM.imported;
  if (isMade && !isMadeOf(store, quotation)) return OTHER_TERMS;
  return sameAmount(sumOf(rentCells.filter(isRent), 'principal'), principal) ? undefined : OTHER_AMOUNT;
}

/** The structure for such customers that reckons rents like the quotation says for how long its price holds. */
function pricedMonths(store: Store, { content }: Stored): typeof PRICED_MONTHS {
  const { custId, algTemplate } = content.formData;
  const { businessUnit } = store.find('customer_basic_info', String(custId ?? ''))?.content.formData ?? {};
  const structure = store
    .all('price_schema')
    .map((one) => one.content.formData)
    .findLast(
      (one) =>
        String(one.state) === '1' &&
        Boolean(businessUnit) &&
        one.businessUnit === businessUnit &&
        String(one.algTemplate) === String(algTemplate),
    );
  const [minPeriod, maxPeriod] = [structure?.minPeriod, structure?.maxPeriod].map(Number);
  return { minPeriod: minPeriod || PRICED_MONTHS.minPeriod, maxPeriod: maxPeriod || PRICED_MONTHS.maxPeriod };
}

/** The schedule of a quotation, and of anything else, as pages show it. */
export function shownSchedule(
  store: Store,
  ownerId: string,
  document = scheduleDocumentOf(store, ownerId),
): RentSchedule {
  const schedule = document?.content.rentSchedule ?? { rentCells: [] };
  for (const collection of schedule.rentCells.length ? [QUOTATIONS, OF_PROJECTS, LESSEES.quotations] : []) {
    const quotation = store.find(collection, ownerId);
    const fault = quotation && faultOfQuotation(store, collection, quotation);
    if (fault) return { ...schedule, outdated: fault.join(' / ') };
  }
  return schedule;
}

/** A released quotation says what it yields on its own terms, whatever its page sent. An imported schedule is its terms. */
export function releaseQuotation(store: Store, quotation: Stored, by: string): void {
  const isImported = String(quotation.content.formData.algTemplate) === ALGORITHM.imported;
  const schedule: ScheduleReply | undefined = isImported
    ? scheduleDocumentOf(store, quotation.id)?.content.rentSchedule
    : generate(store, QUOTATIONS, quotation, by);
  const fault = faultOfQuotation(store, QUOTATIONS, quotation);
  if (fault) throw unprocessable(schedule?.message || fault.join(' / '));
  releaseSchedule(store, quotation, by);
  const xirr = schedule?.profit?.xirr;
  const fields = { ...pricedMonths(store, quotation), xirr: xirr === undefined ? undefined : roundTo(xirr) };
  changeInPlace(store, QUOTATIONS, quotation.id, fields, by);
}
