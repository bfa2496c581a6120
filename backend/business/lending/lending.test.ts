/*
 * Runs loans from application to payout against one backend that the whole file shares, and checks
 * what is stored after each move. Each test first sets a contract's principal or other terms
 * straight in the store, then begins an application, overwrites its fields, and sends, approves or
 * stops it through the workflow engine. Expected texts are pieces of the Chinese error messages.
 * What a test leaves on a contract stays there for the later ones, so the tests on the same
 * contract depend on their order and on the principals they set.
 */
import { instructionsOf, recordResult } from '@backend/business/receipts/payments';
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { openAnew, start, stop, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { isRent, RENT_TYPE } from '@/business/schedules/records';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

/**
 * Unless a test passes another time, everything happens on 2027-03-10. Payout days, interest days
 * and due dates below are counted from it.
 */
const as = (username: string, now = new Date('2027-03-10T09:00:00Z')) => actingAs(backend.store, username, now);

const SEND = { id: 'submit', name: '提交', isEarly: true } as const;

/** Begins a loan; `write` changes its application. */
function apply(username: string, process: string, contractUniqueId: string) {
  // The process hands its `lendId` back among the facts of its business record, so the loan is
  // found through that record. `loan` reads the store anew at each call and gives undefined once
  // the application was stopped, in spite of its cast. `write` saves straight to the store, past
  // the checks that sending makes, which is how tests get unfit amounts in.
  const { store } = backend;
  const [request] = start(as(username), process, { contractUniqueId }) as [WorkItem];
  const { lendId = '' } = (store.find('flow_business_record', request.processId)?.content.formData ?? {}) as {
    lendId?: string;
  };
  const loan = () => store.find('contract_loan_info', lendId) as Stored;
  const write = (fields: object) => save(store, 'contract_loan_info', withFields(loan(), fields));
  const approve = (user: string, now?: Date) => {
    // Looks up the step that is open at this moment, so calling `approve` again with the next user
    // takes the process one step further.
    const step = itemsOf(store, request.processId).find(isOpen) as WorkItem;
    submit(as(user, now), step, {}, { id: 'approve', name: '批准', isEarly: true });
  };
  return { request, lendId, loan, write, approve };
}

test('a loan on a lease takes what its contract has left, and gives that back with all its papers', () => {
  const { store } = backend;
  const begin = () => apply('zhangwei', 'loanApprovalProcess', 'contract1');
  // All of it was paid out.
  expect(begin).toThrow('余额');
  // 8,000,000 is already taken, so raising the principal to 8,500,000 leaves the 500,000 that the
  // new loan begins with. That loan takes it at once, which is why a second application fails
  // although nothing has been sent yet.
  changeInPlace(store, 'contract_main_info', 'contract1', { principal: 8_500_000 });
  const { request, lendId, loan, write } = begin();
  expect(loan().content.formData).toMatchObject({ loanAmount: 500_000, payeeInfo: [{ custId: 'cust1007' }] });
  expect(begin).toThrow('余额');
  // Accounts entered for a loan replace its payees when the payments are added up: 400,000 here
  // against an actual amount of 500,000.
  save(store, 'contract_account_info', {
    content: { formData: { lendId, lendAccount: [{ amountPayment: 400_000 }] } },
  });
  const send = () => submit(as('zhangwei'), request, {}, SEND);
  expect(send).toThrow('本次支付金额之和');
  // One cent more than the contract has left. The room on the contract is checked before the
  // payments are added up, so this message comes first although the accounts still hold 400,000.
  write({ loanAmount: 500_000.01, actualAmount: 500_000.01 });
  expect(send).toThrow('8,500,000.00');
  // Now the amounts fit the accounts, so the closed contract is what stops the sending.
  write({ loanAmount: 400_000, actualAmount: 400_000 });
  changeInPlace(store, 'contract_main_info', 'contract1', { isClosed: '1' });
  expect(send).toThrow('已结清或作废');
  changeInPlace(store, 'contract_main_info', 'contract1', { isClosed: '0' });

  stop(as('zhangwei'), request, 'aborted', { id: 'abort', name: '取消' });
  const papers = store.all('contract_account_info').filter(({ content }) => content.formData.lendId === lendId);
  expect([loan(), papers]).toEqual([undefined, []]);
  // The full 500,000 can be applied for again. This last application stays open and keeps its
  // share of the contract for the tests that follow.
  expect(begin().loan().content.formData.loanAmount).toBe(500_000);
});

test('what was agreed on once is due with whichever loan goes on first, also after its list was emptied', () => {
  const chargeList = [{ id: 'fee', chargeType: '4', chargeAmount: 20_000 }];
  // With 8,500,000 taken by now, this leaves 500,000. The first loan begins with all of it, and
  // lowering it to 100,000 inside the loop is what makes room for the second.
  changeInPlace(backend.store, 'contract_main_info', 'contract1', { principal: 9_000_000, chargeList });
  const [first, second] = [1, 2].map(() => {
    const one = apply('zhangwei', 'loanApprovalProcess', 'contract1');
    one.write({
      loanAmount: 100_000,
      actualAmount: 100_000,
      payeeInfo: [{ custId: 'cust1007', chargeAmount: 100_000 }],
    });
    return one;
  });
  const charges = () => [first, second].map((one) => one?.loan()?.content.formData.chargeList);
  expect(charges()).toMatchObject([chargeList, []]);
  // Stopping the first loan deletes it but doesn't touch the second one's record. The fee gets
  // there when the second is sent, because sending works out anew what is still due and saves it.
  if (first) stop(as('zhangwei'), first.request, 'aborted', { id: 'abort', name: '取消' });
  if (second) submit(as('zhangwei'), second.request, {}, SEND);
  expect(charges()).toMatchObject([undefined, chargeList]);
  if (second) stop(as('zhangwei'), second.request, 'aborted', { id: 'abort', name: '取消' });
  // The contract is used again further down, where the amounts are written without a fee.
  changeInPlace(backend.store, 'contract_main_info', 'contract1', { chargeList: [] });
});

test('a fee that is held back moves to the next loan: who applied for that reads how much is left to be paid out', () => {
  const chargeList = [{ id: 'fee', chargeType: '4', chargeAmount: 20_000, ifDeduct: '1' }];
  // The rent was to start before the money left: now it does so that day.
  const terms = { principal: 3_200_000, onHireStartDate: '2027-03-01', chargeList };
  changeInPlace(backend.store, 'contract_main_info', 'contract10', terms);
  const payeeInfo = [{ custId: 'cust1007', custName: '拓研', bankAccountNo: '6222', chargeAmount: 100_000 }];
  const [first, second] = [1, 2].map(() => {
    const one = apply('zhangwei', 'loanApprovalProcess', 'contract10');
    // The second loan carries no fee yet, so paying out the full 100,000 fits when it is sent. The
    // first one holds the fee and wouldn't fit, but it is stopped without being sent.
    one.write({ loanAmount: 100_000, actualAmount: 100_000, payeeInfo });
    return one;
  }) as [ReturnType<typeof apply>, ReturnType<typeof apply>];
  submit(as('zhangwei'), second.request, {}, SEND);
  stop(as('zhangwei'), first.request, 'aborted', { id: 'abort', name: '取消' });
  // The fee has moved while the second loan waits for approval: 100,000 less the 20,000 held back
  // is 80,000, and the stored 100,000 no longer fits. The refused approval leaves the step open,
  // so it can be sent back next.
  expect(() => second.approve('zhoumin')).toThrow('80,000.00');

  const { processId } = second.request;
  // Has to be a function: sending back closes the approver's step, and the next call finds the one
  // that opened for the applicant.
  const step = () => itemsOf(backend.store, processId).find(isOpen) as WorkItem;
  const [{ id: to = '' } = {}] = returnTargets(as('zhoumin'), step());
  sendBack(as('zhoumin'), step(), { to, advice: '请重新打开' });
  const again = openAnew(as('zhangwei'), step().id);
  // Opening the step again recalculates the loan and saves it. A single payee gets the whole new
  // amount, so nobody has to correct it by hand.
  expect(second.loan().content.formData).toMatchObject({ actualAmount: 80_000, payeeInfo: [{ chargeAmount: 80_000 }] });
  submit(as('zhangwei'), again, {}, SEND);
  second.approve('zhoumin');
  second.approve('gaofei');
  // The fee counts as collected because it was held back. The first rent is due three months after
  // the payout on 10 March, not after the agreed 1 March.
  const [fee, rent] = receivableOf(backend.store, second.lendId)?.content.debt ?? [];
  expect([fee?.collectedAmount, rent?.planCollectDate]).toEqual([20_000, '2027-06-10']);
});

test('an approved loan is paid out, with interest until its rent starts', () => {
  const { store } = backend;
  const agreed = { chargeType: '4', chargeAmount: 4000 };
  changeInPlace(store, 'contract_main_info', 'contract2', { principal: 10_000_000, chargeList: [agreed] });
  const { request, lendId, write, approve } = apply('zhangwei', 'loanApprovalProcess', 'contract2');
  const chargeList = [{ ...agreed, ifDeduct: '1' }];
  const payeeInfo = [{ custId: 'cust1002', custName: '云岭', bankAccountNo: '6222', chargeAmount: 396_000 }];
  // The loan itself decides that its fee is held back; the contract's row doesn't say so. 400,000
  // less 4,000 leaves 396,000 for the payee, but the actual amount still stands at 400,000, so the
  // first sending fails.
  write({ preRentPeriod: 2, estimateLoanDate: '2027-03-01', chargeList, payeeInfo });
  const send = () => submit(as('zhangwei'), request, {}, SEND);
  expect(send).toThrow('内扣');
  write({ actualAmount: 396_000 });
  send();
  approve('zhoumin');
  approve('gaofei');

  const loan = store.find('contract_loan_info_res', lendId) as Stored;
  // The planned day has passed.
  expect(loan.content.formData).toMatchObject({
    actualLoanDate: '2027-03-10',
    actualAmount: 396_000,
    activationNo: '2',
  });
  const rents = scheduleDocumentOf(store, lendId)?.content.rentSchedule.rentCells.filter(isRent) ?? [];
  const before = rents.filter(({ rentType }) => rentType === RENT_TYPE.preRent);
  // 61 days at 6 %.
  expect(before.map(({ interest = 0 }) => interest).reduce((one, other) => one + other, 0)).toBeCloseTo(4066.67, 2);
  expect(receivableOf(store, lendId)?.content.debt[0]).toMatchObject({
    planCollectAmount: 4000,
    collectedAmount: 4000,
  });
  // The released loan names its payment in `requestId`, and the payment names the loan in
  // `loanId`, so each can be found from the other.
  const payment = store.find('paymentApply_Info_res', String(loan.content.formData.requestId))?.content.formData;
  expect(payment).toMatchObject({
    ...{ loanId: lendId, paymentType: '0', paymentDate: '2027-03-10', flowId: request.processId },
    bankInstructionsList: [{ bankAccountNo: '6222', payeeAmount: 396_000, workFlowResult: '0', isFail: '0' }],
  });
  expect(store.find('contract_main_info', 'contract2')?.content.formData.loanNumsCommitId).toContain(loan.commitId);
});

test('a factoring loan is repaid as its contract says', () => {
  const { store } = backend;
  // An empty `grantPlan` matters: factoring contracts that plan their payments aren't offered for
  // this kind of application.
  const byPlan = { grantPlan: [], principal: 700_000, financeRepayMethod: '02', repaymentMethod: '0' };
  changeInPlace(store, 'contract_main_info', 'contract5b', byPlan);
  const { request, lendId, write, approve } = apply('huangbo', 'loanApprovalFactoring', 'contract5b');
  write({
    agreedRepayMent: [
      { payDate: '2027-06-08', agreedPrincipal: 40_000 },
      { payDate: '2027-09-06', agreedPrincipal: 60_000 },
    ],
  });
  submit(as('huangbo'), request, {}, SEND);
  // Nobody approves what would be paid back before it is paid out.
  expect(() => approve('zhoumin', new Date('2027-07-01T09:00:00Z'))).toThrow('2027-07-01放款');
  approve('zhoumin');
  approve('gaofei');
  // 90 days each, at 7.2 %.
  expect(receivableOf(store, lendId)?.content.debt).toMatchObject([
    { planCollectDate: '2027-06-08', planCollectAmount: 41_800 },
    { planCollectDate: '2027-09-06', planCollectAmount: 61_080 },
  ]);

  // Later payments on the agreement bear what this one leaves of its fee.
  const used = store.all('contract_invoice_info_res').filter(({ content }) => content.formData.loanId === lendId);
  expect(used.map(({ content }) => content.formData.invoicedFactorAmount)).toEqual([100_000]);

  // The bank pays ten days late: all that was agreed is ten days later, too.
  const payment = store.all('paymentApply_Info').find(({ content }) => content.formData.loanId === lendId) as Stored;
  const [{ uniqueId: instructionId = '' } = {}] = instructionsOf(payment);
  const answer = (result: '0' | '1', now: string) =>
    recordResult(store, { paymentId: payment.id, instructionId, result }, { now: new Date(now) });
  // The payout counts from the later answer, on 20 March. Both dates move by the same ten days, so
  // each period keeps its 90 days and the amounts stay as they were.
  answer('1', '2027-03-10T10:00:00');
  answer('0', '2027-03-20T10:00:00');
  expect(receivableOf(store, lendId)?.content.debt).toMatchObject([
    { planCollectDate: '2027-06-18', planCollectAmount: 41_800 },
    { planCollectDate: '2027-09-16', planCollectAmount: 61_080 },
  ]);
});

test('what is paid out are amounts of money, to accounts that whoever applies has entered', async () => {
  const { store } = backend;
  changeInPlace(store, 'contract_main_info', 'contract1', { principal: 9_000_000 });
  const { request, lendId, write, loan } = apply('zhangwei', 'loanApprovalProcess', 'contract1');
  const { formData } = loan().content;
  const [payee] = formData.payeeInfo as object[];
  const all = 400_000;
  // Lowering the loan to 400,000 also leaves room on the contract for the second application
  // below.
  write({ loanAmount: all, actualAmount: all, payeeInfo: [{ ...payee, chargeAmount: all }] });
  const sound = loan().content.formData;
  // Both cases add up, so comparing sums wouldn't catch them: −400,000 matches −400,000, and
  // 400,100 with −100 makes 400,000. Each amount has to be checked by itself.
  for (const wrong of [
    { loanAmount: -all, actualAmount: -all, payeeInfo: [{ ...payee, chargeAmount: -all }] },
    { payeeInfo: [all + 100, -100].map((chargeAmount) => ({ ...payee, chargeAmount })) },
  ]) {
    // Laying each case over the sound fields undoes what the case before it changed.
    write({ ...sound, ...wrong });
    expect(() => submit(as('zhangwei'), request, {}, SEND), JSON.stringify(wrong)).toThrow('金额应大于0');
  }
  write(sound);

  // He helps with this customer, and has such a step of his own.
  const own = apply('huangbo', 'loanApprovalProcess', 'contract1');
  const enter = async (id: string) => {
    const formData = { lendId: id, lendAccount: [{ bankAccountNo: '1', amountPayment: all }] };
    const request = 'POST /api/contract/document?collectionName=contract_account_info';
    return (await backend.ask('huangbo', request, { formData })).status;
  };
  // The two requests differ in nothing but the loan they name, so the refusal comes from whose
  // application it is and not from the user's rights on the customer.
  expect([await enter(lendId), await enter(own.lendId)]).toEqual([403, 200]);
});
