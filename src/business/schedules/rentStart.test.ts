/*
 * Puts made-up loans, fundings and amendments through the functions that look for faults, without
 * a server. Each table row pairs an input with the answer it must get. A fault is a pair of texts,
 * of which the tests compare the first, the Chinese one; undefined or an empty list means that
 * nothing is wrong.
 */
import { expect, test } from 'vitest';
import { faultOfChanges, type LoanChange } from './loanChanges';
import { faultOfStartDay, faultsOfFunding } from './rentStart';

const LOAN = { loanDateReal: '2024-03-01', loanEndDate: '2027-03-01' };

// The paid interest of 2024-03-15 is later than the payout, so it sets the earliest day, and that
// day itself is allowed. The last day isn't: a rent can't start on the day the loan ends.
test.each([
  ['2024-03-10', false],
  ['2024-03-15', true],
  ['2024-04-01', true],
  ['2027-03-01', false],
  ['', false],
])('a rent that starts on "%s": %s', (onHireStartDate, isRight) => {
  // Only the first cell counts. The second is still open, and the third is paid but a rent, so
  // 2024-04-01 is right although it lies before both.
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
  // Twelve months from 2024-01-01 end on 2025-01-01, so the last row of the table breaks both
  // bounds and gets two faults at once. Two repayments of 500,000 make up the whole amount, which
  // keeps the sum from adding a fault of its own.
  const funding = { ifFinancing: '1', financeRepayMethod: '02', financeRetDate: '2024-01-01', financePeriod: 12 };
  const financialRepayMent = days.map((planPayDate) => ({ planPayDate, planPrincipal: 500_000 }));
  const found = faultsOfFunding({ ...funding, financeAmount: 1_000_000, financialRepayMent });
  expect(found.map(([chinese]) => chinese)).toEqual(faults);
});

// The amount must cover the principal due after the month of the early payment, here 1000. What
// was agreed beyond `restPrincipal` stays on top: 1510 less 1500 leaves 10, so 1010 is asked for;
// 1010 less 500 leaves 510, so 1510 is.
test.each([
  [{ select: undefined }, '请选择还款计划表！'],
  [{ prepayDate: '' }, '请确认合同结束日期不为空！'],
  [{ prepayAmt: ' ' }, '请确认提前还款金额不为空！'],
  // What falls due in that month is paid as it was.
  [{ prepayAmt: 999.99 }, '提前还款金额需要大于等于剩余本金。'],
  [{ prepayAmt: 1000 }, undefined],
  // Later rents were paid since, or booked back: what is paid for the early end stays as agreed.
  [{ prepayAmt: 1510, restPrincipal: 1500 }, expect.stringContaining('改为1,010.00')],
  [{ prepayAmt: 1010, restPrincipal: 500 }, expect.stringContaining('改为1,510.00')],
  [{ prepayAmt: 1010, restPrincipal: 1000 }, undefined],
  [{ prepayDate: '2024-04-10', prepayAmt: 0 }, '提前还款当月之后已没有未还的期次！'],
  [{ activationUniqueId: 'unknown', prepayAmt: 1 }, undefined],
])('a loan that is paid back like %j: %s', (row: Partial<LoanChange>, fault) => {
  // The first two days lie side by side but in different months: a payment on 2024-02-10 leaves
  // out the first due and takes in the other two.
  const dues = ['2024-02-29', '2024-03-01', '2024-04-01'].map((planCollectDate) => ({
    planCollectDate,
    principal: 500,
  }));
  const loan = { activationUniqueId: 'loan', select: '1', prepayDate: '2024-02-10', prepayAmt: 1000, ...row };
  const found = faultOfChanges({ applyType: ['1'], prepaySchedule: [loan] }, (id) =>
    id === 'loan' ? dues : undefined,
  );
  expect(found?.[0]).toEqual(fault);
});

test('nobody hands in an early payment of yesterday', () => {
  const loan = { activationUniqueId: 'loan', select: '1', prepayDate: '2024-02-10', prepayAmt: 1000 };
  // No dues are found for the loan, so the amount isn't held against anything and only the day
  // decides.
  const on = (today: string) =>
    faultOfChanges({ applyType: ['1'], prepaySchedule: [loan] }, () => undefined, today)?.[0];
  expect([on('2024-02-10'), on('2024-02-11')]).toEqual([undefined, '提前还款日不能早于今天！']);
});

test.each([
  [{ extensionDate: '2024-04-01' }, [], '展期后到期日应晚于原到期日！'],
  [{ extensionDate: '2024-05-01' }, [], undefined],
  // One rent would take the place of all others, and then wait until the new end.
  [{ extensionDate: '2024-05-01' }, ['1'], '同一借据不能同时提前还款和展期！'],
])('a loan that is extended like %j, asked for with %j: %s', (row: Partial<LoanChange>, more, fault) => {
  const loan = { activationUniqueId: 'loan', select: '1', endDate: '2024-04-01' };
  const prepaid = { ...loan, prepayDate: '2024-02-10', prepayAmt: 1000 };
  // The early payment is in the amendment each time, but it clashes with the extension only when
  // `applyType` also has "1".
  const amendment = { applyType: ['0', ...more], extensionSchedule: [{ ...loan, ...row }], prepaySchedule: [prepaid] };
  expect(faultOfChanges(amendment, () => undefined)?.[0]).toBe(fault);
});
