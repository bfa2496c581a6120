/*
 * Checks the total of copies and the explanations of differences, calling both rules directly with
 * plain objects and empty services.
 */
import { expect, test } from 'vitest';
import { afterQuery, linkCalc } from './copies';

const FIELDS = { ContractNumLesser: 'own', ContractNumLessess: 'theirs', ContractNumRegistration: 'registered' };

// In the second case the new '3' replaces the stored 9, so 2 + 3 + 1 gives 6. An emptied count
// gives 0, and an unknown key an empty text.
test.each([
  [{ own: 2 }, 'ContractNumLessess', 3, 5],
  [{ own: '2', theirs: 9, registered: 1 }, 'ContractNumLessess', '3', 6],
  [{ own: 2, registered: '' }, 'ContractNumLessess', 3, 0],
  [{ own: 2 }, 'another', 3, ''],
])('of %j with %s as %j there are %j copies', (formData, currentKey, changedValue, total) => {
  const call = { formData, changedValue, params: { ...FIELDS, currentKey } };
  expect(linkCalc.contractCopiesTotal?.(call as never, {} as never)).toBe(total);
});

// A difference of 0.004 rounds to nothing and stays unexplained, and a text already there is kept.
test.each([
  [{ difference: 5, contractBillType: '0', rentalFrequency: '1' }, '清账开票未收款'],
  [{ difference: -5, contractBillType: '0', rentalFrequency: '3' }, '非月度合同时间差异'],
  [{ difference: 5, contractBillType: '1', rentalFrequency: '1' }, '其他'],
  [{ difference: 0.004, explain: '', rentalFrequency: '3' }, ''],
  [{ difference: 5, explain: '已说明' }, '已说明'],
])('%j is explained by %j', (row, explain) => {
  // The rule writes into the row itself, so the row is checked and not the return value.
  afterQuery.differenceExplain?.({ response: [row] } as never, {} as never);
  expect(row).toHaveProperty('explain', explain);
});
