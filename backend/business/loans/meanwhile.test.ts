/** Customers pay, and others begin something, while a process decides on a loan. */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { reverse } from '@backend/business/receipts/flows';
import { book, receivableOf, waitForPayout } from '@backend/business/receipts/receivables';
import { need, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import type { ProcessEnd } from '@backend/workflow/definition';
import { openAnew, start } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Collected } from '@/business/receipts/receivables';
import { AMENDMENTS, type LoanAmendment, type LoanChange } from '@/business/schedules/loanChanges';
import { RENT_TYPE } from '@/business/schedules/records';
import { addDate, dayOf } from '@/core/dateUtil';
import { formatAmount, sumOf } from '@/core/money';
import { listChanged } from './amendedContracts';
import { remarksOnLate, settleAmendment } from './amendments';
import { SETTLEMENTS } from './earlySettlement';
import { loansToStart } from './rentStarts';
import { rules } from './rules/loans';

/**
 * The backend asks for the time through a function that reads `now`, so a test moves the clock by
 * setting the variable. Each test gets a backend of its own, and bookings don't carry over.
 */
let backend: TestBackend;
let now: Date;
beforeEach(async () => {
  now = new Date();
  backend = await startBackend({ isPlain: true, now: () => now });
});
afterEach(() => backend.stop());

const acting = (username: string) => actingAs(backend.store, username);
/**
 * The step that is open at the moment; the cast hides that there is none once a process has ended.
 */
const stepOf = (processId: string) => itemsOf(backend.store, processId).find(isOpen) as WorkItem;
/**
 * The names agree one after another, in the order in which the steps expect them. The first
 * refusal throws and leaves the others unasked, while what was agreed before it stays.
 */
const approve = (processId: string, ...names: string[]) => {
  for (const name of names) agree(acting(name), processId);
};

/**
 * Gives back the id of the process rather than its first step, as steps change while the tests go
 * on.
 */
function begin(definition: string, context: object, by = 'zhangwei'): string {
  const [step] = start(acting(by), definition, { ...context });
  return String(step?.processId);
}
const endEarly = (term = 5) => begin('earlyRepaymentProcess', { loanUniqueId: 'loan1', term: String(term) });

/** Back to whoever applied, who opens it and hands it in again. */
function giveBack(processId: string): void {
  // This works only while the step lies with gaofei. Opening it anew is part of the helper because
  // that is when a request is brought up to date with its loan.
  const step = stepOf(processId);
  const [target] = returnTargets(acting('gaofei'), step);
  sendBack(acting('gaofei'), step, { to: String(target?.id), advice: '' });
  openAnew(acting('zhangwei'), stepOf(processId).id);
}

/**
 * All debts of a loan, paid ones too, whereas `openOn` gives only those on which something is
 * open.
 */
const debtsOf = (loanId: string) => receivableOf(backend.store, loanId)?.content.debt ?? [];
const openOn = (loanId: string) => openRentsOf(receivableOf(backend.store, loanId));
/**
 * Without an amount the whole planned rent is paid. The item's id is made from that of the debt,
 * so a second call for the same debt names the same item; with '1' as the last argument it is
 * booked back.
 */
function pay(loanId: string, id: string, amount?: number, reverseState = '0'): void {
  const thisCollectAmount = amount ?? debtsOf(loanId).find((debt) => debt.id === id)?.planCollectAmount ?? 0;
  book(backend.store, loanId, { [id]: { itemId: `${id}paid`, amountType: '1', thisCollectAmount, reverseState } });
}

/**
 * The context is stored with the process and is read afresh at each call, so it shows what the
 * steps have added.
 */
const contextOf = (id: string) => need(backend.store.find('flow_business_record', id)).content.formData;
const requestOf = (id: string) => need(backend.store.find(AMENDMENTS, String(contextOf(id).applyId)));

// What is due is the principal left plus the compensation: 5,200,000 + 56,000 = 5,256,000, and
// 5,500,000 + 56,000 = 5,556,000. In the second case 126,000 is paid but the principal falls by
// 100,000 only, so 26,000 of it went elsewhere.
test.each([
  ['whole', undefined, '5,200,000.00', 5_256_000],
  ['in part', 126_000, '5,500,000.00', 5_556_000],
])('a later rent that is paid %s while an early payment is decided on isn’t paid twice', (_, amount, left, due) => {
  // It is to pay 5,600,000 of principal, and 56,000 for the early end.
  pay('loan2', 'receivable2term12', amount);
  // The last approver is refused, and so is the applicant further down who hands the request in
  // unchanged: sending it back isn't enough, the amount has to be corrected.
  expect(() => approve('process2b', 'gaofei')).toThrow(left);
  giveBack('process2b');
  expect(() => approve('process2b', 'zhangwei')).toThrow(left);
  const request = requestOf('process2b');
  const [row] = request.content.formData.prepaySchedule as [LoanChange];
  // The row's old `restPrincipal` is taken out along with the change of amount, since it tells of
  // the loan before the payment.
  const { restPrincipal, ...changed } = { ...row, prepayAmt: due };
  save(backend.store, AMENDMENTS, withFields(request, { prepaySchedule: [changed] }));
  approve('process2b', 'zhangwei', 'zhoumin', 'gaofei');
  expect(openOn('loan2').at(-1)).toMatchObject({ openAmount: due, interest: 56_000 });
  // The same total in both cases shows that no principal was lost or counted twice when the plan
  // was rewritten.
  expect(sumOf(debtsOf('loan2'), 'principal')).toBe(9_600_000);
});

// There is no `expect` here: the test passes if none of these calls throws. The relief case
// carries both a loan and an `applyId` in its context, yet loan1 can still be ended and an
// amendment begun.
test('a case about something else holds no loan up, whatever somebody has written into it', () => {
  const { id: applyId } = save(backend.store, AMENDMENTS, { content: { formData: { custId: 'cust1001' } } });
  begin('liquDamaRelief', { contractId: 'contract5', loanUniqueId: 'loan1', applyId }, 'xulin');
  approve(endEarly(), 'zhangwei');
  begin('postLoanAmendment', { custId: 'cust1001' });
});

test('an early end goes by the loan as it stands when its request comes back', () => {
  const ending = endEarly();
  approve(ending, 'zhangwei', 'zhoumin');
  // Paid after two approvals, while the request for the fifth term waits for the last one.
  pay('loan1', 'receivable1term5');
  // The next open term is the sixth now, so the request no longer fits its loan.
  expect(() => approve(ending, 'gaofei')).toThrow('第6期');
  giveBack(ending);
  approve(ending, 'zhangwei', 'zhoumin');
  // Booked back: the fifth is next again.
  pay('loan1', 'receivable1term5', undefined, '1');
  expect(() => approve(ending, 'gaofei')).toThrow('第5期');
  // The fifth is partly paid now. It is next in turn, but a term on which money has come in can't
  // be the one that ends the loan.
  pay('loan1', 'receivable1term5', 100);
  expect(() => approve(ending, 'gaofei')).toThrow('第5期已有还款');
  // With the fifth paid in full the sixth is next again, which is what the request says since it
  // was given back. It therefore passes without another change.
  pay('loan1', 'receivable1term5');
  approve(ending, 'gaofei');
  const [rent, ...others] = openOn('loan1');
  // One open rent is left, that of the sixth term; the later ones are gone, and the next line
  // shows that their principal went into it.
  expect([rent?.term, others]).toEqual([6, []]);
  expect(sumOf(debtsOf('loan1'), 'principal')).toBe(8_000_000);
});

test('whoever pays the next rent ahead ends the loan with that, not with the one after it', () => {
  const { store } = backend;
  const ending = endEarly();
  const request = () => need(store.find(SETTLEMENTS, String(contextOf(ending).settlementId)));
  // The request is made to end today, which the payment of the fifth rent then overtakes.
  save(store, SETTLEMENTS, withFields(request(), { endDate: dayOf(now) }));
  pay('loan1', 'receivable1term5');
  openAnew(acting('zhangwei'), stepOf(ending).id);
  const { planCollectDate } = need(debtsOf('loan1').find(({ id }) => id === 'receivable1term5'));
  // Opening the step moved the request on by itself: from the fifth term to the sixth, and from
  // today to the day on which the fifth was due. Interest for the sixth runs only from that day,
  // so none has built up yet.
  expect(request().content.formData).toMatchObject({ term: 6, endDate: planCollectDate, earlyInterest: 0 });
});

test('nobody begins on a loan on which others decide, and of two that are on one the first goes on', () => {
  const { store } = backend;
  const ending = endEarly();
  // The amendment names only a customer at first, so it can begin beside the early end; they meet
  // once loan1 is entered in it.
  const amending = begin('postLoanAmendment', { custId: 'cust1001' });
  const row = { activationUniqueId: 'loan1', select: '1', extensionDate: '2099-01-01' };
  const request = withFields(requestOf(amending), { applyType: ['0'], extensionSchedule: [row] });
  // The rule is asked directly, without saving, and names the process that holds the loan.
  expect(rules[AMENDMENTS]?.objection?.(request, store)).toContain('借据FK0001正在“提前结清流程”中');
  // Earlier versions took it.
  save(store, AMENDMENTS, request);
  // Called by hand, as the request was saved without going through its step. From here on the
  // amendment counts as being on loan1.
  listChanged({ ...acting('zhangwei'), context: contextOf(amending) });
  // The early end came first, so the amendment has to wait, while the next line takes the early
  // end through to its close.
  expect(() => approve(amending, 'zhangwei')).toThrow('提前结清流程');
  approve(ending, 'zhangwei', 'zhoumin', 'gaofei');
  // The early end is over, and now the amendment is what stands in the way of a new one.
  expect(() => endEarly()).toThrow('贷后变更流程');
  // A loan whose payout isn't confirmed can't be ended early either, even with no other process on
  // it.
  waitForPayout(store, 'loan4', true);
  expect(() => begin('earlyRepaymentProcess', { loanUniqueId: 'loan4', term: '1' }, 'huangbo')).toThrow('尚未放款成功');
});

test('whoever gives a late rent more time reads what its customer no longer owes for that', () => {
  const amending = begin('postLoanAmendment', { custId: 'cust1001' });
  const row = { activationUniqueId: 'loan1', loanNum: 'FK0001', select: '1', extensionDate: '2099-01-01' };
  save(backend.store, AMENDMENTS, withFields(requestOf(amending), { applyType: ['0'], extensionSchedule: [row] }));
  const remarks = (date: string) => remarksOnLate(backend.store, contextOf(amending), new Date(date));
  // The day on which the last open rent falls due; the defaults are there for the types only.
  const { planCollectDate: day = '', openAmount = 0 } = openOn('loan1').at(-1) ?? {};
  // On the due day itself nothing is late, so there is nothing to tell.
  expect(remarks(day)).toEqual([]);
  // Late interest is 0.05 % of the open amount for each day: ten days on 400,000 make 400,000 ×
  // 0.0005 × 10 = 2,000.
  const charged = formatAmount(openAmount * 0.0005 * 10);
  expect(remarks(addDate(day, 10, 'days'))[0]?.[0]).toContain(`FK0001展期后，其最后一期的逾期利息${charged}`);
});

test('a loan that is paid back before its rent starts waits for no start, unless it gets more time', () => {
  const { store } = backend;
  const last = () => need(openOn('loan10').at(-1)).planCollectDate;
  // The start is the day of the first rent of the type `preRent`. Returning an empty list drops
  // the other rents, so `flatMap` filters and picks the date in one pass.
  const [start = ''] = openOn('loan10').flatMap(({ rentType, planCollectDate }) =>
    rentType === RENT_TYPE.preRent ? planCollectDate : [],
  );
  // Settles an amendment as if its process had just been approved, without running one. Only some
  // fields of a process end are filled in, hence the cast by way of `unknown`.
  const amend = (fields: LoanAmendment) => {
    const { id } = save(store, AMENDMENTS, { content: { formData: { custId: 'cust1006', ...fields } } });
    const ended = { store, outcome: 'approved', context: { applyId: id }, record: {}, now };
    settleAmendment(ended as unknown as ProcessEnd);
  };
  const row = { activationUniqueId: 'loan10', select: '1' };
  amend({ applyType: ['1'], prepaySchedule: [{ ...row, prepayDate: start, prepayAmt: 3_000_000 }] });
  const listed = () => loansToStart({ ...acting('zhangwei'), now }).map(({ id }) => id);
  // The last rent now falls on the very day of the start, so no rents would follow it and the loan
  // is not listed as waiting.
  expect([last(), listed()]).toEqual([start, []]);
  expect(() => begin('onHireApprovalProcess', { loanUniqueId: 'loan10' })).toThrow('无需起租');
  // Ninety more days put the end behind the start again. The loan is listed once more, and its
  // start can be approved.
  amend({
    applyType: ['0'],
    extensionSchedule: [{ ...row, endDate: start, extensionDate: addDate(start, 90, 'days') }],
  });
  expect(listed()).toEqual(['loan10']);
  approve(begin('onHireApprovalProcess', { loanUniqueId: 'loan10' }), 'zhangwei', 'zhoumin');
});

test('a contract ends once nothing is owed on it, and is open again when money is booked back', () => {
  const { store } = backend;
  // Reads the released contract, which `reopenContract` and `settleFinish` change, and does so at
  // each call.
  const contract = () => need(store.find('contract_main_info_res', 'contract6')).content.formData;
  const close = () => String(start(acting('chenjing'), 'contractFinish', { contractId: 'contract6' })[0]?.processId);
  // The payment is taken as it was stored, so that `isPaid` can book the same item back and forth
  // by turning `reverseState` alone.
  const [paid] = debtsOf('loan6').find(({ id }) => id === 'receivable6term12')?.collectItemInfo ?? [];
  const isPaid = (isSo: boolean) =>
    book(store, 'loan6', { receivable6term12: { ...(paid as Collected), reverseState: isSo ? '0' : '1' } });
  expect(contract().isClosed).toBe('1');
  // A real reversal, which opens the closed contract again as a side effect.
  reverse(store, 'item6term12', dayOf(new Date()), { now: new Date(), by: 'user-wangqiang' });
  expect(contract().isClosed).toBe('0');
  expect(close).toThrow('未收');
  isPaid(true);
  // Nothing is owed at this point, so the refusal that follows comes from the payout and not from
  // a debt.
  waitForPayout(store, 'loan6', true);
  expect(close).toThrow('尚未放款成功');
  waitForPayout(store, 'loan6', false);
  const closing = close();
  approve(closing, 'chenjing');
  // Booked back between the two approvals: what was right when the request was handed in is
  // checked again at the last step.
  isPaid(false);
  expect(() => approve(closing, 'gaofei')).toThrow('未收');
  isPaid(true);
  approve(closing, 'gaofei');
  expect(contract().isClosed).toBe('1');
});

test('customers sign for what they owe on the day, not for what they have paid since', () => {
  const [step] = start(acting('chenjing'), 'gradationDeliverApprovall', { factorUniqueId: 'contract5' });
  const drawnUp = String(step?.processId);
  // Reads the plan through the context at each call, because a renewed plan is saved as a further
  // version.
  const owed = () => {
    const { invoiceUniqueId } = contextOf(drawnUp);
    return need(backend.store.find('contract_instalment_info', String(invoiceUniqueId))).content.formData.principal;
  };
  // This payment comes before the plan is handed in, so the plan takes it in and is passed on with
  // 1,620,200 of principal.
  pay('loan5', 'receivable5term8', 50_000);
  approve(drawnUp, 'chenjing');
  expect(owed()).toBe(1_620_200);
  // The second payment comes after the plan was handed in. Those figures are what would be signed,
  // so the next step refuses and names the eighth term.
  pay('loan5', 'receivable5term8', 70_200);
  expect(() => approve(drawnUp, 'gaofei')).toThrow('第8期');
});

test('a request of an earlier version, which doesn’t say what was left of its loan, goes by the day on which it was saved', () => {
  const { store } = backend;
  const request = requestOf('process2b');
  // The row without `restPrincipal` is what an older request looks like; the check below makes
  // sure that the figure was there to be removed.
  const [{ restPrincipal, ...row }] = request.content.formData.prepaySchedule as [LoanChange];
  expect(restPrincipal).toBe(5_600_000);
  const { prepaySchedule, ...before } = request.content.formData;
  // `put` writes the request back with its other data unchanged, where `save` would make a new
  // version of it.
  store.put(AMENDMENTS, { ...request, content: { formData: { ...before, prepaySchedule: [row] } } });
  // One minute is enough to make the payment later than the request.
  now = new Date(now.getTime() + 60_000);
  pay('loan2', 'receivable2term12');
  openAnew(acting('gaofei'), stepOf('process2b').id);
  // The payment lowered the principal from 5,600,000 to 5,200,000; with 56,000 of compensation,
  // 5,256,000 is due.
  expect(() => approve('process2b', 'gaofei')).toThrow('5,256,000.00');
});
