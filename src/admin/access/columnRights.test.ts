/*
 * Checks how one column tree is split two ways: into the ids that are shown, and into the nested
 * codes of those that aren't.
 */
import { expect, test } from 'vitest';
import { hiddenIn, shownIn } from './columnRights';
import type { DataResource } from './types';

const column = (id: string, code: string, isChecked: boolean, ...children: DataResource[]): DataResource => ({
  ...{ id, code, name: code, sort: 1, isChecked, children },
});

test('hidden columns are told with the groups that they stand in, and no others', () => {
  const columns = [
    column('c1', 'amount', false),
    column('c2', 'cust', false, column('c3', 'name', false), column('c5', 'tel', true)),
    column('c4', 'rate', true),
  ];
  // Only leaves count: c5 is told although its group c2 isn't checked.
  expect(shownIn(columns)).toEqual(['c5', 'c4']);
  // The group cust stays because c3 is missing from the set; once c3 is in it, as below, the group
  // goes too.
  expect(hiddenIn(columns, new Set(['c4', 'c5']))).toEqual({ amount: 'c1', cust: { _id: 'c2', name: 'c3' } });
  expect(hiddenIn(columns, new Set(['c1', 'c3', 'c4', 'c5']))).toEqual({});
});
