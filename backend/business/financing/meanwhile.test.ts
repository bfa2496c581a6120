/** What others do with the same contract, withdrawal or lender while something is being decided on. */
import type { Stored } from '@backend/server/contract';
import { changeInPlace, need, publish, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { addDate } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents/types';
import { sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { makePlan, periodsOf, releasePlan } from './borrowing';
import { monthBalances, weightedTotal } from './borrowingBalances';
import { contractObjection, withdrawalObjection } from './borrowingChecks';
import { movementsIn } from './capitalPosition';

/**
 * Replaced before each test, so helpers read it when called and must not hold on to an earlier
 * store.
 */
let backend: TestBackend;
beforeEach(async () => {
  backend = await startBackend();
});
afterEach(() => backend.stop());

const LENDERS = 'financing_customer_info';
const CONTRACTS = 'financing_contract_info';
const WITHDRAWALS = 'financing_contract_withdrawal';
const REPAYMENTS = 'financing_repayment_apply';

const inDays = (days: number) => addDate(new Date(), days, 'day');
const as = (username: string) => actingAs(backend.store, username);
const stored = (collection: string, id: string) => need<Stored>(backend.store.find(collection, id));

/** Finance has handed it in, and the CFO can approve it. */
function handedIn(key: string, context: ContextFacts) {
  // Starting gives wangqiang the first step, and his agreeing hands it in. Approval is left to the
  // caller, so that something else can happen in between; a refusal surfaces as an error from
  // approve.
  const [{ processId }] = start(as('wangqiang'), key, context) as [WorkItem];
  agree(as('wangqiang'), processId);
  return { processId, approve: () => void agree(as('tangli'), processId) };
}

function written(amount: number, dates: object = {}): string {
  // Entries of dates win over the default term of 100 days from today. The record is only saved
  // here; no process has it yet.
  const terms = { withdrawalAmount: amount, withdrawalDate: inDays(0), withdrawalEndDate: inDays(100), ...dates };
  const formData = { contractId: 'fincontract1', algTemplate: '02', withdrawalStatus: '1', ...terms };
  return save(backend.store, WITHDRAWALS, { content: { formData } }, 'user-wangqiang').id;
}

function drawn(amount: number, dates?: object) {
  const id = written(amount, dates);
  return { id, ...handedIn('financingWithdrawal', { withdrawalId: id }) };
}

function paidBack(withdrawalId: string, realPayDate: string) {
  // Pays the first period found for the withdrawal, in full and as planned; only the real date may
  // differ. Without a schedule, need fails.
  const { cell } = need(periodsOf(backend.store).find(({ withdrawal }) => withdrawal.id === withdrawalId));
  const { payDate: planPayDate, principal: realPayPrincipal, interest: realPayInterest } = cell;
  const formData = { withdrawalId, planPayDate, realPayPrincipal, realPayInterest, realRepayment: [{ realPayDate }] };
  const { id } = save(backend.store, REPAYMENTS, { content: { formData } }, 'user-wangqiang');
  return handedIn('financingRepayment', { applyUniqueId: id });
}

/** A new version, with its schedule where it has one. */
function changed(collection: string, id: string, fields: FormValues): Stored {
  save(backend.store, collection, withFields(stored(collection, id), fields));
  // Made after the save, because the schedule is worked out from the version just stored.
  if (collection !== LENDERS) makePlan(backend.store, stored(collection, id));
  return stored(collection, id);
}
function putInForce(collection: string, id: string, fields: FormValues): void {
  const released = publish(backend.store, collection, changed(collection, id, fields));
  if (collection !== LENDERS) releasePlan(backend.store, released);
}

test('a contract isn’t lowered below what was drawn, or asked for, while that was being decided on', () => {
  // Only saved, not yet in force. 13,600,000 is in use already, so this would leave 400,000.
  changed(CONTRACTS, 'fincontract1', { financingAmount: 14_000_000, agreedRepayMent: [] });
  const lowering = handedIn('financingContractAdjust', { contractUniqueId: 'fincontract1' });
  // Another one reads which process has it, and with whom.
  expect(() => handedIn('financingContractAdjust', { contractUniqueId: 'fincontract1' })).toThrow(
    '融资合同调整流程，当前处理人唐丽',
  );
  // Passes because the contract in force still allows it, and brings the use to 13,600,000 +
  // 500,000 = 14,100,000. It counts from the moment it is handed in, so the lowering to 14,000,000
  // fails both before and after this approval.
  const { approve } = drawn(500_000);
  expect(lowering.approve).toThrow('14,100,000.00');
  approve();
  expect(lowering.approve).toThrow('14,100,000.00');
});

test('what somebody is still writing, or has back, holds up nobody else', () => {
  // Asks for exactly what is left of the contract, but isn't handed in. The 500,000 therefore goes
  // first and leaves 5,900,000.
  const [{ processId }] = start(as('wangqiang'), 'financingWithdrawal', { withdrawalId: written(6_400_000) }) as [
    WorkItem,
  ];
  const { approve } = drawn(500_000);
  const handIn = () => agree(as('wangqiang'), processId);
  expect(handIn).toThrow('5,900,000.00');
  const [other] = itemsOf(backend.store, processId);
  changed(WITHDRAWALS, String(backend.store.find('flow_business_record', processId)?.content.formData.withdrawalId), {
    withdrawalAmount: 5_900_000,
  });
  handIn();
  const item = need(itemsOf(backend.store, processId).find(isOpen));
  // Once sent back, the 5,900,000 no longer counts, so another 1,000,000 can be approved. That
  // leaves 6,400,000 − 500,000 − 1,000,000 = 4,900,000, too little to hand the same request in
  // again.
  sendBack(as('tangli'), item, { to: need(other).id, advice: '' });
  drawn(1_000_000).approve();
  approve();
  expect(handIn).toThrow('4,900,000.00');
});

test('a withdrawal is approved with the rate of its contract: one that has changed asks for a new schedule', () => {
  const { id, processId, approve } = drawn(1_000_000);
  // The schedule still has the old rate, so approval fails until Finance has the request back and
  // hands it in again.
  putInForce(CONTRACTS, 'fincontract1', { annualInterestRate: 7.2 });
  expect(approve).toThrow('与现行条款不符');
  const item = need(itemsOf(backend.store, processId).find(isOpen));
  sendBack(as('tangli'), item, { to: need(returnTargets(as('tangli'), item)[0]).id, advice: '' });
  agree(as('wangqiang'), processId);
  approve();
  const interest = periodsOf(backend.store).flatMap(({ withdrawal, cell }) =>
    withdrawal.id === id ? cell.interest : [],
  );
  // A single period: 1,000,000 × 7.2 % × 100 / 360 days.
  expect(interest).toEqual([20_000]);
});

test('a withdrawal that is being changed keeps the period that is paid back meanwhile', () => {
  const { id, approve } = drawn(1_000_000);
  approve();
  // Asks what speaks against releasing the changed version, without publishing it. Each call
  // builds on what the last one saved, so release({}) still has the halves.
  const release = (fields: FormValues) =>
    withdrawalObjection({ ...changed(WITHDRAWALS, id, fields), status: 'RELEASE' }, backend.store);
  const halves = [inDays(50), inDays(100)].map((planDate) => ({ planDate, planAmount: 500_000 }));
  expect(release({ principalPayPlan: halves })).toBeUndefined();
  // Pays the whole 1,000,000 of day 100, the period still in force. The halves would lose that
  // period, so they are refused from handing in onwards; an empty plan restores the single period
  // and passes.
  const repayment = paidBack(id, inDays(100));
  expect(release({})).toContain('1,000,000.00');
  repayment.approve();
  expect(release({})).toContain('1,000,000.00');
  expect(release({ principalPayPlan: [] })).toBeUndefined();
});

test('a contract lasts as long as what was drawn; a lender who lends less leaves it as it is', () => {
  const objection = (fields: object) =>
    contractObjection(withFields(stored(CONTRACTS, 'fincontract1'), fields), backend.store);
  // Something drawn under this contract runs until day 310, so the contract can't end on day 60.
  expect(objection({ dueDate: inDays(60) })).toContain(inDays(310));
  // Half of the contract's 20,000,000. The contract passes unchanged, but not with one cent more.
  putInForce(LENDERS, 'lender1', { creditAmount: 10_000_000 });
  expect(objection({})).toBeUndefined();
  expect(objection({ financingAmount: 20_000_000.01 })).toContain('20,000,000.00');
  // Earlier versions let the firm draw before its contract began.
  const { id } = need(
    backend.store.all(WITHDRAWALS).find(({ content }) => content.formData.contractId === 'fincontract1'),
  );
  // Both records pass as long as their dates stay as they are. Moving the contract's start to 2021
  // or the withdrawal one day further back is refused.
  changeInPlace(backend.store, WITHDRAWALS, id, { withdrawalDate: '2020-01-01' });
  expect(objection({})).toBeUndefined();
  expect(objection({ startDate: '2021-01-01' })).toContain('2020-01-01');
  expect(withdrawalObjection(stored(WITHDRAWALS, id), backend.store)).toBeUndefined();
  const earlier = withFields(stored(WITHDRAWALS, id), { withdrawalDate: '2019-12-31' });
  expect(withdrawalObjection(earlier, backend.store)).toContain('早于合同起始日');
});

test('balances, rates and the capital position go by what was really drawn and paid back', () => {
  const { store } = backend;
  drawn(1_000_000, { withdrawalDate: inDays(10) }).approve();
  // Drawn ten days ago and paid back today, before its planned day 100, so today's balance has
  // neither this nor the 1,000,000 that is drawn only in ten days.
  const early = drawn(2_000_000, { withdrawalDate: inDays(-10) });
  early.approve();
  paidBack(early.id, inDays(0)).approve();
  putInForce(CONTRACTS, 'fincontract1', { annualInterestRate: 7.2 });

  const now = new Date();
  const total = weightedTotal(store, now, ['lender1', 'lender2']);
  const month = inDays(0).slice(0, 7);
  const balances = monthBalances(store, now).filter((row) => row.month === month);
  expect([total.balance, sumOf(balances, 'balance')]).toEqual([10_000_000, 10_000_000]);
  // 8 millions at 3.6 % and 2 at 4.5: what is drawn keeps its rate.
  expect(total.rate).toBe(3.78);
  const leaving = (from: number, to: number) =>
    sumOf(movementsIn(store, inDays(from), inDays(to)), ({ subject, useAmount }) =>
      subject === '归还借款' ? useAmount : 0,
    );
  // The 2,000,000 leaves on the day it was really paid and doesn't appear again on day 100, where
  // the 1,000,000 is still planned.
  expect([leaving(0, 0), leaving(100, 100)]).toEqual([2_000_000, 1_000_000]);
});
