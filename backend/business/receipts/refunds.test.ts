/*
 * Takes refunds and other outgoing payments through a started backend, from the first step to the
 * result the bank reports, and checks what is taken, booked and given back on the way. A test
 * begins a process, passes it on user by user, and then records results on the payment the process
 * points to. The tests share one store and one moment, `now`, and so also what earlier ones leave
 * behind. The deposit of loan2, for instance, is asked for in two of them, which works because the
 * first aborts its requests.
 */
import { vendorOf } from '@backend/business/customers/examples/registers/customer_finance_Info';
import { activate } from '@backend/business/loans/activations';
import { changeInPlace, need, save, withFields } from '@backend/store/versions';
import { companyOf } from '@backend/story/customers';
import { startBackend, type TestBackend } from '@backend/testing';
import { handOver } from '@backend/workflow/agents';
import type { Sent } from '@backend/workflow/definition';
import { describeItem } from '@backend/workflow/describe';
import { start, stop } from '@backend/workflow/engine';
import { isOpen, itemsOf, processes, type WorkItem } from '@backend/workflow/records';
import { recallable, returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import dayjs from 'dayjs';
import { mapKeys } from 'lodash-es';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { POSTING } from '@/business/factoring/paymentRequests';
import type { Result } from '@/business/receipts/payments';
import type { FormValues } from '@/core/documents/types';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { addFlow, refundRest } from './flows';
import { itemOf } from './items';
import { jobs } from './jobs';
import { instructionsOf, PAYMENTS, recordPayment, recordResult } from './payments';
import { depositLeft, receivableOf } from './receivables';
import { handInPayment, isCustomerLate } from './refunds';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const now = new Date();
const as = (username: string) => actingAs(backend.store, username, now);
const begin = (username: string, key: string, context: ContextFacts) => need(start(as(username), key, context)[0]);
/**
 * Goes from the process to its business record, whose `payoutId` names the payment, and looks that
 * up at each call. Call it again after a step was passed, since passing can change the stored
 * payment.
 */
const paymentOf = ({ processId }: WorkItem) => {
  const { payoutId } = need(backend.store.find('flow_business_record', processId)).content.formData;
  return need(backend.store.find(PAYMENTS, String(payoutId)));
};
const postingsOf = (step: WorkItem) =>
  listIn(paymentOf(step).content.formData.postInstructionList).map(({ PK, accountNO, rmbValue }) => {
    return [PK, accountNO, rmbValue];
  });
const pass = (username: string, processId: string) => agree(as(username), processId);
/**
 * Reports the bank's result for one instruction, chosen by its position in the payment. The id
 * comes from the payment that is given, so that has to be read after the last change of its ids.
 */
const answer = (payment: ReturnType<typeof paymentOf>, result: Result, which = 0) => {
  const instructionId = String(instructionsOf(payment)[which]?.uniqueId);
  recordResult(backend.store, { paymentId: payment.id, instructionId, result }, { now });
};
const cancel = (payment: ReturnType<typeof paymentOf>) => answer(payment, '2');

test('the rest of a receipt is refunded once, to whoever has paid it, and free again when that comes to nothing', async () => {
  const { store } = backend;
  const { itemId } = refundRest(store, 'inflow2term10', { now });
  const ask = () => begin('wangqiang', 'paymentOtherRefund', { itemId });
  const isTaken = () => itemOf(store, itemId).isOverFlow === '1';
  const first = ask();
  // The rest is taken as soon as the request begins, not when it is approved, so a second request
  // fails at once.
  expect(isTaken()).toBe(true);
  expect(ask).toThrow();
  // While the request is running, its payment can't be deleted either, not even by the user who
  // began it.
  const request = `DELETE /api/contract/document?collectionName=${PAYMENTS}&id=${paymentOf(first).id}`;
  expect((await backend.ask('wangqiang', request)).status).toBe(422);
  // An end other than `approved` makes `settlePayment` free the item again.
  stop(as('wangqiang'), first, 'aborted', { id: 'abort', name: '取消' });
  expect(isTaken()).toBe(false);

  const second = ask();
  const payment = paymentOf(second);
  const own = instructionsOf(payment);
  // Just the holder's name differs from the one who paid the receipt. Saving accepts that; the
  // refusal comes when the step is passed, from `demandRefundable`.
  const stranger = own.map((one) => ({ ...one, bankAccountName: '张三' }));
  save(store, PAYMENTS, withFields(payment, { bankInstructionsList: stranger }));
  expect(() => pass('wangqiang', second.processId)).toThrow('原付款人');
  // A copied row has the id of the first one.
  const halves = own.flatMap((one) => [400_000, 29_500].map((payeeAmount) => ({ ...one, payeeAmount })));
  // The two rows make 400,000 + 29,500 = 429,500 together, while `deductActualAmountPaid` stays as
  // the request has set it: a refund may be split among rows, but not be made in part.
  save(store, PAYMENTS, withFields(payment, { bankInstructionsList: halves }));
  // The order is that of the steps: the applicant hands in, two others agree, and the applicant's
  // second turn ends the process, upon which `settlePayment` pays out.
  for (const user of ['wangqiang', 'gaofei', 'tangli', 'wangqiang']) pass(user, second.processId);
  const paid = paymentOf(second);
  const said = { workFlowResult: '0', isFail: '0' };
  expect(instructionsOf(paid)).toMatchObject([400_000, 29_500].map((payeeAmount) => ({ payeeAmount, ...said })));
  // Both rows came in with the same id. They need different ones by now, as a result is recorded
  // by `instructionId` and would otherwise not tell the halves apart.
  expect(new Set(instructionsOf(paid).map(({ uniqueId }) => uniqueId)).size).toBe(2);
  expect(ask).toThrow();
  // As long as one half counts as paid, nobody gets all of it anew.
  expect(() => cancel(paid)).toThrow('422');
  // The order matters: once the second half no longer counts as paid, the first can be cancelled,
  // and with that the item is free.
  answer(paid, '1', 1);
  cancel(paid);
  expect(isTaken()).toBe(false);
});

test('risk management hears of late rents of whoever has paid, also when the receipt was claimed for others', () => {
  const { store } = backend;
  const today = dayjs(now).format('YYYY-MM-DD');
  const customers = store.all('customer_basic_info');
  // Both customers are picked by the function that the refund itself uses, so the test depends on
  // the sample data having one of each kind.
  const late = need(customers.find(({ id }) => isCustomerLate(store, id, today)));
  const other = need(customers.find(({ id }) => !isCustomerLate(store, id, today)));
  // Adds a receipt of 10 that is claimed for `custId` but was paid from an account in another
  // name, and begins its refund. In `isOverRent`, '0' means that rents are late and '1' that they
  // are not.
  const isAsked = (custId: string, custAccountName: unknown) => {
    const line = { transCode: custId, transDate: today, transType: '网银转账', transAmount: 10, custId };
    const { flowid } = addFlow(store, { ...line, custAccountName: String(custAccountName) }, { now });
    const { itemId } = refundRest(store, flowid, { now });
    return paymentOf(begin('wangqiang', 'paymentOtherRefund', { itemId })).content.formData.isOverRent === '0';
  };
  const [lateName, otherName] = [late, other].map(({ content }) => content.formData.custName);
  // In the first case the late customer is known only by the name on the paying account, in the
  // second only as one of two ids joined by a comma.
  expect([isAsked(other.id, lateName), isAsked(`${other.id},${late.id}`, otherName)]).toEqual([true, true]);
  expect(isAsked(other.id, otherName)).toBe(false);
});

test('a deposit goes back once, and is there again when the bank has cancelled that', async () => {
  const { store } = backend;
  const left = () => depositLeft(need(receivableOf(store, 'loan1')), undefined);
  const ask = () => begin('zhangwei', 'marginReturn', { loanId: 'loan1' });
  const step = ask();
  // The postings exist from the beginning here, because the payer and the amount are already known
  // when a deposit refund starts.
  expect(postingsOf(step)).toEqual([
    [POSTING.PK1, '2205010000', 400_000],
    [POSTING.PK2, vendorOf(companyOf('cust1001')), 400_000],
  ]);
  // The deposit is drawn on only at the good end, so what stops this second request is the one
  // under way. After the last step nothing is left, and the message is another one.
  expect(ask).toThrow('已处于抵扣或退还流程中');
  for (const user of ['zhangwei', 'chenjing', 'lina', 'wangqiang']) pass(user, step.processId);
  expect(left()).toBe(0);
  expect(ask).toThrow('没有可退还的保证金');
  cancel(paymentOf(step));
  expect(left()).toBe(400_000);

  // One that is to leave later is there until then, or until the bank has paid it.
  const today = dayjs(now).format('YYYY-MM-DD');
  // Asks for the deposits as the report does, over HTTP, and gives the amount for this receivable,
  // or undefined when it has no row.
  const deposits = async () => {
    const request =
      'POST /api/contract/data/config?configCode=businessSideQuery&collectionName=business_finance_compare';
    const about = { item: 'deposits', accountantDate: today };
    const kvMap = mapKeys(about, (_, name) => `props.widgetData.rootFormData.${name}`);
    const { content } = (await (await backend.ask('wangqiang', request, { kvMap })).json()) as {
      content: FormValues[];
    };
    return content.find(({ id }) => id === 'receivable1')?.amount;
  };
  const later = ask();
  const paymentDate = dayjs(now).add(10, 'day').format('YYYY-MM-DD');
  // Approval alone doesn't lower the deposit as of today: the draw is dated with the payment, ten
  // days ahead.
  save(store, PAYMENTS, withFields(paymentOf(later), { paymentDate }));
  for (const user of ['zhangwei', 'chenjing', 'lina', 'wangqiang']) pass(user, later.processId);
  expect(await deposits()).toBe(400_000);
  const payment = paymentOf(later);
  const instructionId = String(instructionsOf(payment)[0]?.uniqueId);
  // The bank reports the payment as made today, before its planned date, so the deposit is gone
  // from today's report at once.
  recordResult(store, { paymentId: payment.id, instructionId, result: '0' }, { now });
  expect(await deposits()).toBeUndefined();
  cancel(payment);
  expect([left(), await deposits()]).toEqual([400_000, 400_000]);
});

test('a deposit that was held back from a payout is there once the bank has paid that for good', () => {
  const { store } = backend;
  const contractId = 'contract4';
  changeInPlace(store, 'contract_main_info', contractId, { principal: 1_600_000, grantPlan: [] });
  const date = dayjs(now).format('YYYY-MM-DD');
  // The loan of 100,000 is paid out as 90,000, with the deposit of 10,000 held back from it.
  const payees = [{ accountName: '拓研', amount: 90_000 }];
  const payout = recordPayment(store, { kind: 0, flowId: 'x', date, payees, more: { contractUniqueId: contractId } });
  const deposits = [{ id: 'deposit', marginType: '1', marginCollectAmount: 10_000, ifDeduct: '1' }];
  const loan = activate(store, { contractId, amount: 100_000, date, deposits, requestId: payout.id });
  changeInPlace(store, PAYMENTS, payout.id, { loanId: loan.id });
  const left = () => depositLeft(need(receivableOf(store, loan.id)), undefined);
  // Gives a function, so that `expect` can catch what starting throws. The user acts `days` after
  // `now`, which moves the clock for this start alone.
  const ask = (username: string, key: string, days: number) => () =>
    start(actingAs(store, username, dayjs(now).add(days, 'day').toDate()), key, { loanId: loan.id });
  const [refund, deduction] = [
    ['huangbo', 'marginReturn'],
    ['wangqiang', 'marginDeduction'],
  ] as const;
  // Until the next afternoon the bank can take it back.
  expect(left()).toBe(10_000);
  for (const [username, key] of [refund, deduction]) expect(ask(username, key, 0)).toThrow('15:30之前仍可失败或撤销');
  // With this result the payout has failed, and the deposit held back from it is gone too. Waiting
  // doesn't help: nine days later a refund is still refused until finance records the final
  // result.
  answer(payout, '1');
  expect(left()).toBe(0);
  expect(ask(...refund, 9)).toThrow('请先由财务登记其最终结果');
  answer(payout, '0');
  expect(left()).toBe(10_000);
  expect(ask(...refund, 2)).not.toThrow();
});

test('whoever decides reads that the account was entered just before, and by whom', () => {
  const { store } = backend;
  const accounts = 'customer_account_info';
  const account = need(store.all(accounts).find(({ content }) => content.formData.customerId === 'cust1002'));
  // One user enters the number and another then changes the currency, so the last to save isn't
  // the one who entered the account. The request is aborted at the end, which leaves the deposit
  // free for the next call.
  const remarks = (bankAccountNo: string) => {
    const { id } = save(store, accounts, withFields(account, { bankAccountNo }), 'user-zhangwei');
    // Whoever saves it again hasn't entered it.
    save(store, accounts, withFields(need(store.find(accounts, id)), { currency: 'CNY' }), 'user-lina');
    const step = begin('zhangwei', 'marginReturn', { loanId: 'loan2' });
    const [remark] = describeItem(as('lina'), step, true).remarks ?? [];
    stop(as('zhangwei'), step, 'aborted', { id: 'abort', name: '取消' });
    return remark?.[0];
  };
  // Saving the number that was there before enters nothing new, so there is no remark.
  expect(remarks(String(account.content.formData.bankAccountNo))).toBeUndefined();
  expect(remarks('6222 01')).toContain(`6222 01由申请人张伟于${dayjs(now).format('YYYY-MM-DD')}登记`);
});

/**
 * It has no `payeeId`; a row gets a customer's account in its postings only where a test adds one.
 */
const account = { payee: '华信评估', bankAccountName: '华信评估', openingBank: '工商银行', bankAccountNo: '622000' };

test('what is to be paid on a later day counts as paid from then on, unless the bank says that it was faster', async () => {
  const { store } = backend;
  const [today, later] = [0, 10].map((days) => dayjs(now).add(days, 'day').format('YYYY-MM-DD'));
  const { processId, ...step } = begin('zhangwei', 'paymentOtherProcess', { projectUniqueId: 'project1' });
  const payment = paymentOf({ processId, ...step });
  const bankInstructionsList = [{ id: 'later', uniqueId: 'later', ...account, payeeAmount: 500 }];
  // Such a request begins without amount or payee, so both are filled in before the first step is
  // passed.
  const filledIn = { paymentDate: later, deductActualAmountPaid: 500, bankInstructionsList };
  save(store, PAYMENTS, withFields(payment, filledIn));
  for (const user of ['zhangwei', 'gaofei', 'tangli', 'wangqiang']) pass(user, processId);
  const registered = async () => {
    const request = 'POST /api/contract/data/query?schemaCode=PYPRegisterReport&collectionName=paymentApply_Info';
    const { content } = (await (await backend.ask('wangqiang', request, {})).json()) as { content: FormValues[] };
    const row = content.find(({ bankUniqueId }) => bankUniqueId === 'later');
    return [row?.workFlowResult, row?.paymentDate];
  };
  expect(await registered()).toEqual(['3', later]);
  // The result replaces the planned day by the day on which it is recorded.
  recordResult(store, { paymentId: payment.id, instructionId: 'later', result: '0' }, { now });
  expect(await registered()).toEqual(['0', today]);
});

test('another payment is booked payee by payee, as it is handed in', () => {
  const { store } = backend;
  const request = begin('zhangwei', 'paymentOtherProcess', { projectUniqueId: 'project1' });
  // The two rows make 300 + 200 = 500. The posting row is a dummy that handing in has to replace.
  const filledIn = {
    deductActualAmountPaid: 500,
    bankInstructionsList: [
      { id: 'a', uniqueId: 'a', ...account, payeeId: 'cust1001', payeeAmount: 300 },
      { id: 'b', uniqueId: 'b', ...account, payeeAmount: 200 },
    ],
    postInstructionList: [{ id: 1 }],
  };
  const { id: payoutId } = save(store, PAYMENTS, withFields(paymentOf(request), filledIn));
  handInPayment({ store, context: { payoutId } } as Sent);
  // Each payee gets a pair of lines with its own amount. The second has no `payeeId`, so its
  // account stays empty.
  expect(postingsOf(request)).toEqual([
    [POSTING.PK1, '6602010000', 300],
    [POSTING.PK2, vendorOf(companyOf('cust1001')), 300],
    [POSTING.PK1, '6602010000', 200],
    [POSTING.PK2, '', 200],
  ]);
});

test('once a customer was handed over, reminders and refunds, returned ones too, go to the new manager', async () => {
  const { store } = backend;
  const stepOf = (processId: string) => need(itemsOf(store, processId).find(isOpen));
  const takersOf = (processId: string) => stepOf(processId).takers.map(({ id }) => id);
  const own = begin('zhangwei', 'marginReturn', { loanId: 'loan2' }).processId;
  pass('zhangwei', own);
  const customers = [{ id: 'cust1002', before: ['user-zhangwei'] }];
  const given = { customers, to: ['user-huangbo'], remarks: 'x' };
  expect((await backend.ask('admin', 'POST /api/customer/owners/Sales', given)).status).toBe(200);
  // The process under way is handed over separately from the customer; its `heirs` then lead a
  // returned step to the new manager.
  handOver(as('huangbo'), 'user-huangbo', 'user-huangbo', ['cust1002']);
  expect(processes.find(store, own)?.heirs).toEqual({ 'user-zhangwei': 'user-huangbo' });
  expect(recallable(as('zhangwei'), need(processes.find(store, own)))).toBeUndefined();
  const [target] = returnTargets(as('chenjing'), stepOf(own));
  sendBack(as('chenjing'), stepOf(own), { to: String(target?.id), advice: '请修改' });
  expect(takersOf(own)).toEqual(['user-huangbo']);
  // Frees the deposit, without which the next request for loan2 would be refused.
  stop(as('huangbo'), stepOf(own), 'aborted', { id: 'abort', name: '取消' });
  // Begun by somebody who verifies receipts, the refund still goes to the customer's manager, whom
  // `beginDepositRefund` puts in as creator.
  expect(takersOf(begin('wangqiang', 'marginReturn', { loanId: 'loan2' }).processId)).toEqual(['user-huangbo']);

  jobs.rentReminder?.run({ ...as('admin'), now: () => now, internals: { store } } as never);
  const reminders = store.all('_message').filter(({ content }) => {
    return String(content.formData.content).startsWith(companyOf('cust1002').name);
  });
  // A set, because the number of reminders doesn't matter; without any reminder it would be empty
  // and the test would fail.
  expect(new Set(reminders.map(({ content }) => String(content.formData.receivers)))).toEqual(
    new Set(['user-huangbo']),
  );
});
