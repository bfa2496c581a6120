/*
 * Sends rows through a grid and back: the shorter row returns filled up with '' to the widest
 * one's four values, and '12' typed over '' becomes 12.
 */
import { expect, test } from 'vitest';
import { gridOf, rowsIn } from './plainRows';

test('plain rows come back from the sheet as they went in, and typed numbers are numbers', () => {
  const rows = [
    ['', '模板code', '最低条数'],
    ['联系人', '01', 1, { formula: 'C2+1', result: 2 }],
  ];
  const grid = gridOf(rows);
  expect(rowsIn(grid)).toEqual([['', '模板code', '最低条数', ''], rows[1]]);
  Object.assign(grid[1]?.[1] ?? {}, { value: '12' });
  expect(rowsIn(grid)[0]?.[0]).toBe(12);
});
