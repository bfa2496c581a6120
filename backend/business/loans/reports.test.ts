import type { Call } from '@backend/server/contract';
import { MemoryStore } from '@backend/store/store';
import { need, publish, save } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import { expect, test } from 'vitest';
import { positionOf } from './positions';
import { query as yearly } from './queries/account_receivable.yszjzlTjQuery';
import { query as monthly } from './queries/contract_main_info_res.monthlyReportQuery';

const TODAY = new Date(2026, 4, 20);

function asked(): Call {
  const store = new MemoryStore();
  const examples = readExamples(TODAY);
  for (const name of ['contract_main_info', 'contract_loan_info', 'account_receivable'])
    for (const one of examples.get(name) ?? []) publish(store, name, save(store, name, one));
  return { store, now: () => TODAY } as unknown as Call;
}

const rowOf = (rows: unknown, id: string) => (rows as { id: string }[]).find((row) => row.id === id);

test('a month tells what moved on a contract, and ends today while it runs', () => {
  const call = asked();
  // The ninth of its terms fell due on the 3rd; today's is still to be booked.
  const now = rowOf(monthly({ 'queryFormData.reportMonth': '2026-05' }, call), 'contract2');
  expect(now).toMatchObject({ principalBefore: 6_400_000, principalAfter: 6_000_000, collected: 432_500, paidOut: 0 });
  // Late as of today, not of the month's end.
  const late = rowOf(monthly({ 'queryFormData.reportMonth': '2026-05' }, call), 'contract3');
  expect(late).toMatchObject({ overdueAmount: 21_600, overdueDays: 7 });
  // Both payments under the agreement, of T-97d and T-40d.
  const april = rowOf(monthly({ 'queryFormData.reportMonth': '2026-04' }, call), 'contract3');
  expect(april).toMatchObject({ principalBefore: 1_200_000, paidOut: 1_000_000, principalAfter: 2_200_000 });
  expect(() => monthly({ 'queryFormData.reportMonth': '2026-13' }, call)).toThrow();
});

test('a year has all of its months, and what is late stands in that of its day', () => {
  const call = asked();
  const rows = yearly({ 'queryFormData.queryYear': '2026' }, call) as unknown as Record<string, number>[];
  expect(rows).toHaveLength(12);
  // One interest of a week ago, and of two overdue loans the rents of five days ago.
  expect(rows[4]).toMatchObject({ month: '2026-05', overdueAmount: 21_600 + 108_400 + 50_900 });
  expect(() => yearly({}, call)).toThrow();
});

test('no interest has run on a loan before it is paid out', () => {
  const { store } = asked();
  const loan = need(store.find('contract_loan_info_res', 'loan4'));
  expect(
    ['2026-05-19', '2026-05-20', '2026-05-21'].map((day) => positionOf(store, loan, day).accruedInterest > 0),
  ).toEqual([false, false, true]);
});
