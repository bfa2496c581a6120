/** What a stored chart can do with its rows before it draws them, by the names that templates use. */
import { groupBy, mapKeys, orderBy, sortBy } from 'lodash-es';
import { changeData, type Periods, periodKey } from '@/components/charts/changeData';
import type { ChartRoot } from '@/components/charts/elements';
import type { ChartRow } from '@/components/charts/periods';
import { readAmount, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Row } from './rows';

type Transform = NonNullable<ChartRoot['transform']>;
type Change = (rows: readonly Row[], options: Transform) => Row[];

/**
 * Takes one name or a list: 'paid' becomes ['paid'], and undefined an empty list.
 */
const named = (value: unknown) => (Array.isArray(value) ? value : [value]).filter(Boolean).map(String);
/**
 * As JSON, the values ['a', 'bc'] and ['ab', 'c'] stay apart, which plain joining would mix up.
 * Without fields each row has the key "[]", so all rows form one group.
 */
const keyOf = (row: Row, fields: readonly string[]) => JSON.stringify(fields.map((field) => row[field]));

/**
 * A Map, so that a type such as "constructor" from a template finds nothing instead of an
 * inherited member.
 */
const TRANSFORMS = new Map<string | undefined, Change>([
  [
    'filter',
    (rows, { callback }) => (typeof callback === 'function' ? rows.filter((row) => callback(row)) : [...rows]),
  ],
  ['sort-by', (rows, { fields, order }) => orderBy(rows, named(fields), order === 'DESC' ? 'desc' : 'asc')],
  [
    'rename',
    (rows, { map }) => rows.map((row) => mapKeys(row, (_, name) => (map as Record<string, string>)[name] ?? name)),
  ],
  [
    // Several fields of a row become a row each.
    'fold',
    (rows, { fields, key = 'key', value = 'value' }) =>
      rows.flatMap((row) =>
        named(fields).map((field) => ({ ...row, [String(key)]: field, [String(value)]: row[field] })),
      ),
  ],
  [
    'aggregate',
    (rows, { fields, as, groupBy: by }) => {
      const names = named(as);
      const groups = Object.values(groupBy(rows, (row) => keyOf(row, named(by))));
      return groups.map((group) => {
        // New names go by position: fields a and b with only "x" in "as" give the sums x and b.
        const sums = named(fields).map((field, at) => [names[at] ?? field, sumOf(group, (row) => row[field])]);
        // Fields that aren't summed keep the values of the group's first row.
        return { ...group[0], ...Object.fromEntries(sums) };
      });
    },
  ],
  [
    // Of 1, in all rows or in those of the same group.
    'percent',
    (rows, { field, groupBy: by, as = 'percent' }) => {
      // Grouped once beforehand; each row then finds its group by the same key.
      const totals = groupBy(rows, (row) => keyOf(row, named(by)));
      return rows.map((row) => {
        const total = sumOf(totals[keyOf(row, named(by))] ?? [], (one) => one[String(field)]);
        // An amount of 1 in a group of 4 gives 0.25. A total of 0 gives 0, as a division would
        // yield NaN or infinity.
        return { ...row, [String(as)]: total ? readAmount(row[String(field)]) / total : 0 };
      });
    },
  ],
  [
    // Groups have an amount in each period, if only 0.
    'changeData',
    (rows, options) => {
      // The next steps work on this array in place, so the rows are copied to leave the caller's
      // untouched.
      const filled = rows.map((row) => ({ ...row })) as unknown as ChartRow[];
      // Each group name once, in the order of its first row.
      const groups = [...new Set(filled.map(({ groupName }) => groupName))].map((name) => ({ name }));
      changeData(filled, { ...options } as Periods, groups);
      // Rows for added periods may stand anywhere, so all are put in order of time by their
      // period's key.
      return sortBy(filled, ({ name }) => periodKey(name)) as unknown as Row[];
    },
  ],
]);

/**
 * Applies the single transform of a chart. An unknown type is an error, not a chart with unchanged
 * rows.
 */
export function dataView(rows: readonly Row[], options: Transform): Row[] {
  const change = TRANSFORMS.get(options.type);
  if (change) return change(rows, options);
  throw new Error(trStr(`图表不支持数据变换“${options.type}”`, `Charts have no transform "${options.type}"`));
}
