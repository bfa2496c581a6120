/*
 * Tests borrowing from the request to the repayment: who may pay back, when a period counts as
 * paid, which amounts and dates are refused, and how totals are formed. Some tests send work items
 * through the workflow or ask over HTTP, others call the objection functions directly with made-up
 * form data. All of them share one backend that is started once, so what a test saves is still
 * there for the later ones, and their order matters.
 */
import type { Stored } from '@backend/server/contract';
import { need, publish, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions, type WorkItem } from '@backend/workflow/records';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { addDate } from '@/core/dateUtil';
import { closeRepaid, isPaidBy, periodsOf } from './borrowing';
import { contractObjection, repaymentObjection, transferObjection, withdrawalObjection } from './borrowingChecks';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const REPAYMENTS = 'financing_repayment_apply';

/**
 * A function, because the backend doesn't exist until beforeAll has run.
 */
const as = (username: string) => actingAs(backend.store, username);

test('of two requests for the same period, one is paid', () => {
  const { store } = backend;
  const open = periodsOf(store).find(({ cell, repayment }) => isRent(cell) && !repayment);
  if (!open) throw new Error('all was paid back');
  const { withdrawal, cell } = open;
  const formData = {
    ...{ withdrawalId: withdrawal.id, planPayDate: cell.payDate },
    ...{ realPayPrincipal: cell.principal, realPayInterest: cell.interest },
  };
  // Each call saves a request of its own for the same period and starts its process. The function
  // it returns sends that process on by one station.
  const request = () => {
    const { id } = save(store, REPAYMENTS, { content: { formData } }, 'user-wangqiang');
    const [{ processId }] = start(as('wangqiang'), 'financingRepayment', { applyUniqueId: id }) as [WorkItem];
    return (username: string) => {
      // Looked up anew each time, since the item sent before is no longer the open one.
      const item = itemsOf(store, processId).find(isOpen) as WorkItem;
      const said = { byId: `user-${username}`, opinion: '同意', agree: 'yes', workDate: '' };
      opinions.put(store, { id: item.id, itemId: item.id, processId, ...said });
      submit(as(username), item, {}, { id: 'submit', name: '提交', isEarly: true });
    };
  };
  const [first, second] = [request(), request()];
  // Both requests leave the first station while the period is still unpaid. So the second one is
  // refused at its last step, after the first was completed, and not when it is made.
  for (const sendOn of [first, second]) sendOn('wangqiang');
  first('tangli');
  expect(() => second('tangli')).toThrow('还款已完成，不可还款');
});

test('finance alone pays back within the group; a lender counts as it was when its contract was approved', async () => {
  const { store } = backend;
  const repay = async (lender: string) => {
    const period = periodsOf(store).find(
      ({ contract, repayment }) => contract?.content.formData.financingCustId === lender && !repayment,
    );
    if (!period) throw new Error('all was paid back');
    const { withdrawal, cell } = period;
    const formData = {
      ...{ withdrawalId: withdrawal.id, planPayDate: cell.payDate },
      ...{ realPayPrincipal: cell.principal, realPayInterest: cell.interest },
    };
    const path = `PUT /api/financing/document/release?collectionName=${REPAYMENTS}`;
    return (await backend.ask('wangqiang', path, { commitData: { formData } })).status;
  };
  // Both lenders change while contracts with them are already on record, which lets the replies
  // tell the lender of today from the one at approval.
  for (const lender of ['lender1', 'lender2']) {
    const record = store.find('financing_customer_info', lender) as Stored;
    const custBusiType = lender === 'lender1' ? '10' : '1';
    publish(
      store,
      'financing_customer_info',
      save(store, 'financing_customer_info', withFields(record, { custBusiType })),
    );
  }
  expect([await repay('lender1'), await repay('lender2')]).toEqual([403, 200]);

  // Its money leaves on the day that was planned, and counts from then on.
  const period = need(
    periodsOf(store).find(({ contract }) => contract?.content.formData.financingCustId === 'lender2'),
  );
  const status = () =>
    store.find('financing_contract_withdrawal', period.withdrawal.id)?.content.formData.withdrawalStatus;
  const payDate = String(period.cell.payDate);
  // The planned day itself counts as paid, the day before doesn't, though the request has been
  // granted already.
  expect([status(), isPaidBy(addDate(payDate, -1, 'day'))(period), isPaidBy(payDate)(period)]).toEqual([
    '2',
    false,
    true,
  ]);
  // The entries are evaluated from left to right, so the status is read after closeRepaid has
  // closed the one withdrawal and moved it from 2 to 3.
  expect([closeRepaid(store, payDate), status()]).toEqual([1, '3']);
});

test('a period that is paid in two parts is paid back with the later one', () => {
  const period = need(periodsOf(backend.store).find(({ repayment }) => repayment));
  // The later date stands first and one part has no date, so neither the position nor an empty
  // part may decide: on 5 February the period is still open, on 5 March it is paid.
  const realRepayment = [{ realPayDate: '2027-03-05' }, { realPayDate: '2027-02-05' }, {}];
  const paid = { ...period, repayment: withFields(need(period.repayment), { realRepayment }) };
  expect([isPaidBy('2027-02-05')(paid), isPaidBy('2027-03-05')(paid)]).toEqual([false, true]);
});

test('what is paid back leaves after the withdrawal, and adds up to what was planned', () => {
  const { withdrawal, cell } = need(periodsOf(backend.store).find(({ repayment }) => !repayment));
  const { payDate = '', principal, interest, currentRent = 0 } = cell;
  const period = { withdrawalId: withdrawal.id, planPayDate: payDate };
  const objectionTo = (...payments: [realPayDate: string, realPayAmount: number][]) => {
    const realRepayment = payments.map(([realPayDate, realPayAmount]) => ({ realPayDate, realPayAmount }));
    const formData = { ...period, realPayPrincipal: principal, realPayInterest: interest, realRepayment };
    return repaymentObjection({ content: { formData } }, backend.store);
  };
  // Two parts on different days are accepted, as currentRent - 100 and 100 add up to currentRent
  // again.
  expect(objectionTo([payDate, currentRent - 100], [addDate(payDate, 1, 'day'), 100])).toBeUndefined();
  expect(objectionTo([payDate, 100])).toContain('合计不等于');
  expect(objectionTo(['2020-01-08', currentRent])).toContain('早于提款日期');
  expect(objectionTo(['2072-01-08', currentRent])).toContain('请核对');
  // What has left is told however late it was.
  vi.useFakeTimers({ now: new Date('2072-01-09'), toFake: ['Date'] });
  // The same payment was refused above as lying too far ahead. With the clock set one day after
  // it, it is accepted.
  expect(objectionTo(['2072-01-08', currentRent])).toBeUndefined();
  vi.useRealTimers();
});

test('the total of what is owed is the average of the lenders that were searched for, and no row', async () => {
  const path = 'collectionName=financing_contract_withdrawal_res&schemaCode=financingWeightedQuery';
  const total = async (...appendWhereCondition: object[]) => {
    const body = { appendWhereCondition, totalUpFields: ['balance', 'rate'] };
    const reply = await backend.ask('wangqiang', `POST /api/archive/data/page/queryWithSum?${path}`, body);
    return reply.json();
  };
  // Weighted by balance, 3.78 on 10,000,000 fits 4.5 on the 2,000,000 found below and 3.6 on the
  // other 8,000,000.
  expect(await total()).toMatchObject({ totalElements: 2, balance: 10_000_000, rate: 3.78 });
  const found = await total({ $match: { custName: '启明控股' } });
  expect(found).toMatchObject({ totalElements: 1, balance: 2_000_000, rate: 4.5 });
});

// The last amount is above zero, but less than a cent, and gets the same refusal.
test.each([-5_000_000, 'abc', 0.005])('%s can be neither borrowed nor drawn', (amount) => {
  const contract = { content: { formData: { financingAmount: amount } } };
  const withdrawal = { content: { formData: { contractId: 'fincontract1', withdrawalAmount: amount } } };
  expect(contractObjection(contract, backend.store)).toContain('金额应大于0');
  expect(withdrawalObjection(withdrawal, backend.store)).toContain('金额应大于0');
});

// Account numbers that differ by a space alone count as the same, while a missing payee account
// isn't a match.
test.each([
  [{ transferAmount: -1 }, '金额应大于0'],
  [{ transferAmount: 1, payerAccount: '6222 01', payeeAccount: '622201' }, '不能相同'],
  [{ transferAmount: 1, payerAccount: '622201' }, undefined],
])('money that is moved like %j: %s', (formData, objection) => {
  const found = transferObjection({ content: { formData } });
  // With an expected text both sides must be true. Without one both must be undefined, so an
  // unexpected objection fails, because includes then gives false.
  expect(found?.includes(String(objection)) ?? found).toBe(objection && true);
});

test('an adjusted contract doesn’t come into force with the schedule of its former amount', () => {
  const { store } = backend;
  const [request] = start(as('wangqiang'), 'financingContractAdjust', { contractUniqueId: 'fincontract1' });
  // The amount changes after the adjustment has started, and no new schedule is saved with it, so
  // the submission meets a schedule that no longer fits.
  const contract = store.find('financing_contract_info', 'fincontract1') as Stored;
  save(store, 'financing_contract_info', withFields(contract, { financingAmount: 18_000_000 }));
  expect(() =>
    submit(as('wangqiang'), request as WorkItem, {}, { id: 'submit', name: '提交', isEarly: true }),
  ).toThrow();
});
