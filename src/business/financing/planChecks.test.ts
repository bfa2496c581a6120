/*
 * Runs both plan checks against tables of cases. The notices are replaced by a spy, so each case
 * compares the returned boolean and the exact warnings. Pages are cut down to the state and props
 * that the check reads.
 */
import { expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import type { FormPageHandle } from '@/engine/contract';
import { validateFactroAgreedMent, withdrawalValidate } from './planChecks';

const warning = vi.fn();
installNotices({ message: { warning } } as unknown as Notices);
/**
 * Reading also empties the recorded calls, so no case sees the warnings of the one before.
 */
const told = () => warning.mock.calls.splice(0).map(([text]) => text);

const contract = { financingAmount: 300, startDate: '2026-01-01', dueDate: '2026-12-31' };
/**
 * Each row repays 100, so three rows meet the 300 of the contract.
 */
const rows = (...days: string[]) => days.map((payDate) => ({ payDate, agreedPrincipal: 100 }));

// In the last case the second row breaks two rules at once. The third, after the due date, stays
// unmentioned because the check ends at the first faulty row.
test.each([
  [rows('2026-03-01', '2026-06-01', '2026-12-31'), []],
  [rows('2026-03-01', '2026-06-01'), ['还本明细之和不等于融资金额']],
  [rows('2026-03-01', '', '2026-06-01'), ['请输入每期还款日']],
  [rows('2026-03-01', '2026-01-01', '2027-01-01'), ['请按顺序维护支付日！', '支付日不能小于等于合同起始日!']],
])('agreed principal %#', (plan, faults) => {
  // True means faulty here, the opposite of withdrawalValidate below.
  expect(validateFactroAgreedMent(contract, plan)).toBe(faults.length > 0);
  expect(told()).toEqual(faults);
});

test.each([
  ['02', ['2026-03-01', '2026-06-01'], 200, []],
  ['02', ['2026-03-01', '2026-06-01', '2026-05-01'], 300, ['还本日期不能小于等于上次还本日期!']],
  ['02', ['2026-03-01'], 200, ['还本金额之和不等于提款金额']],
  ['01', ['2026-03-01'], 100, ['还本日期不等于合同到期日']],
  ['01', ['2026-03-01', '2026-12-31'], 200, ['一次性还本只能存在一条还本计划']],
  ['03', ['2027-03-01'], 200, ['还本日期不能大于合同到期日']],
  ['03', [], 200, []],
  ['8', [], 200, []],
  ['02', [], 200, ['请维护还本计划!']],
])('the plan of a withdrawal %#', (algTemplate, days, withdrawalAmount, faults) => {
  const principalPayPlan = days.map((planDate) => ({ planDate, planAmount: 100 }));
  const page = {
    state: { currentFormData: { principalPayPlan, withdrawalAmount } },
    props: { appendData: { algTemplate, dueDate: '2026-12-31' } },
  };
  expect(withdrawalValidate(page as unknown as FormPageHandle)).toBe(!faults.length);
  expect(told()).toEqual(faults);
});

test('nothing is too late where no due date is known', () => {
  const currentFormData = { principalPayPlan: [{ planDate: '2026-03-01', planAmount: 100 }], withdrawalAmount: 100 };
  const page = { state: { currentFormData }, props: { appendData: { algTemplate: '02' } } };
  expect(withdrawalValidate(page as unknown as FormPageHandle)).toBe(true);
});
