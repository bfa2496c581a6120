/*
 * Checks the synchronous rules of a repayment with plain objects: the kind follows from the
 * planned amounts, a fault comes from comparing paid with planned amounts and then the days, and a
 * release tidies days and rows.
 */
import { expect, test } from 'vitest';
import { asReleased, faultOfRepayment, repaymentTypeOf } from './repayment';

// Amounts may come as numbers or as texts, and two zeros fall through to kind 3.
test.each([
  [500, 0, '1'],
  [0, '120', '2'],
  [500, 120, '3'],
  [0, 0, '3'],
])('principal %s and interest %s are of kind %s', (planPayPrincipal, planPayInterest, kind) => {
  expect(repaymentTypeOf({ planPayPrincipal, planPayInterest })).toBe(kind);
});

test('only what was planned is paid, at the latest on its day', () => {
  const paid = { planPayPrincipal: 1000, planPayInterest: 18.2, realPayPrincipal: '1000.00', realPayInterest: 18.2 };
  const early = (advPayDate: string) => ({ ...paid, rentList: [{ payDate: '2026-06-30', advPayDate }] });
  // The planned day itself still passes, and only the day after is refused. The text 1000.00
  // equals the number 1000, since both are read as amounts first.
  expect(faultOfRepayment(early('2026-06-30'))).toBeUndefined();
  expect(faultOfRepayment({ ...paid, realPayPrincipal: 999.99 })?.[0]).toBe('实际还本金额不等于计划还本金额');
  expect(faultOfRepayment({ ...paid, realPayInterest: undefined })?.[0]).toBe('实际付息金额不等于计划付息金额');
  expect(faultOfRepayment(early('2026-07-01'))?.[0]).toBe('提前还款日不能晚于计划还款日');
});

test('rows are released in their order and numbered; a day that is missing stays so', () => {
  const rentList = ['2026-03-01', '2026-01-01', '2026-02-01'].map((payDate) => ({ payDate, advPayDate: '' }));
  const released = (more: object) => asReleased({ formData: { rentList, ...more } }).formData;
  const rows = (more: object) =>
    (released(more).rentList as { payDate: string; id: number }[]).map(({ payDate, id }) => [payDate.slice(5, 7), id]);
  expect(rows({ _isValidate: true })).toEqual([
    ['01', 0],
    ['02', 1],
    ['03', 2],
  ]);
  // Unvalidated rows keep the order in which they were entered; without the flag, as below, they
  // are sorted.
  expect(rows({ _isValidate: false }).map(([month]) => month)).toEqual(['03', '01', '02']);
  expect(released({ adjustDate: '' }).adjustDate).toBeUndefined();
  expect(released({}).rentList).toContainEqual({ id: 0, payDate: '2026-01-01', advPayDate: undefined });
});
