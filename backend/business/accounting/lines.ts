/** What an entry says, from the template of its event. */
import dayjs from 'dayjs';
import { type Entry, type EntryLine, fiscalYearOf, PK, type TemplateLine } from '@/business/accounting/records';
import { roundTo, sumOf } from '@/core/money';

/** What a template makes of amounts. Lines without an amount are left out; one below zero stands on the other side. */
export const linesOf = (
  lines: readonly TemplateLine[],
  amounts: Readonly<Record<string, unknown>>,
  nameOf: (subjectNumber: string) => string,
): EntryLine[] =>
  lines
    .map(({ amountField, ...line }) => ({ ...line, amount: roundTo(amounts[amountField] || 0) }))
    .filter(({ amount }) => amount)
    .map(({ PK: side, subjectNumber, amount, costCenter, summary }, at) => ({
      ...{ id: String(at + 1), PK: amount > 0 ? side : otherThan(side) },
      ...{ subjectNumber, subjectName: nameOf(subjectNumber), amount: Math.abs(amount) },
      ...(costCenter && { costCenter }),
      ...(summary && { summary }),
    }));

const otherThan = (side: string): string => (side === PK.debit ? PK.credit : PK.debit);

export const sideOf = (lines: readonly EntryLine[], side: string): number =>
  sumOf(
    lines.filter((line) => line.PK === side),
    'amount',
  );

export type Written = Pick<Entry, 'documentType' | 'source' | 'functionName' | 'entryList' | 'postingDate'> &
  Partial<Entry>;

export const entryOf = (fields: Written, documentNo: string, now: Date): Entry => ({
  documentDate: dayjs(now).format('YYYY-MM-DD'),
  reverseState: '0',
  sendState: 0,
  ...fields,
  documentNo,
  year: fiscalYearOf(fields.postingDate),
  amount: sideOf(fields.entryList, PK.debit),
});

/** Numbers of ten digits, for all years: an entry keeps its own when it moves to another one. */
export const numberAt = (count: number): string => String(count).padStart(10, '0');
