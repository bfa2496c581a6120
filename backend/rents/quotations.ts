/** What limits go by when they are priced by a quotation. */
import { roundTo } from '@/core/money';
import type { Store, Stored } from '../contract';
import { changeInPlace } from '../versions';
import { releaseSchedule, scheduleDocumentOf } from './documents';

/** For how many months the firm's prices hold. */
export const PRICED_MONTHS = { minPeriod: 1, maxPeriod: 36 };

/** A released quotation says what it yields by its schedule, whatever its page sent. */
export function releaseQuotation(store: Store, quotation: Stored, by: string): void {
  releaseSchedule(store, quotation, by);
  const xirr = scheduleDocumentOf(store, quotation.id)?.content.rentSchedule.profit?.xirr;
  const fields = { ...PRICED_MONTHS, xirr: xirr === undefined ? undefined : roundTo(xirr) };
  changeInPlace(store, 'quotation_collection', quotation.id, fields, by);
}
