import { expect, test } from 'vitest';
import { leavesOf } from '@/components/table/layout';
import { addressFor, switched } from './columnHelpers';
import type { ListColumn } from './contract';

test('a link takes the values of its row', () => {
  const row = { uniqueId: 'cust1', content: { formData: { custName: 'A&B 1' } } };
  expect(addressFor(row, '/Customer/CustAdd?id={id}&name={custName}')).toBe(
    '/Customer/CustAdd?id=cust1&name=A%26B%201',
  );
  expect(addressFor({ id: 'flat', amount: 0 }, '/x?id={id}&amount={amount}')).toBe('/x?id=flat&amount=0');
});

const columns: ListColumn[] = [
  { key: 'name' },
  { key: 'amounts', children: [{ key: 'rent' }, { key: 'fee' }] },
  { key: 'rate' },
];

test.each([
  ['lease', ['name', 'rent', 'rate']],
  ['factoring', ['name', 'fee']],
  [undefined, ['name']],
])('searched by the kind %s, a list has the columns %j', (kind, keys) => {
  const shown = switched(columns, { field: 'kind', show: { lease: ['rent', 'rate'], factoring: ['fee'] } }, { kind });
  expect(leavesOf(shown).map(({ key }) => key)).toEqual(keys);
});
