import { toTheMinute } from '@/core/clock';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';

/** What the definitions of processes name. */
const NAMES = ['flowName', 'activityName', 'name'];
const TIMES = ['createdTimeStr', 'createTimeStr', 'endTime'];

/** Rows of the engine with its names in the user's language, and its times to the minute. */
export const translated = (rows: readonly ListRow[]): ListRow[] =>
  rows.map((row) => ({ ...row, ...changed(row, NAMES, inTheirLanguage), ...changed(row, TIMES, toTheMinute) }));

const changed = (row: ListRow, fields: readonly string[], change: (text: string) => string) =>
  Object.fromEntries(
    fields.flatMap((field) => {
      const value = row[field];
      return typeof value === 'string' ? [[field, change(value)]] : [];
    }),
  );

/** Steps side by side stand in one text. */
const inTheirLanguage = (names: string) =>
  names
    .split('、')
    .map((name) => trStr(name))
    .join(nameSeparator());
