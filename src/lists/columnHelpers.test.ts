/*
 * Checks that placeholders in a link are filled from documents as well as flat rows, and that
 * values are encoded.
 */
import { expect, test } from 'vitest';
import { addressFor } from './columnHelpers';

test('a link takes the values of its row', () => {
  const row = { uniqueId: 'cust1', content: { formData: { custName: 'A&B 1' } } };
  expect(addressFor(row, '/Customer/CustAdd?id={id}&name={custName}')).toBe(
    '/Customer/CustAdd?id=cust1&name=A%26B%201',
  );
  // An amount of 0 is a value and mustn't become empty.
  expect(addressFor({ id: 'flat', amount: 0 }, '/x?id={id}&amount={amount}')).toBe('/x?id=flat&amount=0');
});
