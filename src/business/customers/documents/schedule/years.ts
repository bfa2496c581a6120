/**
 * Two lists of the schedule have columns for single years. Their template knows them as "this year", "next year"; rows are
 * stored under the years themselves, so that they still mean the same later on.
 */
import { mapKeys, omit } from 'lodash-es';
import type { FieldSchema, ListSchema, TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';

interface YearColumn {
  /** Its name in the template. */
  declared: string;
  /** Counted from the year in which the schedule is filled in. */
  year: number;
  suffix?: keyof typeof TITLES;
}

const TITLES = {
  entry: ['入账数额(万元)', ' booked (10,000)'],
  receipt: ['银行回单金额(万元)', ' by bank receipt (10,000)'],
  received: ['已收额度(万元)', ' received (10,000)'],
} as const;

const YEAR_COLUMNS: Readonly<Record<string, readonly YearColumn[]>> = {
  projectsInOperation_list: [
    { declared: 'thatYear', year: -1 },
    { declared: 'nextYear1', year: 0 },
    { declared: 'nextYear2', year: 1 },
    { declared: 'nextYear3', year: 2 },
  ],
  FinancialSubsidies_list: [
    { declared: 'entryAmountTwoYears', year: -3, suffix: 'entry' },
    { declared: 'receiptAmountTwoYears', year: -3, suffix: 'receipt' },
    { declared: 'entryAmountOneYears', year: -2, suffix: 'entry' },
    { declared: 'receiptAmountOneYears', year: -2, suffix: 'receipt' },
    { declared: 'currentEntryAmount', year: -1, suffix: 'entry' },
    { declared: 'currentReceiptAmount', year: -1, suffix: 'receipt' },
    { declared: 'amountReceivedAtPresent', year: 0, suffix: 'received' },
  ],
};

const keyIn = (filledIn: number, { year, suffix }: YearColumn) => `${filledIn + year}${suffix ?? ''}`;

/** The year whose columns show all figures of a schedule: the one given, unless it was filled in earlier. */
export function yearOf(schedule: FormValues, today: number): number {
  let [first, last] = [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (const [list, columns] of Object.entries(YEAR_COLUMNS)) {
    for (const row of (schedule[list] ?? []) as FormValues[]) {
      for (const [key, value] of Object.entries(row)) {
        const [, year, suffix] = /^(\d{4})([a-z]*)$/.exec(key) ?? [];
        const possible = columns.filter((column) => (column.suffix ?? '') === suffix).map((column) => column.year);
        if (!possible.length || isEmptyValue(value)) continue;
        first = Math.max(first, Number(year) - Math.max(...possible));
        last = Math.min(last, Number(year) - Math.min(...possible));
      }
    }
  }
  return Math.max(first, Math.min(last, today));
}

/** Gives the columns their years. Changes the template, which is a copy; outside of a process it shows released schedules. */
export function wrapProjectsInOperationSchema(template: TemplateRecord, inFlow: boolean, year: number): TemplateRecord {
  const { properties } = template.content?.schema ?? {};
  if (!properties) return template;
  for (const [list, columns] of Object.entries(YEAR_COLUMNS)) {
    const { items } = properties[list] ?? {};
    if (items) nameColumns(items, columns, year);
  }
  if (!inFlow) template.content.collectionName += '_res';
  return template;
}

function nameColumns(items: FieldSchema, columns: readonly YearColumn[], year: number): void {
  const names = new Map(columns.map((column) => [column.declared, keyIn(year, column)]));
  const renamed = <T extends object>(entries: T): T => mapKeys(entries, (_, name) => names.get(name) ?? name) as T;
  const { properties = {}, listSchema } = items;
  for (const column of columns) {
    const [chinese, english] = column.suffix ? TITLES[column.suffix] : ['', ''];
    const digits = String(year + column.year);
    const field = properties[column.declared];
    if (field) Object.assign(field, { description: digits + chinese, enName: digits + english });
  }
  items.properties = renamed(properties);
  if (!listSchema) return;
  const { displayColumns, exportDisplayColumns, totalUpFields }: ListSchema = listSchema;
  items.listSchema = {
    ...omit(listSchema, 'displayColumns', 'exportDisplayColumns'),
    ...(displayColumns && { displayColumns: renamed(displayColumns) }),
    ...(exportDisplayColumns && { exportDisplayColumns: renamed(exportDisplayColumns) }),
    ...(totalUpFields && { totalUpFields: [...totalUpFields, ...names.values()] }),
  };
}
