/*
 * Checks that a limit past its end date gives nothing more: no borrowing from it or for it, no
 * amount left in the totals, no new contract. Each test first looks at the limits as the example
 * data has them, or goes straight to ending one, and then compares what the backend says. Limits
 * end by a change of limitEndDate in place, so no test has to move the clock.
 */
import { changeInPlace, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { describeItem } from '@backend/workflow/describe';
import { start } from '@backend/workflow/engine';
import type { WorkItem } from '@backend/workflow/records';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { sumOf } from '@/core/money';
import { limitConditionOf } from './limitCondition';
import { ofApplication } from './limitLife';
import { query as collected } from './queries/limit_credit_info_res.limitCollectQuery';

/**
 * Days are compared as text in the form year-month-day, so this one comes before today whenever
 * the tests run.
 */
const ENDED = '2020-01-01';

let backend: TestBackend;
// The tests change end dates and amounts in the store, so each gets a backend of its own and none
// sees what another left.
beforeEach(async () => {
  backend = await startBackend();
});
afterEach(() => backend.stop());

const as = (username: string) => actingAs(backend.store, username);
/**
 * Reads the record anew at each call, so that an expectation after a change sees the new amounts.
 */
const limit = (id: string) => backend.store.find('limit_credit_info_res', id)?.content.formData ?? {};
/**
 * Writes to the working collection while limit() reads the one ending in _res; the tests count on
 * the change showing there as well.
 */
const endOn = (id: string, limitEndDate: string) =>
  changeInPlace(backend.store, 'limit_credit_info', id, { limitEndDate });

test('nothing is borrowed from a limit that ended while the form was filled in, nor for one', async () => {
  // Fills in the form with the amounts as they stand at the call, saves it and asks for the
  // borrowing. The answer comes back as text, so a refusal can be told by its reason.
  const borrow = async () => {
    const lender = { limitUniqueId: 'limit3b', borrowAmount: 500_000, limitTotalLimitAmount: 2_000_000 };
    const { totalLimitAmount, forfaitingAmount } = limit('limit4');
    const formData = { limitId: 'limit4', totalLimitAmount, forfaitingAmount, shareCustomers: [lender] };
    const { id } = save(backend.store, 'limit_borrow_info', { content: { formData } });
    return (await backend.ask('huangbo', `POST /api/credit/limitBorrowing/${id}`, {})).text();
  };
  // First the lender has ended, then the borrower. Each gets its own end date back before the next
  // turn, so a refusal is due to one limit alone.
  for (const id of ['limit3b', 'limit4']) {
    const { limitEndDate, limitCode } = limit(id);
    endOn(id, ENDED);
    expect(await borrow()).toContain(`${limitCode}已于${ENDED}到期`);
    endOn(id, String(limitEndDate));
  }
  // The refused attempts must have moved nothing.
  expect([limit('limit3b').totalLimitAmount, limit('limit4').totalLimitAmount]).toEqual([2_000_000, 1_800_000]);
  const { shareCustomers } = limit('limit3b');
  changeInPlace(backend.store, 'limit_credit_info', 'limit3b', { shareCustomers: [] });
  expect(await borrow()).toContain(`${limit('limit3b').limitCode}未与该客户共用`);
  changeInPlace(backend.store, 'limit_credit_info', 'limit3b', { shareCustomers });
  // With the dates and the sharing restored the same request goes through: 2,000,000 less 500,000
  // leaves the lender 1,500,000, and 1,800,000 plus 500,000 gives the borrower 2,300,000.
  await borrow();
  expect([limit('limit3b').totalLimitAmount, limit('limit4').totalLimitAmount]).toEqual([1_500_000, 2_300_000]);
});

test.each(['LimitAddition', 'LimitAmend', 'LimitAnnualReview'])(
  'whoever decides on a limit that has ended meanwhile reads that nothing can be drawn on it: %s',
  (flow) => {
    const { store } = backend;
    const [{ processId }] = start(as('huangbo'), flow, { limitIds: 'limit3' }) as [WorkItem];
    const step = agree(as('huangbo'), processId) as WorkItem;
    // A function, as the remarks have to be worked out again after each change to the limit or the
    // amendment.
    const remarks = () => describeItem(as('zhoumin'), step, true).remarks;
    expect(remarks()).toEqual([]);
    endOn('limit3', ENDED);
    expect(remarks()).toEqual([[expect.stringContaining(ENDED), expect.stringContaining('has passed')]]);
    const applyId = store.find('flow_business_record', processId)?.content.formData.applyId;
    // A flow without an amendment has no new end date to try, so its test is over here.
    const [amendment] = ofApplication(store, 'limit_amend_info', applyId);
    if (!amendment) return;
    // It may have been to end later, but that day has passed as well.
    for (const [limitEndDate, told] of [
      ['2020-06-30', 1],
      ['2099-06-30', 0],
    ] as const) {
      // Starts from the same amendment each time. 2020-06-30 is later than the limit's end but has
      // passed too, so one remark stays; 2099-06-30 lies ahead and clears it.
      save(store, 'limit_amend_info', withFields(amendment, { ExtensionChanges: ['1'], limitEndDate }));
      expect(remarks()).toHaveLength(told);
    }
  },
);

test('neither the home page nor the summary counts anything of what has ended as left', async () => {
  // Gathers the same figure from four places: the home page, the summed rows of the summary, and
  // the customer's condition asked for with isInForce true and false. They must agree before and
  // after each change.
  const left = async () => {
    const { totals } = await (await backend.ask('partner', 'GET /api/archive/home/limits')).json();
    const conditions = [true, false].map((isInForce) =>
      limitConditionOf(backend.store, 'cust1003', isInForce, new Date()),
    );
    const call = { store: backend.store, now: () => new Date() } as never;
    const rows = collected({}, call) as { custId: string; availableAmount: number }[];
    const theirs = rows.filter(({ custId }) => custId === 'cust1003');
    return [
      totals.availableAmount,
      sumOf(theirs, 'availableAmount'),
      ...conditions.map(({ totalavaliableAmount }) => totalavaliableAmount),
    ];
  };
  // The 4,500,000 are 2,500,000 on limit3 and 2,000,000 on limit3b, so ending one after the other
  // leaves 2,000,000 and then 0.
  expect(await left()).toEqual(Array(4).fill(4_500_000));
  endOn('limit3', ENDED);
  expect(await left()).toEqual(Array(4).fill(2_000_000));
  endOn('limit3b', ENDED);
  expect(await left()).toEqual(Array(4).fill(0));
});

test('who needs a limit for a contract reads that it has ended', () => {
  endOn('limit6', ENDED);
  // Wrapped in a function so that expect can catch the error; the text given to toThrow need only
  // be part of the message.
  expect(() => start(as('zhangwei'), 'leaseContractProcess', { projectUniqueId: 'project6' })).toThrow(ENDED);
});
