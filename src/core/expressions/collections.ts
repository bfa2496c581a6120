/**
 * What expressions find under `_`: functions that only look at their arguments. Where the library takes a function, a
 * property's path stands for it ("amount"), a path with its value (["state", "1"]) or a record to match.
 */
import {
  compact,
  countBy,
  difference,
  first,
  flatten,
  groupBy,
  includes,
  intersection,
  isArray,
  isEmpty,
  isEqual,
  isMatch,
  isNil,
  isNumber,
  isString,
  join,
  keyBy,
  keys,
  last,
  maxBy,
  minBy,
  size,
  sortBy,
  union,
  uniq,
  uniqBy,
  values,
} from 'lodash-es';
import { sumOf } from '@/core/money';
import { fail } from './boundary';
import { findPropValue } from './paths';

type Reader = (row: unknown) => unknown;

/** A helper over the rows of a list, or the members of a record, with the reader that its shorthand stands for. */
const over =
  <T>(work: (rows: unknown[], read: Reader) => T) =>
  (rows: unknown, shorthand?: unknown): T =>
    work(values(rows as Record<string, unknown>), readerOf(shorthand));

function readerOf(shorthand: unknown): Reader {
  if (shorthand === undefined || shorthand === null) return (row) => row;
  if (typeof shorthand === 'string' || typeof shorthand === 'number') return (row) => memberOf(row, shorthand);
  if (isArray(shorthand)) return (row) => isEqual(memberOf(row, shorthand[0]), shorthand[1]);
  if (typeof shorthand === 'object') return (row) => isMatch(Object(row), shorthand);
  return fail('a property or a record is needed here');
}

const memberOf = (row: unknown, path: unknown) => findPropValue(row, String(path));

export const collectionHelpers = {
  countBy: over(countBy),
  every: over((rows, read) => rows.every(read)),
  filter: over((rows, read) => rows.filter(read)),
  find: over((rows, read) => rows.find(read)),
  findIndex: over((rows, read) => rows.findIndex(read)),
  groupBy: over((rows, read) => groupBy(rows, read)),
  keyBy: over((rows, read) => keyBy(rows, read)),
  map: over((rows, read) => rows.map(read)),
  maxBy: over(maxBy),
  minBy: over(minBy),
  reject: over((rows, read) => rows.filter((row) => !read(row))),
  some: over((rows, read) => rows.some(read)),
  sortBy: over((rows, read) => sortBy(rows, read)),
  sum: over(sumOf),
  sumBy: over(sumOf),
  uniqBy: over(uniqBy),

  get: findPropValue,
  compact,
  difference,
  first,
  flatten,
  head: first,
  includes,
  intersection,
  isArray,
  isEmpty,
  isEqual,
  isNil,
  isNumber,
  isString,
  join,
  keys,
  last,
  size,
  union,
  uniq,
  values,
};
