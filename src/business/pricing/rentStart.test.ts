/*
 * Pins down the checks on the day a rent starts, on the repayments of a funding and on loans that
 * are paid back early. Faults are returned as pairs of texts, of which the last two tests compare
 * the Chinese one, the first.
 */
import { expect, test } from 'vitest';
import { faultOfChanges, type LoanChange } from './loanChanges';
import { faultOfStartDay, faultsOfFunding } from './rentStart';

const LOAN = { loanDateReal: '2024-03-01', loanEndDate: '2027-03-01' };

test.each([
  ['2024-03-10', false],
  ['2024-03-15', true],
  ['2024-04-01', true],
  ['2027-03-01', false],
  ['', false],
])('a rent that starts on "%s": %s', (onHireStartDate, isRight) => {
  // The paid cell of rentType "2" sets the earliest day: 15 March is accepted and 10 March
  // refused. The paid one of rentType "1" on 15 May doesn't, as 1 April is accepted, too.
  const cells = [
    { term: 1, rentType: '2', payStatus: '1', payDate: '2024-03-15' },
    { term: 2, rentType: '2', payStatus: '0', payDate: '2024-04-15' },
    { term: 1, rentType: '1', payStatus: '1', payDate: '2024-05-15' },
  ];
  expect(!faultOfStartDay({ ...LOAN, onHireStartDate }, cells)).toBe(isRight);
});

test.each([
  [[], ['请先维护融资还款明细!']],
  [['2024-06-30', '2024-12-31'], []],
  [['2024-06-30', '2024-06-30'], ['请按顺序维护融资还款明细中的计划还款日期!']],
  [
    ['2023-12-31', '2025-02-01'],
    [expect.stringContaining('不能小于'), expect.stringContaining('不能大于')],
  ],
])('a funding that is repaid on %j has these faults: %j', (days, faults) => {
  // The two repayments of 500,000 add up to the financeAmount, so only their days can be at fault.
  const funding = { ifFinancing: '1', financeRepayMethod: '02', financeRetDate: '2024-01-01', financePeriod: 12 };
  const financialRepayMent = days.map((planPayDate) => ({ planPayDate, planPrincipal: 500_000 }));
  const found = faultsOfFunding({ ...funding, financeAmount: 1_000_000, financialRepayMent });
  expect(found.map(([chinese]) => chinese)).toEqual(faults);
});

test.each([
  [{ select: undefined }, '请选择还款计划表！'],
  [{ prepayDate: '' }, '请确认合同结束日期不为空！'],
  [{ prepayAmt: ' ' }, '请确认提前还款金额不为空！'],
  // What falls due in that month is paid as it was.
  [{ prepayAmt: 999.99 }, '提前还款金额需要大于等于剩余本金。'],
  [{ prepayAmt: 1000 }, undefined],
  [{ activationUniqueId: 'unknown', prepayAmt: 1 }, undefined],
])('a loan that is paid back like %j: %s', (row: Partial<LoanChange>, fault) => {
  // Paid back in February 2024, the loan still has the 500 of 1 March and the 500 of 1 April open,
  // so 1000 is just enough.
  const dues = ['2024-02-29', '2024-03-01', '2024-04-01'].map((planCollectDate) => ({
    planCollectDate,
    principal: 500,
  }));
  const loan = { activationUniqueId: 'loan', select: '1', prepayDate: '2024-02-10', prepayAmt: 1000, ...row };
  // An id without a schedule gets undefined here, and even an amount of 1 passes then.
  const found = faultOfChanges({ applyType: ['1'], prepaySchedule: [loan] }, (id) =>
    id === 'loan' ? dues : undefined,
  );
  expect(found?.[0]).toBe(fault);
});
