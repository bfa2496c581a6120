/*
 * Plays through what can happen to a loan while a change of it is being decided on, or before its
 * rent starts: the bank pays late or cancels, terms fall due, rents are paid. Each test starts a
 * firm of its own, with a backend and a clock that only the test moves. It then begins a process,
 * types terms, lets users agree in order, and compares the open rents or the message of the
 * refusal.
 */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { reverse } from '@backend/business/receipts/flows';
import { instructionsOf, PAYMENTS, recordResult } from '@backend/business/receipts/payments';
import { book, receivableOf } from '@backend/business/receipts/receivables';
import { LOANS, scheduleDocumentOf, storeSchedule } from '@backend/business/schedules/storedSchedules';
import { need, save, withFields } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import type { ProcessEnd } from '@backend/workflow/definition';
import { start, stop } from '@backend/workflow/engine';
import { isOpen, itemsOf, type WorkItem } from '@backend/workflow/records';
import { returnTargets, sendBack } from '@backend/workflow/returns';
import { actingAs, agree } from '@backend/workflow/testing';
import { expect, onTestFinished, test } from 'vitest';
import { RESULT, type Result } from '@/business/receipts/payments';
import { AMENDMENTS } from '@/business/schedules/loanChanges';
import { ADJUSTMENTS, agreedRows } from './adjustedSchedules';
import { settleAmendment } from './amendments';
import { STARTS } from './startedSchedules';

/** Who decides on an adjustment after its applicant. */
const CHAIN = 'zhoumin hejun hejun songtao';

/**
 * Starts a backend at 10:00 on 20 May 2026 and hands out the actions of the tests. They share its
 * store and the variable `now`, so a step taken after `pass` sees the later day. The backend stops
 * when the test finishes.
 */
async function firm() {
  let now = new Date(2026, 4, 20, 10);
  const backend = await startBackend({ now: () => now });
  onTestFinished(() => backend.stop());
  const { store } = backend;
  // Days count from 20 May, not from the last call: `pass(1)` after `pass(60)` would go back to 21
  // May.
  const pass = (days: number) => {
    now = new Date(2026, 4, 20 + days, 10);
  };
  const begin = (user: string, key: string, context: Record<string, unknown>) => {
    // The process keeps the ids of its documents in its business record, under names such as
    // rentId or contractAdjustId; `documentId` looks them up there.
    const [{ processId }] = start(actingAs(store, user, now), key, context) as [WorkItem];
    const facts = store.find('flow_business_record', processId)?.content.formData ?? {};
    return { process: processId, documentId: (name: string) => String(facts[name]) };
  };
  // Users agree one after the other, so the order of the names has to follow the steps. The first
  // refusal throws and leaves the rest undone.
  const agreeing = (process: string, hands: string) => {
    for (const user of hands.split(' ')) agree(actingAs(store, user, now), process);
  };
  const fillIn = (collection: string, id: string, fields: object) =>
    save(store, collection, withFields(need(store.find(collection, id)), fields));
  return {
    store,
    agreeing,
    endEarly(user: string, loanUniqueId: string, term: string) {
      agreeing(begin(user, 'earlyRepaymentProcess', { loanUniqueId, term }).process, `${user} zhoumin gaofei`);
    },
    sendBack(user: string, process: string) {
      const step = itemsOf(store, process).find(isOpen) as WorkItem;
      const acting = actingAs(store, user, now);
      // Goes to the first target that is offered; the tests rely on this being the applicant's
      // step.
      sendBack(acting, step, { to: String(returnTargets(acting, step)[0]?.id), advice: '请修改' });
    },
    startRent(loanUniqueId: string) {
      const { process, documentId } = begin('zhangwei', 'onHireApprovalProcess', { loanUniqueId });
      return { process, on: (onHireStartDate: string) => fillIn(STARTS, documentId('rentId'), { onHireStartDate }) };
    },
    /** `type` gives some terms another principal; the last one repays the rest. */
    adjust(user: string, loanId: string) {
      const { contractId: contractUniqueId } = need(store.find(LOANS, loanId)).content.formData;
      const { process, documentId } = begin(user, 'contractAdjustProcessZQCZ', { contractUniqueId, loanId });
      const id = documentId('contractAdjustId');
      return {
        process,
        type(principals: Readonly<Record<number, number>>) {
          // Starts from the rows as they stand, so a second call keeps what the first one typed,
          // except for terms that have become fixed since. Even an empty argument stores a row for
          // each term.
          const agreedRepayMent = agreedRows(store, need(store.find(ADJUSTMENTS, id))).map((row) => {
            return { ...row, agreedPrincipal: principals[Number(row.term)] ?? row.agreedPrincipal };
          });
          fillIn(ADJUSTMENTS, id, { agreedRepayMent });
        },
      };
    },
    /** Has a change of a loan approved. */
    amend(activationUniqueId: string, applyType: string, change: object) {
      // The same rows go into both lists, so a test has to give only the type and the change.
      const rows = [{ activationUniqueId, select: '1', ...change }];
      const formData = { applyType: [applyType], prepaySchedule: rows, extensionSchedule: rows };
      const { id: applyId } = save(store, AMENDMENTS, { content: { formData } });
      // Settles the amendment directly, as the end of an approved process would, with just the
      // fields given here; hence the cast.
      settleAmendment({ store, outcome: 'approved', context: { applyId }, record: {}, now } as unknown as ProcessEnd);
    },
    pass,
    /** What the bank says of a payment, so many days later. */
    answer(paymentId: string, result: Result, days = 0) {
      pass(days);
      // Results are recorded for an instruction, not for the payment as a whole; the first one is
      // taken.
      const instructionId = String(instructionsOf(need(store.find(PAYMENTS, paymentId)))[0]?.uniqueId);
      recordResult(store, { paymentId, instructionId, result }, { now, by: 'user-wangqiang' });
    },
    rents: (loanId: string) =>
      openRentsOf(receivableOf(store, loanId)).map(({ planCollectDate, principal }) => [planCollectDate, principal]),
  };
}

test('the bank pays while an adjustment is decided on: what was typed counts from the new day', async () => {
  const { agreeing, adjust, answer, rents } = await firm();
  answer('payout4', RESULT.failed);
  const { process, type } = adjust('huangbo', 'loan4');
  type({ 1: 100_000, 2: 100_000 });
  agreeing(process, 'huangbo zhoumin hejun hejun');
  answer('payout4', RESULT.succeeded, 1);
  agreeing(process, 'songtao');
  // The bank pays on 21 May, so the terms fall due on the 21st, three months apart. The principals
  // still add up to 1,500,000, with the last term taking the rest.
  const adjusted = ['2026-08-21', '2026-11-21', '2027-02-21', '2027-05-21'];
  expect(rents('loan4')).toEqual(
    [100_000, 100_000, 378_017.82, 921_982.18].map((amount, at) => [adjusted[at], amount]),
  );
});

test('the bank cancels the payout while an adjustment is decided on, which can only be given up then', async () => {
  const { store, agreeing, adjust, answer } = await firm();
  const { process, type } = adjust('huangbo', 'loan4');
  type({ 1: 100_000 });
  agreeing(process, 'huangbo');
  const fee = receivableOf(store, 'loan4')?.content.debt[0]?.collectItemInfo[0]?.itemId ?? '';
  reverse(store, fee, '2026-05-20', { now: new Date(2026, 4, 20, 10), by: 'user-wangqiang' });
  answer('payout4', RESULT.cancelled);
  expect(() => agreeing(process, 'zhoumin')).toThrow('撤销');
  // The refused agreement left the step open, so the same step can still be vetoed. After that
  // neither the loan nor its schedule is there.
  stop(actingAs(store, 'zhoumin'), itemsOf(store, process).find(isOpen) as WorkItem, 'vetoed', {
    id: 'veto',
    name: '',
  });
  expect([store.find(LOANS, 'loan4'), scheduleDocumentOf(store, 'loan4')]).toEqual([undefined, undefined]);
});

test('a term that has fallen due meanwhile isn’t raised: its customer could not have paid that in time', async () => {
  const { agreeing, adjust, pass } = await firm();
  const { process, type } = adjust('zhangwei', 'loan1');
  type({ 5: 700_000, 12: 0 });
  agreeing(process, 'zhangwei zhoumin');
  // 60 days lead to 19 July, past the due date of 5 July. Typing 700,000 had raised the rent of
  // term 5 from 726,604.23 to 773,912.82.
  pass(60);
  expect(() => agreeing(process, 'hejun')).toThrow('第5期已于2026-07-05到期，不能再调高至773,912.82');
});

test('a workbook that was made for another day of the payout has to be imported anew', async () => {
  const { store, agreeing, adjust, answer, sendBack } = await firm();
  answer('payout4', RESULT.failed);
  const { process } = adjust('huangbo', 'loan4');
  // Stands in for a workbook by storing the loan's current schedule again as it is. What gets
  // imported therefore depends on when this is called: before the payout it has the old day, after
  // it the new one.
  const importSchedule = () => {
    const { rentSchedule } = need(scheduleDocumentOf(store, 'loan4')).content;
    storeSchedule(store, need(store.find(LOANS, 'loan4')), rentSchedule);
  };
  importSchedule();
  agreeing(process, 'huangbo zhoumin hejun');
  answer('payout4', RESULT.succeeded, 1);
  expect(() => agreeing(process, 'hejun')).toThrow('2026-05-21放款');
  sendBack('hejun', process);
  // Sending it back doesn't help by itself: the applicant is refused as well until the schedule is
  // imported again.
  expect(() => agreeing(process, 'huangbo')).toThrow('2026-05-21放款');
  importSchedule();
  agreeing(process, `huangbo ${CHAIN}`);
});

test('a term that was paid since isn’t adjusted: whoever decides, or hands it in again, reads which one', async () => {
  const { store, agreeing, adjust, rents, sendBack } = await firm();
  const { process, type } = adjust('zhangwei', 'loan1');
  type({ 6: 300_000 });
  agreeing(process, 'zhangwei zhoumin');
  // Pays term 6 in full at its old rent. With the typed principal of 300,000 it would come to only
  // 365,101.49, less than was received.
  book(store, 'loan1', { receivable1term6: { itemId: 'one', amountType: '1', thisCollectAmount: 726_604.23 } });
  expect(() => agreeing(process, 'hejun')).toThrow('第6期已收726,604.23，新还款计划只应收365,101.49');
  sendBack('hejun', process);
  expect(() => agreeing(process, 'zhangwei')).toThrow('第6期已收款');
  type({ 7: 300_000 });
  agreeing(process, `zhangwei ${CHAIN}`);
  // Term 6 is paid and no longer among the open rents, so the list goes from term 5 to term 7 with
  // its 300,000. The last term takes on what term 7 was relieved of.
  expect(rents('loan1').map(([, principal]) => principal)).toEqual([
    ...[652_691.41, 300_000, 679_483.88, 688_656.91, 697_953.78, 707_376.15, 1_087_358.78],
  ]);
});

test('what an early end costs isn’t lost by typing another schedule: only a workbook has it', async () => {
  const { agreeing, adjust, endEarly } = await firm();
  endEarly('huangbo', 'loan3b', '1');
  const { process, type } = adjust('huangbo', 'loan3b');
  // Nothing is changed here, yet the rows are stored as typed. They can't express the charge of
  // the early end, so a schedule made from them would lack it.
  type({});
  expect(() => agreeing(process, 'huangbo')).toThrow('只能下载租金表修改后导入');
});

const ONLY_AS_PLANNED = '只能按计划于2026-05-25起租';

// `row` is what the approved change puts among the open rents, `moved` what becomes of it when the
// rent starts on 1 June instead of 25 May: a week later, too. Cases without `moved` can start only
// on the planned day.
test.each<[change: string, make: (all: Awaited<ReturnType<typeof firm>>) => void, row: unknown[], moved?: unknown[]]>([
  [
    'another principal',
    ({ adjust, agreeing }) => {
      const { process, type } = adjust('zhangwei', 'loan10');
      type({ 1: 100_000 });
      agreeing(process, `zhangwei ${CHAIN}`);
    },
    ['2026-08-25', 100_000],
    ['2026-09-01', 100_000],
  ],
  [
    'an early payment',
    ({ amend }) => amend('loan10', '1', { prepayDate: '2026-07-10', prepayAmt: 3_050_000 }),
    ['2026-07-10', 3_000_000],
  ],
  ['more time', ({ amend }) => amend('loan10', '0', { extensionDate: '2029-12-31' }), ['2029-12-31', 269_910.39]],
])('%s that was approved before the rent starts is there after that, too', async (_, make, row, moved) => {
  const all = await firm();
  make(all);
  const { agreeing, startRent, rents } = all;
  const before = rents('loan10');
  // Makes sure that the change is in force before the start, or the comparison at the end would
  // prove nothing.
  expect(before).toContainEqual(row);
  const { process, on } = startRent('loan10');
  on('2026-06-01');
  if (!moved) {
    expect(() => agreeing(process, 'zhangwei')).toThrow(ONLY_AS_PLANNED);
    on('2026-05-25');
  }
  agreeing(process, 'zhangwei zhoumin');
  expect(rents('loan10')).toEqual(moved ? expect.arrayContaining([moved]) : before);
});

test('a rent that was paid ahead stays on its day, and so does the start of the others', async () => {
  const { store, agreeing, startRent, rents } = await firm();
  // A part of the rent is enough: 100 paid on term 1 already ties the start to the planned day, so
  // 22 May is refused and 25 May accepted.
  book(store, 'loan10', { receivable10term1: { itemId: 'one', amountType: '1', thisCollectAmount: 100 } });
  const { process, on } = startRent('loan10');
  const before = rents('loan10');
  on('2026-05-22');
  expect(() => agreeing(process, 'zhangwei')).toThrow(`第1期已有还款，${ONLY_AS_PLANNED}`);
  on('2026-05-25');
  agreeing(process, 'zhangwei zhoumin');
  expect(rents('loan10')).toEqual(before);
});
