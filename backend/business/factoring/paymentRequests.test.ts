/*
 * Plays payment requests through the workflow on a real test backend, from the first draft to the
 * loan and its receivables. A test usually begins a process, lets ask write an amount with the
 * figures that follow from it, and then hands in, approves or gives up. The tests run in order on
 * one store, so what one leaves under way reduces what the next can request. That is why most
 * changes to contract4 are undone and spare requests given up. The last two tests start a fresh
 * backend instead.
 */
import { instructionsOf, recordResult } from '@backend/business/receipts/payments';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, publish, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, stop, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { feeIn } from '@/business/factoring/paymentCharges';
import { REQUESTS, standingOf } from './paymentRequests';

/**
 * Replaced by the last two tests, so the helpers read it at each call and must not keep a store of
 * their own.
 */
let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
  // A second payment of a contract that has no conditions.
  const grantPlan = [1_500_000, 1000].map((payAmount) => ({ payAmount, payDate: '2030-01-01' }));
  // The principal is the sum of the plan, 1,500,000 + 1000. The second payment, of 1000, is the
  // one that begin requests by default.
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { grantPlan, principal: 1_501_000 });
});
afterAll(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
/**
 * Returns the first work item, by which the other helpers find the process. A refused start throws
 * from here.
 */
const begin = (username = 'huangbo', payment = { factorUniqueId: 'contract4', grantCount: '2' }) => {
  const [step] = start(as(username), 'factoringFurtherPayment', payment);
  if (!step) throw new Error('the request has no first step');
  return step;
};
/**
 * Reads the store anew each time, so a check after a step sees what that step saved, not the draft
 * from before.
 */
const requestOf = ({ processId }: WorkItem) => {
  const { store } = backend;
  const found = store.find(REQUESTS, String(store.find('flow_business_record', processId)?.content.formData.payoutId));
  if (!found) throw new Error('the process has no request');
  return found;
};
/**
 * Stands in for the applicant at the form: sets the amount, takes over the figures that follow,
 * and gives the whole net amount to the first payee. It saves without checking, so a test can also
 * ask for too much.
 */
const ask = (step: WorkItem, amount: number) => {
  const request = requestOf(step);
  const [payee] = request.content.formData.bankInstructionsList as object[];
  const asked = withFields(request, { NowAmount1: amount });
  const { values } = standingOf(backend.store, asked);
  const bankInstructionsList = [{ ...payee, payeeAmount: Number(values.deductActualAmountPaid) }];
  save(backend.store, REQUESTS, withFields(asked, { ...values, bankInstructionsList }));
};
const handIn = (step: WorkItem) => submit(as('huangbo'), step, {}, { id: 'submit', name: '提交', isEarly: true });

/**
 * The users stand in the order of the steps. The first hands in the request, and the approval of
 * the last one pays it.
 */
const approveAll = ({ processId }: WorkItem) => {
  for (const username of ['huangbo', 'zhoumin', 'lina', 'hejun', 'chenjing']) agree(as(username), processId);
};

/**
 * An aborted process is no longer running, so its draft stops counting against the planned
 * payment.
 */
const giveUp = (step: WorkItem) => stop(as('huangbo'), step, 'aborted', { id: 'abort', name: '取消' });

test('requests for the same payment share it, and never take the same money', () => {
  const first = begin();
  expect(requestOf(first).content.formData).toMatchObject({ NowAmount1: 1000, paymentType: '0', workFlowNO: 'PY0015' });
  // The first draft takes the whole 1000 before it is even handed in.
  expect(() => begin()).toThrow('该笔放款已全部申请付款');
  ask(first, 600.5);
  const second = begin();
  // What the first draft leaves: 1000 - 600.5 = 399.5.
  expect(requestOf(second).content.formData).toMatchObject({ NowAmount1: 399.5, deductActualAmountPaid: 399.5 });
  // One cent too many: 600.51 + 399.5 is 1000.01.
  ask(first, 600.51);
  expect(() => handIn(first)).toThrow();
  ask(first, 600.5);
  handIn(first);
  // Beside the 399.5 of the second request, 600.5 is left for this one, and it asks for all of it.
  expect(requestOf(first).content.formData).toMatchObject({ flowId: first.processId, balanceAmount: 0 });
  // What was given up is free again.
  giveUp(second);
  const third = begin();
  expect(requestOf(third).content.formData.NowAmount1).toBe(399.5);
  // The first request stays under way and keeps its 600.5, so the following tests find 399.5 to
  // request.
  giveUp(third);
});

test('nobody spares a customer a fee by naming a request that was given up in another process', () => {
  const chargeList = [{ id: 'fee', chargeType: '4', chargeAmount: 50, ifDeduct: '0' }];
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { chargeList });
  const first = begin();
  ask(first, 0.01);
  giveUp(first);
  // Another kind of process now names the abandoned request as its payoutId.
  start(as('zhangwei'), 'sincerityApprovalProcess', { payoutId: requestOf(first).id });
  const second = begin();
  // If that made the request count as under way again, stillDue would find the 50 already asked
  // for and leave it out here.
  expect(requestOf(second).content.formData.chargeList).toMatchObject(chargeList);
  giveUp(second);
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { chargeList: [] });
});

test('a request is about the payment with which it began, of an own customer, and waits for its conditions', () => {
  // The plan has no ninth payment, so plannedPayment finds no grant.
  expect(() => begin('huangbo', { factorUniqueId: 'contract3', grantCount: '9' })).toThrow(
    '请选择放款计划中的一笔放款',
  );
  // State '0' marks a void contract, on which isPaidHere allows no payment.
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { state: '0' });
  expect(() => begin()).toThrow('请选择放款计划中的一笔放款');
  changeInPlace(backend.store, 'contract_main_info', 'contract4', { state: '1' });
  // The contract and payment are fine here; it is the customer who belongs to a colleague.
  expect(() => begin('xulin')).toThrow('由其他同事负责');
  const [third] = itemsOf(backend.store, 'process3c');
  expect(() => handIn(third as WorkItem)).toThrow('该笔放款的付款条件尚未落实');
  const other = begin();
  // The draft now names another contract than the one its process began with, which requestIn
  // refuses. It also stops counting against contract4, so the 399.5 is free for later tests.
  save(backend.store, REQUESTS, withFields(requestOf(other), { contractUniqueId: 'contract3' }));
  expect(() => handIn(other)).toThrow('没有找到付款申请');
});

test('whoever opens a request hears that its contract has ended', async () => {
  const { store } = backend;
  const close = (isClosed: string) => changeInPlace(store, 'contract_main_info', 'contract3', { isClosed });
  close('1');
  const answer = await backend.ask('huangbo', 'GET /api/contract/paymentRequests/payout3c/standing');
  // Reopened before the checks, so that a failing one does not leave the contract closed for the
  // tests that follow.
  close('0');
  expect([answer.status, await answer.json()]).toEqual([
    422,
    { code: 50001, message: expect.stringMatching('该合同已结清.* / This contract has ended') },
  ]);
});

test('nothing is asked for but money that can be paid, with the charges of the contract', () => {
  const step = begin();
  const request = requestOf(step);
  const { bankInstructionsList, deductActualAmountPaid: left } = request.content.formData;
  const [payee] = bankInstructionsList as object[];
  const charge = (chargeAmount: number) => ({ chargeType: '2', chargeAmount, ifDeduct: '0' });
  const pays = (...amounts: number[]) => ({
    bankInstructionsList: amounts.map((payeeAmount) => ({ ...payee, payeeAmount })),
  });
  // Keeps amount, net amount and payee in step, so that the amount itself is what must be refused.
  const asks = (amount: number) => ({ NowAmount1: amount, deductActualAmountPaid: amount, ...pays(amount) });
  // Besides zero and negative amounts, this covers less than a cent, payees whose sum is right
  // only through a negative part, and charges that cancel each other out.
  for (const wrong of [
    asks(0),
    asks(0.004),
    asks(-1000),
    pays(Number(left) + 500, -500),
    { chargeList: [charge(50), charge(-50)] },
  ]) {
    // Each case starts from the untouched request, so no fault carries over to the next.
    save(backend.store, REQUESTS, withFields(request, wrong));
    expect(() => handIn(step), JSON.stringify(wrong)).toThrow();
    // Nor does such a draft leave more to others.
    const standing = standingOf(backend.store, { content: request.content });
    // Without an id, the saved draft counts as somebody else's. Had its -1000 been counted as it
    // stands, 1399.5 would seem to be left instead of 399.5; takenBy stops at zero.
    expect(standing.left).toBeLessThanOrEqual(Number(left));
  }
  giveUp(step);
});

test('the only payment of a drawdown bears its charges, and what was held back counts as paid', () => {
  const { store } = backend;
  const terms = { annualInterestRate: 7.2, leasePeriod: 6, algTemplate: '1', rentalFrequency: '3' };
  const agreed = {
    chargeList: [
      { id: 'fee', chargeType: '1', chargeAmount: 5000, ifDeduct: '1' },
      { id: 'handling', chargeType: '2', chargeAmount: 300.5, ifDeduct: '0' },
    ],
    marginList: [{ id: 'deposit', marginType: '1', marginCollectAmount: 10_000, ifDeduct: '1' }],
  };
  const drawdown = store.find('contract_main_info', 'contract3b') as Stored;
  // Payments are planned from the released version of a contract, so the saved terms have no
  // effect until they are published.
  publish(
    store,
    'contract_main_info',
    save(store, 'contract_main_info', withFields(drawdown, { ...terms, ...agreed })),
  );
  const begun = begin('huangbo', { factorUniqueId: 'contract3b', grantCount: '1' });
  // 500,000 less the 5000 and 10,000 held back. The 300.5 is not held back, so it does not lower
  // the payment.
  expect(requestOf(begun).content.formData).toMatchObject({
    deductActualAmountPaid: 485_000,
    bankInstructionsList: [{ payeeId: 'cust1003', payeeAmount: 485_000 }],
  });
  approveAll(begun);
  const { loanId } = requestOf(begun).content.formData;
  expect(store.find('contract_loan_info_res', String(loanId))?.content.formData).toMatchObject({ loanAmount: 500_000 });
  // What was held back is due and collected at once, while the 300.5 is still owed.
  expect(receivableOf(store, String(loanId))?.content.debt).toMatchObject([
    { planCollectAmount: 5000, collectedAmount: 5000 },
    { planCollectAmount: 300.5, collectedAmount: 0 },
    { planCollectAmount: 10_000, collectedAmount: 10_000 },
    { collectedAmount: 0 },
    { collectedAmount: 0 },
  ]);
  // The 485,000 paid and the 15,000 held back together use up the whole 500,000.
  expect(() => begin('huangbo', { factorUniqueId: 'contract3b', grantCount: '1' })).toThrow('该笔放款已全部申请付款');
});

test('a part of a payment is repaid to the cent, however its shares are rounded', () => {
  const { store } = backend;
  const agreedRepayMent = ['2030-04-01', '2030-07-01', '2030-10-01'].map((payDate) => ({
    ...{ payDate, agreedPrincipal: 500_333.33 },
  }));
  const byPlan = { financeRepayMethod: '02', startDate: '2030-01-01', agreedRepayMent };
  changeInPlace(store, 'contract_main_info', 'contract4', byPlan);
  const begun = begin();
  ask(begun, 50);
  approveAll(begun);
  const { debt = [] } = receivableOf(store, requestOf(begun).content.formData.loanId)?.content ?? {};
  // Each date bears a third of the 50, which rounds to 16.67. The last takes what remains, 50 -
  // 33.34 = 16.66, so that the sum is exact.
  expect(debt.flatMap(({ principal }) => principal ?? [])).toEqual([16.67, 16.67, 16.66]);
});

test('a deposit is held back from the next payment once the bank has cancelled the first, and its applicant asks anew', async () => {
  // An earlier test has paid out all of contract3b, so this one needs a fresh store.
  await backend.stop();
  backend = await startBackend();
  const { store } = backend;
  const grantPlan = [400_000, 100_000].map((payAmount) => ({ payAmount, payDate: '2020-01-01' }));
  const marginList = [{ id: 'deposit', marginType: '1', marginCollectAmount: 10_000, ifDeduct: '1' }];
  const terms = { annualInterestRate: 7.2, leasePeriod: 6, algTemplate: '1', rentalFrequency: '3' };
  const drawdown = store.find('contract_main_info', 'contract3b') as Stored;
  const agreed = save(store, 'contract_main_info', withFields(drawdown, { ...terms, grantPlan, marginList }));
  publish(store, 'contract_main_info', agreed);
  const request = (grantCount: string) => begin('huangbo', { factorUniqueId: 'contract3b', grantCount });
  // The order matters: the first draft takes up the deposit, so the second is asked for without
  // it, at the full 100,000.
  const [first, second] = [request('1'), request('2')];
  // Everyone but the last approver agrees, so that the second request is still open when the first
  // is cancelled.
  for (const username of ['huangbo', 'zhoumin', 'lina', 'hejun']) agree(as(username), second.processId);
  approveAll(first);
  const { id: paymentId } = requestOf(first);
  const [{ uniqueId: instructionId = '' } = {}] = instructionsOf(requestOf(first));
  // Result '2' stands for a cancellation by the bank. It concerns the only instruction, so the
  // request no longer counts and its deposit falls due again.
  recordResult(store, { paymentId, instructionId, result: '2' }, { now: new Date() });
  expect(() => agree(as('chenjing'), second.processId)).toThrow('应付90,000.00，而非100,000.00');

  const last = itemsOf(store, second.processId).find(isOpen) as WorkItem;
  const [{ id: to = '' } = {}] = returnTargets(as('chenjing'), last);
  sendBack(as('chenjing'), last, { to, advice: '请重新打开' });
  const { content, ...stored } = requestOf(second);
  const { values } = standingOf(store, requestOf(second));
  const [payee] = content.formData.bankInstructionsList as object[];
  // Does what the form does when reopened: takes over the current figures, now with the deposit,
  // and lowers the payee's amount to match.
  const formData = { ...content.formData, ...values, bankInstructionsList: [{ ...payee, payeeAmount: 90_000 }] };
  const path = `/api/contract/document?collectionName=${REQUESTS}&id=${stored.id}`;
  // Saved through the API as the applicant, unlike ask, which writes straight to the store, so the
  // route has to accept the change as well.
  const answer = await backend.ask('huangbo', `PUT ${path}`, { ...content, formData });
  expect([answer.status, await answer.json()]).toEqual([200, expect.anything()]);
  expect(() => agree(as('huangbo'), second.processId)).not.toThrow();
});

test('the charges of a request move with what others pay or have cancelled; only another amount is asked for anew', async () => {
  // No request is under way yet.
  await backend.stop();
  backend = await startBackend();
  const { store } = backend;
  const fee = { id: 'fee', chargeType: '1', chargeAmount: 25_000, ifDeduct: '0' };
  const handling = { id: 'handling', chargeType: '2', chargeAmount: 3000, ifDeduct: '1' };
  // Its day has passed: the money leaves today, and until tomorrow the bank can take it back.
  const grantPlan = [1_500_000, 1_000_000].map((payAmount) => ({ payAmount, payDate: '2020-01-01' }));
  // The fee is one percent of the 2,500,000 planned and is shared out among the payments; the
  // handling charge falls due once, with the first request.
  const terms = { grantPlan, principal: 2_500_000, chargeList: [fee, handling], marginList: [] };
  changeInPlace(store, 'contract_main_info', 'contract4', terms);
  const send = ({ processId }: WorkItem, ...users: string[]) => {
    for (const username of users) agree(as(username), processId);
  };
  const request = (amount: number) => {
    const begun = begin();
    ask(begun, amount);
    return begun;
  };
  const feeOf = (step: WorkItem) => feeIn(requestOf(step).content.formData.chargeList);
  // Together these take the whole 1,000,000 of the second payment. The first draft bears the
  // handling charge, so the other two are asked for without it.
  const [first, second, third] = [request(333_333), request(333_333), request(333_334)];
  const toTheLast = () => send(third, 'huangbo', 'zhoumin', 'lina', 'hejun');
  toTheLast();
  approveAll(first);
  approveAll(second);
  // It bore the handling fee, which is held back: that falls due with the next payment now.
  const { id: paymentId } = requestOf(first);
  const [{ uniqueId: instructionId = '' } = {}] = instructionsOf(requestOf(first));
  recordResult(store, { paymentId, instructionId, result: '2' }, { now: new Date() });
  // The handling charge has moved to this request: 333,334 - 3000 = 330,334.
  expect(() => send(third, 'chenjing')).toThrow('330,334.00');
  const last = itemsOf(store, third.processId).find(isOpen) as WorkItem;
  const [{ id: to = '' } = {}] = returnTargets(as('chenjing'), last);
  sendBack(as('chenjing'), last, { to, advice: '请重新打开' });
  ask(third, 333_334);
  toTheLast();

  // The last payment bears what shares that were rounded leave of the fee.
  approveAll(request(333_333));
  // The stored request still shows the share worked out when it was last asked for.
  expect(feeOf(third)).toBe(3332.5);
  send(third, 'chenjing');
  // Settling renews the fee. The difference of 2.5 does not stop the approval, because this fee is
  // not held back and so the amount to be paid stays the same.
  expect(feeOf(third)).toBe(3335);
  expect(receivableOf(store, requestOf(third).content.formData.loanId)?.content.debt).toMatchObject([
    { planCollectAmount: 3335, collectedAmount: 0 },
    { planCollectAmount: 3000, collectedAmount: 3000 },
    {},
    {},
    {},
    {},
  ]);
});
