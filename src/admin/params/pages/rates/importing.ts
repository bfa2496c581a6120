/** Judges the rows of a workbook against the rates that are there. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { withChange } from './history';
import type { NewRate, Rate } from './kinds';

export interface ImportedRow {
  /** As the workbook has it. */
  rate: Partial<NewRate>;
  /** The rate whose place it takes. */
  replaces?: Rate;
  isKnown?: true;
  /** Why it can't be imported. */
  wrong?: string;
}

export function judge(rows: readonly FormValues[], codes: readonly string[], known: readonly Rate[]): ImportedRow[] {
  const seen = new Set<string>();
  return rows.map(({ of, value, startDate, description }) => {
    const rate = { of, value, startDate, description } as Partial<NewRate>;
    const key = `${of} ${startDate}`;
    const wrong = !codes.includes(String(of))
      ? trStr('币种不存在', 'Unknown currency')
      : !/^\d{4}-\d\d-\d\d$/.test(String(startDate))
        ? trStr('启用日期无效', 'This is no date')
        : !(typeof value === 'number' && value > 0)
          ? trStr('中间价无效', 'This is no rate')
          : seen.has(key)
            ? trStr('与上面的行重复', 'The same as a row above')
            : undefined;
    seen.add(key);
    if (wrong) return { rate, wrong };
    const replaces = known.find((one) => one.of === of && one.startDate === startDate);
    return replaces?.value === value ? { rate, isKnown: true } : { rate, replaces };
  });
}

/** What is sent: the rates that are new or other than before, each with its distance to the one before it. */
export function ratesIn(rows: readonly ImportedRow[], known: readonly Rate[]): (NewRate | Rate)[] {
  const sent = rows.flatMap(({ rate, replaces, isKnown, wrong }): (NewRate | Rate)[] =>
    isKnown || wrong ? [] : [{ ...replaces, ...(rate as NewRate) }],
  );
  const all = [...sent, ...known.filter((one) => !sent.some((rate) => isSameDay(rate, one)))].toSorted((one, other) =>
    other.startDate.localeCompare(one.startDate),
  ) as Rate[];
  return sent.map((rate) =>
    withChange(
      rate,
      all.filter(({ of }) => of === rate.of),
    ),
  );
}

const isSameDay = (one: NewRate, other: NewRate) => one.of === other.of && one.startDate === other.startDate;
