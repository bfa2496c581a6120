/*
 * Checks how a route is found in a nested table, how addresses are taken apart and extended, and
 * how a required right is weighed against those somebody has. The tests share only a constant
 * table, so their order doesn't matter.
 */
import { expect, test } from 'vitest';
import { getUrlQuery, urlToList, withPairs } from './addresses';
import { checkPermissions } from './authority';
import { findRoute } from './match';
import type { RouteRecord } from './routes';

/**
 * Goes to findRoute without the ordering in routes.ts, which would add `exact: true` where it is
 * absent; so "/loose" matches longer paths here.
 */
const table: RouteRecord[] = [
  {
    path: '/group',
    routes: [
      { path: '/group/open', exact: true },
      { path: '/group/:id/row/:row', exact: true },
    ],
  },
  { path: '/loose' },
  { path: '/Strict/', exact: true, strict: true, sensitive: true },
  { path: '/a.b', exact: true },
];

// "/group" fits the parent but none of its children, so there is no route. "/looser" shows that a
// prefix must end where a segment ends.
test.each([
  ['/group/open', {}],
  ['/GROUP/open/', {}],
  ['/group/%E5%90%88/row/2', { id: '合', row: '2' }],
  ['/group', undefined],
  ['/loose/and/more', {}],
  ['/looser', undefined],
  ['/Strict/', {}],
  ['/strict/', undefined],
  ['/Strict', undefined],
  ['/aXb', undefined],
])('%s leads to a route with %o', (path, params) => expect(findRoute(table, path)?.params).toEqual(params));

test('queries and prefixes of an address', () => {
  // Only the first "=" parts name from value. toEqual doesn't tell an undefined `b` from an absent
  // one.
  expect(getUrlQuery('?a=1&b&c=x=y')).toEqual({ a: '1', b: undefined, c: 'x=y' });
  expect(getUrlQuery('a=1')).toEqual({});
  expect(urlToList('/a/b/c')).toEqual(['/a', '/a/b', '/a/b/c']);
  expect(urlToList('/')).toEqual([]);
  const paths = ['/a', '/a?', '/a?b=1', '/a?b=1&'];
  expect(paths.map((path) => withPairs(path, 'c=2'))).toEqual(['/a?c=2', '/a?c=2', '/a?b=1&c=2', '/a?b=1&c=2']);
});

// The last two arguments are what comes back for a pass and a refusal.
test.each([
  [undefined, 'NULL', true],
  ['admin', 'NULL', false],
  ['admin', ['staff', 'admin'], true],
  ['admin', 'administrator', false],
  [['admin', 'user:query'], 'user:query', true],
  [['admin', 'user:query'], ['staff'], false],
  [(current: unknown) => current === 'staff', 'staff', true],
  [() => 0, 'staff', false],
])('%o asked of %o: %s', (required, current, passes) =>
  expect(checkPermissions(required, current, true, false)).toBe(passes),
);

test('what asks for a right in an unknown way lets nobody pass', () => {
  expect(() => checkPermissions(7 as never, 'admin', true, false)).toThrow('unsupported parameters');
});
