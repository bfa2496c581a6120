/*
 * Checks the set arithmetic behind granting on one small tree: moving ticked nodes, ticking a
 * branch, searching, and naming what a grant sends. Sets are spread into arrays before they are
 * compared, so the order of the ids counts too.
 */
import { expect, test } from 'vitest';
import { branchesWith, leavesOf, move, type TransferNode, tick } from './transfer';

/**
 * The title equals the id, which lets the search below look for "edi" and find `edit`.
 */
const node = (id: string, ...children: TransferNode[]): TransferNode => ({ key: id, title: id, children });
const tree = [
  node('sales', node('customers', node('add'), node('edit')), node('visits')),
  node('system', node('users')),
];

test.each<[what: string, given: string[], ticked: string[], isGiving: boolean, then: string[]]>([
  ['a child brings what stands above it', [], ['add'], true, ['sales', 'customers', 'add']],
  ['nothing doubles', ['sales', 'customers', 'add'], ['add'], true, ['sales', 'customers', 'add']],
  [
    'a parent stays while it has others',
    ['sales', 'customers', 'add', 'edit'],
    ['add'],
    false,
    ['sales', 'customers', 'edit'],
  ],
  [
    'a parent stays though it is ticked',
    ['sales', 'customers', 'add'],
    ['sales', 'customers'],
    false,
    ['sales', 'customers', 'add'],
  ],
  ['a record that others stand below can be given alone', [], ['customers'], true, ['sales', 'customers']],
])('%s', (_, given, ticked, isGiving, then) => {
  // The ids come back in the order of the tree and not of the ticks, because `move` reads them off
  // the rebuilt tree.
  expect([...move(tree, new Set(given), new Set(ticked), isGiving)]).toEqual(then);
});

test('a tick counts for the branch below, a search keeps whole branches, a grant names leaves', () => {
  const [sales] = tree;
  expect([...tick(sales as TransferNode, new Set(['users']))]).toEqual([
    'users',
    'sales',
    'customers',
    'add',
    'edit',
    'visits',
  ]);
  // A ticked top node takes its whole branch out; `users` stands in the other branch and stays.
  expect([...tick(sales as TransferNode, new Set(['sales', 'add', 'users']))]).toEqual(['users']);
  expect(branchesWith(tree, 'edi')).toEqual([sales]);
  // `customers` counts as a leaf here since neither `add` nor `edit` is given.
  expect(leavesOf(tree, new Set(['sales', 'customers', 'system', 'users']))).toEqual(['customers', 'users']);
});
