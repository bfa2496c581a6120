/*
 * Checks what the end of an amendment or rent start leaves behind in the schedules, receivables,
 * limits and month-end positions of loans. Tests fill a memory store of their own with the
 * examples, save an application under a set id, and settle it with a hand-made process end whose
 * context carries only that id. What the application says is therefore read from the store, and
 * saving it again under the same id changes what the next settling does. Schedules tried out,
 * bookings and settlements act on the same store, so the order of steps within a test is part of
 * what it checks.
 */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { book, receivableOf } from '@backend/business/receipts/receivables';
import { demandIdle } from '@backend/business/schedules/asking';
import { generate, LOANS, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Call } from '@backend/server/contract';
import { MemoryStore } from '@backend/store/store';
import { need, publish, save, withFields } from '@backend/store/versions';
import { readExamples } from '@backend/story/loading';
import type { ProcessEnd, Sent } from '@backend/workflow/definition';
import { expect, test } from 'vitest';
import { AMENDMENTS } from '@/business/schedules/loanChanges';
import { isRent, type ScheduleDocument } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { demandAmendment, settleAmendment } from './amendments';
import { positionsOn } from './positions';
import { query as portfolio } from './queries/contract_loan_info_res.portfolioQuery';
import { handInRentStart, settleRentStart } from './rentStarts';
import { securityOf } from './security';
import { generateStarted, STARTS } from './startedSchedules';

/**
 * Just the two fields that the portfolio test reads; the query's own row type is cast to this.
 */
interface Row {
  id: string;
  unfunded: number;
}

/**
 * Months count from 0, so this is 20 May 2026. The examples are read for this day and the tests
 * compare with literal dates, so moving it means working those out again.
 */
const TODAY = new Date(2026, 4, 20);
const NAMES = ['limit_credit_info', 'contract_main_info', LOANS, 'rent_collection', 'account_receivable', 'vat_rate'];

function storeWithLoans() {
  const store = new MemoryStore();
  const examples = readExamples(TODAY);
  // A name without examples adds nothing and raises no error; a misspelt one shows only when a
  // test misses its documents.
  for (const name of NAMES) for (const one of examples.get(name) ?? []) publish(store, name, save(store, name, one));
  return store;
}

/**
 * Holds only what settling needs here, hence the cast. The empty record means that no user id is
 * passed on with the changes.
 */
const end = (store: MemoryStore, outcome: ProcessEnd['outcome'], context: object) =>
  ({ store, outcome, context, record: {}, now: TODAY }) as unknown as ProcessEnd;

/**
 * Reduces a schedule to [term, pay day, rent] and drops cells that aren't rents. Without a
 * schedule it gives undefined, not an empty list, so callers that slice or index have to allow for
 * that.
 */
const rentsIn = (schedule: ScheduleDocument | undefined) =>
  schedule?.content.rentSchedule.rentCells
    .filter(isRent)
    .map(({ term, payDate, currentRent }) => [term, payDate, currentRent]);

test('a loan that is paid back early ends with one more rent, which its receivable shows too', () => {
  const store = storeWithLoans();
  // Loan2 repays 400,000 of principal a month, so after ten terms 9,600,000 - 4,000,000 =
  // 5,600,000 is left. The 5,656,000 paid back below is that plus 56,000.
  const [ninth, tenth] = (rentsIn(scheduleDocumentOf(store, 'loan2')) ?? []).slice(8, 10);
  const row = { activationUniqueId: 'loan2', select: '1', prepayDate: tenth?.[1], prepayAmt: 5_656_000 };
  save(store, AMENDMENTS, { id: 'amend', content: { formData: { applyType: ['1'], prepaySchedule: [row] } } });
  // A veto comes first to show that the 24 terms stay; the same application can then still be
  // approved.
  settleAmendment(end(store, 'vetoed', { applyId: 'amend' }));
  expect(rentsIn(scheduleDocumentOf(store, 'loan2'))).toHaveLength(24);
  settleAmendment(end(store, 'approved', { applyId: 'amend' }));

  const schedule = scheduleDocumentOf(store, 'loan2');
  expect(rentsIn(schedule)?.slice(8)).toEqual([ninth, tenth, [11, tenth?.[1], 5_656_000]]);
  expect(schedule?.status).toBe('RELEASE');
  const debts = receivableOf(store, 'loan2')?.content.debt ?? [];
  // Asks for more than nothing, not for the full rent: term 10 already has money on it but is
  // still open.
  expect(debts.filter(isRent).map(({ collectedAmount }) => collectedAmount > 0)).toEqual([
    ...Array(10).fill(true),
    false,
  ]);
  // What is paid beyond the principal that is left counts as interest: 5,656,000 - 5,600,000 =
  // 56,000.
  expect(debts.at(-1)).toMatchObject({ id: 'receivable2term11', principal: 5_600_000, interest: 56_000 });
});

test('what came in for later terms isn’t paid again when the loan is paid back early', () => {
  const store = storeWithLoans();
  const pay = (term: number, thisCollectAmount: number) =>
    book(store, 'loan2', { [`receivable2term${term}`]: { itemId: `${term}`, amountType: '1', thisCollectAmount } });
  // The first open rent is term 10, which is skipped. Term 11 is read before anything is booked on
  // it, for its interest further down.
  const [, eleventh] = openRentsOf(receivableOf(store, 'loan2'));
  pay(11, 100_000);
  pay(12, 50_000);
  // Leaves out term 10: it falls due on the day of the early repayment and stays a rent of its
  // own.
  const left = sumOf(openRentsOf(receivableOf(store, 'loan2')).slice(1), 'principal');
  // Money covers interest before principal. Of the 100,000 for term 11, 28,000 is interest and
  // 72,000 principal; of the 50,000 for term 12, 26,000 and 24,000. So 96,000 of principal is gone
  // and 5,504,000 is left.
  expect(left).toBe(5_600_000 - 150_000 + 28_000 + 26_000);
  // Saves at once but settles only when the answer is called, so that expect can catch what
  // settling throws.
  const ask = (prepayAmt: number) => {
    const row = { activationUniqueId: 'loan2', select: '1', prepayDate: '2026-06-03', prepayAmt };
    save(store, AMENDMENTS, { id: 'amend', content: { formData: { applyType: ['1'], prepaySchedule: [row] } } });
    return () => settleAmendment(end(store, 'approved', { applyId: 'amend' }));
  };
  // One cent less than the open principal is already refused, so the amount has to cover all of
  // it.
  expect(ask(left - 0.01)).toThrow('剩余本金');
  ask(left)();
  const open = openRentsOf(receivableOf(store, 'loan2'));
  expect(open.map(({ openAmount }) => openAmount)).toEqual([expect.any(Number), left]);
  const rents = scheduleDocumentOf(store, 'loan2')?.content.rentSchedule.rentCells.filter(isRent);
  // The principal still adds up to what was lent: 4,000,000 in ten terms, the 96,000 that came in
  // ahead, and the 5,504,000 paid back.
  expect([sumOf(rents, 'principal'), rents?.at(-1)?.remainingPrincipal]).toEqual([9_600_000, 0]);
  expect(eleventh?.interest).toBe(28_000);
});

test('money that comes back before the rent of its month falls due is listed before it', () => {
  const store = storeWithLoans();
  const idsIn = () => scheduleDocumentOf(store, 'loan2')?.content.rentSchedule.rentCells.filter(isRent).slice(-2);
  const tenth = String(rentsIn(scheduleDocumentOf(store, 'loan2'))?.[9]?.[1]);
  // Keeps year and month of the tenth pay day and puts the first in place of its day: 2026-06-03
  // gives 2026-06-01. The repayment then takes number 10 and the old tenth rent becomes 11, while
  // both keep their ids. After it 400,000 is still owed, the principal of that old rent.
  const prepayDate = `${tenth.slice(0, 8)}01`;
  const row = { activationUniqueId: 'loan2', select: '1', prepayDate, prepayAmt: 5_656_000 };
  save(store, AMENDMENTS, { id: 'amend', content: { formData: { applyType: ['1'], prepaySchedule: [row] } } });
  settleAmendment(end(store, 'approved', { applyId: 'amend' }));
  // Bills and receipts go on naming the rent that was there.
  expect(idsIn()).toMatchObject([
    { id: 'receivable2term11', term: 10, payDate: prepayDate, remainingPrincipal: 400_000 },
    { id: 'receivable2term10', term: 11, payDate: tenth, remainingPrincipal: 0 },
  ]);
  // The receivable has to follow the order of the schedule, so the rent that was there before now
  // comes last.
  expect(receivableOf(store, 'loan2')?.content.debt.at(-1)).toMatchObject({
    id: 'receivable2term10',
    planCollectDate: tenth,
  });
});

test('nobody is late with what is paid back early because that was approved late', () => {
  const store = storeWithLoans();
  const row = { activationUniqueId: 'loan2', select: '1', prepayDate: '2026-06-03', prepayAmt: 5_656_000 };
  save(store, AMENDMENTS, { id: 'amend', content: { formData: { applyType: ['1'], prepaySchedule: [row] } } });
  // Approval on 10 July comes after the agreed 3 June. The repayment moves to the day of approval,
  // while term 10 keeps its own day and can be late.
  settleAmendment({ ...end(store, 'approved', { applyId: 'amend' }), now: new Date(2026, 6, 10) });
  expect(rentsIn(scheduleDocumentOf(store, 'loan2'))?.slice(9)).toEqual([
    [10, '2026-06-03', 430_000],
    [11, '2026-07-10', 5_656_000],
  ]);
});

test('whoever stands in for a customer from now on does so for the limits behind the loans', () => {
  const store = storeWithLoans();
  const guarantees = [{ guarantorId: 'person2003', guaranteeType: '1' }];
  // The guarantees are in the form both times; only the types applied for decide whether they
  // count. The call without type 2 has to come first, as the other replaces the five that are
  // there.
  const ask = (applyType: string[]) => {
    save(store, AMENDMENTS, { id: 'amend', content: { formData: { custId: 'cust1001', applyType, guarantees } } });
    settleAmendment(end(store, 'approved', { applyId: 'amend' }));
    return securityOf(store, 'cust1001');
  };
  expect(ask(['3'])).toHaveLength(5);
  expect(ask(['2', '3'])).toEqual(guarantees);
  expect(store.find('limit_credit_info', 'limit1')?.content.formData.guarantees).toEqual(guarantees);
});

test('the rent of a loan starts on another day: what was paid before stays', () => {
  const store = storeWithLoans();
  // Tries a start out: the date goes into the application and into a changed copy of the loan for
  // generating, while the stored loan keeps its own terms.
  const start = (onHireStartDate: string) => {
    save(store, STARTS, { id: 'start', content: { formData: { loanUniqueId: 'loan10', onHireStartDate } } });
    const loan = store.find(LOANS, 'loan10');
    if (!loan) throw new Error('no loan');
    return generate(store, LOANS, withFields(loan, { onHireStartDate }));
  };
  const before = rentsIn(scheduleDocumentOf(store, 'loan10'));
  expect(before?.slice(0, 3)).toEqual([
    [1, '2026-05-10', 13_300],
    [2, '2026-05-25', 7125],
    [1, '2026-08-25', 273_756.65],
  ]);
  start('2026-06-01');
  // An aborted process has to bring back the schedule from before the trial, to the last cell.
  settleRentStart(end(store, 'aborted', { rentId: 'start' }));
  expect(rentsIn(scheduleDocumentOf(store, 'loan10'))).toEqual(before);
  // Somebody has paid more meanwhile than the term would cost.
  const paid = { itemId: 'whole', amountType: '1', thisCollectAmount: 7125 };
  // Interest before the rent starts is 475 a day. From 10 to 20 May that makes 4,750 for the
  // second term, so the 7,125 booked after the trial no longer fits and approval is refused.
  start('2026-05-20');
  book(store, 'loan10', { receivable10pre2: paid });
  expect(() => store.together(() => settleRentStart(end(store, 'approved', { rentId: 'start' })))).toThrow(
    '租前期第2期已收7,125.00，新还款计划只应收4,750.00',
  );
  // Made anew, it keeps the term as the customer has paid it.
  start('2026-05-25');
  expect(rentsIn(scheduleDocumentOf(store, 'loan10'))?.slice(0, 2)).toEqual(before?.slice(0, 2));
  // The same itemId with reverseState 1 takes the booking back, so the second term is free to
  // change again.
  book(store, 'loan10', { receivable10pre2: { ...paid, reverseState: '1' } });
  start('2026-06-01');
  // Money that comes in meanwhile decides nothing.
  book(store, 'loan10', { receivable10pre2: { itemId: 'one', amountType: '1', thisCollectAmount: 100 } });
  // A booking updates the schedule too, but mustn't release one that is only being tried out.
  expect(scheduleDocumentOf(store, 'loan10')?.status).not.toBe('RELEASE');
  // The answer of the bank makes the schedule anew, by the terms that the loan still has.
  generate(store, LOANS, need(store.find(LOANS, 'loan10')));
  // The schedule just generated lacks the new start, so approval has to go by the saved
  // application. The second term then runs 22 days, 10 May to 1 June: 22 × 475 = 10,450. The first
  // rent follows three months after the start.
  settleRentStart(end(store, 'approved', { rentId: 'start' }));
  expect(rentsIn(scheduleDocumentOf(store, 'loan10'))?.slice(0, 3)).toEqual([
    [1, '2026-05-10', 13_300],
    [2, '2026-06-01', 10_450],
    [1, '2026-09-01', 273_756.65],
  ]);
  // The plan shows the whole 10,450; the 100 already received doesn't lower it.
  expect(receivableOf(store, 'loan10')?.content.debt.find(({ id }) => id === 'receivable10pre2')).toMatchObject({
    planCollectDate: '2026-06-01',
    planCollectAmount: 10_450,
  });
});

test('a month ends with what was open by then, whatever came in later', () => {
  const store = storeWithLoans();
  const on = (date: string, id: string) => positionsOn(store, date).find(({ loan }) => loan.id === id)?.position;
  // Paid out on 2025-08-03, with equal principal each month.
  expect(on('2025-08-31', 'loan2')).toMatchObject({ remainingPrincipal: 9_600_000, overdueAmount: 0 });
  // Eight rents have fallen due by then: 9,600,000 - 8 × 400,000 = 6,400,000.
  expect(on('2026-04-30', 'loan2')).toMatchObject({ remainingPrincipal: 6_400_000, overdueRange: '00' });
  expect(on('2026-04-30', 'loan4')).toBeUndefined();
  // The day asked for counts, not TODAY: 18 days before 31 May is 13 May, and the whole rent of
  // 21,600 is open.
  expect(on('2026-05-31', 'loan3')).toMatchObject({ overdueAmount: 21_600, overdueDays: 18, overdueRange: '1' });
});

test('what a contract still promises stands at one of its loans, also once the newest is repaid', () => {
  const store = storeWithLoans();
  const promised = () => {
    const rows = portfolio({ 'queryFormData.period': '2026-05-31' }, { store } as unknown as Call) as unknown as Row[];
    // Keeps only rows with an open promise, so one that stood at two loans of the contract would
    // show as two pairs and be counted twice.
    return rows.flatMap(({ id, unfunded }) => (unfunded ? [[id, unfunded]] : []));
  };
  expect(promised()).toEqual([['loan3b', 800_000]]);
  const repaid = receivableOf(store, 'loan3b');
  // Without debts the loan counts as repaid, and the 800,000 has to move to the other loan instead
  // of vanishing.
  if (repaid) store.put('account_receivable', { ...repaid, content: { ...repaid.content, debt: [] } });
  expect(promised()).toEqual([['loan3', 800_000]]);
});

test('money that is booked on a rent marks it as paid; late charges don’t', () => {
  const store = storeWithLoans();
  const item = { itemId: 'one', amountType: '1', thisCollectAmount: 1600 };
  const statusOf = () =>
    scheduleDocumentOf(store, 'loan3')?.content.rentSchedule.rentCells.find(({ id }) => id === 'receivable3term1')
      ?.payStatus;
  // The same rent and amount but amountType 3, a late charge: the rent stays unpaid (0).
  book(store, 'loan3', { receivable3term1: { ...item, itemId: 'late', amountType: '3' } });
  expect(statusOf()).toBe('0');
  // 1,600 of 21,600 is a part, which gives 2; the full amount below gives 1.
  book(store, 'loan3', { receivable3term1: item });
  expect(statusOf()).toBe('2');
  book(store, 'loan3', { receivable3term1: { ...item, thisCollectAmount: 21_600 } });
  expect(statusOf()).toBe('1');
  // Back to 0, not 2: an item booked again under its itemId replaces the earlier one, so the first
  // 1,600 doesn't count any more.
  book(store, 'loan3', { receivable3term1: { ...item, thisCollectAmount: 21_600, reverseState: '1' } });
  expect(statusOf()).toBe('0');
});

/**
 * Saves a rent start and generates its schedule from the saved document. The answer carries a
 * message if there can't be such a schedule.
 */
const draft = (store: MemoryStore, onHireStartDate: string) => {
  save(store, STARTS, { id: 'start', content: { formData: { loanUniqueId: 'loan10', onHireStartDate } } });
  const begun = store.find(STARTS, 'start');
  return begun && generateStarted(store, begun);
};

test('interest that was paid before the rent starts stays, and runs on until it does', () => {
  const store = storeWithLoans();
  const pay = (id: string, thisCollectAmount: number) =>
    book(store, 'loan10', { [id]: { itemId: id, amountType: '1', thisCollectAmount } });
  // It is paid while the start is being decided, which would leave it out.
  draft(store, '2026-05-10');
  // A start on 10 May ends the interest with the first term, so this 100 would belong to a term
  // that the new schedule lacks.
  pay('receivable10pre2', 100);
  const approve = () => store.together(() => settleRentStart(end(store, 'approved', { rentId: 'start' })));
  expect(approve).toThrow('租前期第2期已收100.00');
  settleRentStart(end(store, 'aborted', { rentId: 'start' }));
  // With money on the second term, a start before its pay day of 25 May is turned down while
  // generating: as a message, not as an error.
  expect(draft(store, '2026-05-20')).toHaveProperty('message');

  pay('receivable10pre1', 13_300);
  // The second term has money on it, so it keeps its 7,125 and the days up to 1 June become a
  // third term. Had nothing been booked, one term of 10,450 would cover both: 7,125 + 3,325.
  draft(store, '2026-06-01');
  // 7 days of 3,000,000 at 5.7 %.
  expect(rentsIn(scheduleDocumentOf(store, 'loan10'))?.slice(0, 3)).toEqual([
    [1, '2026-05-10', 13_300],
    [2, '2026-05-25', 7125],
    [3, '2026-06-01', 3325],
  ]);
});

test('what is sent on is the schedule of the rent start as it was saved, and nobody else changes it meanwhile', () => {
  const store = storeWithLoans();
  draft(store, '2026-06-01');
  // Saved without generating, so the stored schedule still starts on 1 June. Handing in has to
  // make it anew: the first rent falls on 10 September, three months after the saved date.
  save(store, STARTS, {
    id: 'start',
    content: { formData: { loanUniqueId: 'loan10', onHireStartDate: '2026-06-10' } },
  });
  handInRentStart({ store, context: { rentId: 'start', loanUniqueId: 'loan10' }, user: {} } as unknown as Sent);
  expect(rentsIn(scheduleDocumentOf(store, 'loan10'))?.[2]?.[1]).toBe('2026-09-10');

  const flowDefId = 'onHireApprovalProcess:onHireApprovalProcess';
  // Stands for a rent start under way on loan10. While it runs, neither a new trial nor an
  // amendment may touch the schedule.
  store.put('flow_business_record', { content: { flowState: 'R', flowDefId, formData: { loanUniqueId: 'loan10' } } });
  expect(() => demandIdle(store, 'loan10')).toThrow();
  const row = { activationUniqueId: 'loan10', select: '1', extensionDate: '2030-01-01' };
  save(store, AMENDMENTS, { id: 'amend', content: { formData: { applyType: ['0'], extensionSchedule: [row] } } });
  const demand = () => demandAmendment({ store, context: { applyId: 'amend' }, now: TODAY, processId: '' });
  expect(demand).toThrow('请待其结束');
});

test('an amendment goes by what is in force, and by amounts and days that there are', () => {
  const store = storeWithLoans();
  // Both kinds of change get the same rows, so applyType alone decides which of them is read.
  const ask = (row: object, applyType = ['1'], of = 'loan2') => {
    const rows = [{ activationUniqueId: of, select: '1', ...row }];
    const formData = { applyType, prepaySchedule: rows, extensionSchedule: rows };
    save(store, AMENDMENTS, { id: 'amend', content: { formData } });
    return () => settleAmendment(end(store, 'approved', { applyId: 'amend' }));
  };
  const due = { prepayDate: '2026-06-03', prepayAmt: 5_656_000 };
  // Each case spoils one field of a row that is otherwise accepted below: an amount that is no
  // number, one with a fraction of a cent, and a day that is none.
  for (const wrong of [{ prepayAmt: 'all' }, { prepayAmt: 5_656_000.001 }, { prepayDate: 'soon' }]) {
    expect(ask({ ...due, ...wrong })).toThrow();
  }
  // Loan2 runs for 24 months from August 2025, so this day lies before its last rent and extends
  // nothing.
  expect(ask({ extensionDate: '2026-01-01' }, ['0'])).toThrow('到期日');
  expect(ask({ ...due, extensionDate: '2028-01-01' }, ['0', '1'])).toThrow('同时');

  // Somebody tries other terms out, which nobody has approved.
  const loan = store.find(LOANS, 'loan2');
  if (!loan) throw new Error('no loan');
  // At a rate of 0, term 10 would be 400,000. Approval has to build on the schedule in force,
  // which keeps its 30,000 of interest and so 430,000.
  generate(store, LOANS, withFields(loan, { annualInterestRate: 0 }));
  ask(due)();
  expect(rentsIn(scheduleDocumentOf(store, 'loan2'))?.[9]?.[2]).toBe(430_000);
});
