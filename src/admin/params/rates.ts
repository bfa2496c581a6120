/** The reference interest rate that is in force on a day. Nothing is kept: every look-up asks the server. */
import dayjs, { type DateLike } from '@/core/dayjs';
import { strict } from '@/core/documents';
import { strictRequest, tellFailure } from '@/core/request';

export interface RateRecord {
  /** In percent. */
  rateValue: number;
  /** The first day on which the rate applies, "YYYY-MM-DD". */
  startDate: string;
}

/** A missing date is today, also where a form holds an emptied one. */
const dayOf = (date: DateLike) => dayjs(date || undefined).format('YYYY-MM-DD');

const rateOn = (table: 'rate' | 'rate/lpr', rateType: string, startDate: string) =>
  strictRequest<RateRecord | undefined>(`/api/param/${table}/startDateBefore`, {
    method: 'POST',
    body: { rateType, startDate },
  });

interface BaseRate {
  startDate?: DateLike;
  rateLevel: string;
  /** "loan" or "libor"; anything else has no rate. */
  referenceRate?: string;
}

/** Rejects when it could not ask, so that this is never taken for "no rate". */
export async function getBaseRate({ startDate, rateLevel, referenceRate }: BaseRate) {
  const day = dayOf(startDate);
  if (referenceRate === 'loan') return rateOn('rate', rateLevel, day);
  if (referenceRate === 'libor') return getShiborRateStartDateBefore({ startDateM: day, rateLevel });
  return null;
}

/** The rate of a level, of the LPR table when the flag is the text "1"; 0 when no level or flag is given. */
export async function calRate(rateType: string, lprFlag: string, date?: DateLike): Promise<number | undefined> {
  if (!rateType || !lprFlag) return 0;
  const table = lprFlag === '1' ? 'rate/lpr' : 'rate';
  return (await rateOn(table, rateType, dayOf(date)).catch((error) => tellFailure(error)))?.rateValue;
}

/** An empty record when the level has no rate yet on that day. */
export const getShiborRateStartDateBefore = async (of: {
  startDateM: string;
  rateLevel: string;
}): Promise<Partial<RateRecord>> =>
  (await strict.getDocumentBySqlCode<RateRecord>({
    collectionName: 'pm_shibor_rate',
    configCode: 'ShiborRate-startDateBefore',
    bodyObject: { kvMap: { '$$:rateType': of.rateLevel, '$$:startDate': of.startDateM } },
  })) ?? {};
