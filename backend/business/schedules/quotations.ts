/** What limits go by when they are priced by a quotation. */
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace } from '@backend/store/versions';
import type { ScheduleReply } from '@/business/schedules/records';
import { ALGORITHM } from '@/business/schedules/terms';
import { roundTo } from '@/core/money';
import { generate, releaseSchedule, scheduleDocumentOf } from './storedSchedules';

/** For how many months the firm's prices hold. */
export const PRICED_MONTHS = { minPeriod: 1, maxPeriod: 36 };

const QUOTATIONS = 'quotation_collection';

/** A released quotation says what it yields on its own terms, whatever its page sent. An imported schedule is its terms. */
export function releaseQuotation(store: Store, quotation: Stored, by: string): void {
  const isImported = String(quotation.content.formData.algTemplate) === ALGORITHM.imported;
  const schedule: ScheduleReply | undefined = isImported
    ? scheduleDocumentOf(store, quotation.id)?.content.rentSchedule
    : generate(store, QUOTATIONS, quotation, by);
  releaseSchedule(store, quotation, by);
  const xirr = schedule?.profit?.xirr;
  const fields = { ...PRICED_MONTHS, xirr: xirr === undefined ? undefined : roundTo(xirr) };
  changeInPlace(store, QUOTATIONS, quotation.id, fields, by);
}
