/** Days in the example data are written by how far they are from the one on which the data are loaded. */
import dayjs, { type ManipulateType } from 'dayjs';

const UNITS: Record<string, ManipulateType> = { d: 'day', m: 'month', y: 'year' };

/** Puts dates in the place of "{today-410d+3m}", "{year-1}" and "{next15th}", wherever they stand in a value. "{today-410d|MMM-YYYY}" is written otherwise. */
export function withDates<T>(value: T, today: Date): T {
  const written = JSON.stringify(value);
  if (!/\{(today|year|next)/.test(written)) return value;
  const inMonth = dayjs(today).date(15);
  const text = written
    .replace(/\{year([+-]\d+)?\}/g, (_, years = '0') => String(today.getFullYear() + Number(years)))
    .replaceAll('{next15th}', inMonth.add(today.getDate() > 15 ? 1 : 0, 'month').format('YYYY-MM-DD'))
    .replace(/\{today((?:[+-]\d+[dmy])*)(?:\|([\w-]+))?\}/g, (_, steps: string, format = 'YYYY-MM-DD') =>
      [...steps.matchAll(/([+-]\d+)([dmy])/g)]
        .reduce((date, [, amount, unit = 'd']) => date.add(Number(amount), UNITS[unit]), dayjs(today))
        .format(format),
    );
  return JSON.parse(text) as T;
}
