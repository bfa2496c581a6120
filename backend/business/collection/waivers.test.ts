/*
 * Posts waivers, write-offs and settlements on a test backend, then checks the customer's debt,
 * the books and the guarantees. An application is stored as already handed in by one user and
 * posted by another, and the store is read again. All tests share one store, so their order
 * counts: the first relieves loan5 and uses up the customer's deposits, the second has to leave
 * loan5b as it was, and the last settles it.
 */
import { positionsOn } from '@backend/business/loans/positions';
import { bookkeepingIn } from '@backend/business/receipts/bookkeeping';
import { openCharges, openRentsOf, owedOn } from '@backend/business/receipts/contractDebts';
import { depositLeft, drawOnDeposit, receivableOf } from '@backend/business/receipts/receivables';
import { need, save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { APPLY_TYPE, ENTRY, type Waiver } from '@/business/collection/waivers/records';
import { openOf } from '@/business/receipts/receivables';
import { sumOf } from '@/core/money';
import { rules } from './rules/waivers';
import { debtsFor, postWaiver, receivablesOf, returnWaiver } from './waivers';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const LOAN = 'loan5';
/**
 * Posting is refused to whoever handed the application in, so this user has to differ from
 * user-xulin below.
 */
const FINANCE = { now: new Date(), by: 'user-finance' };

const entries = () =>
  backend.store
    .all('voucher_entity')
    .filter(({ content }) => content.formData.functionName === 'relieved')
    .map(({ content }) => content.formData);

/** As the customer's rents, the books and the portfolio tell it. */
function principalLeft(): number[] {
  const { store } = backend;
  const today = dayjs().format('YYYY-MM-DD');
  const isOwn = ({ custId }: { custId?: unknown }) => custId === 'cust1005';
  const rents = receivablesOf(store, 'cust1005').flatMap(openRentsOf);
  const positions = positionsOn(store, today).filter(({ loan }) => isOwn(loan.content.formData));
  return [
    sumOf(rents, 'principal'),
    sumOf(bookkeepingIn(store, today).filter(isOwn), 'openPrincipal'),
    sumOf(positions, ({ position }) => position.remainingPrincipal),
  ];
}

function handIn(fields: Partial<Waiver>) {
  // Only loan5 is ticked here: the row of loan5b stays in the application, but postWaiver passes
  // over it. Whatever a test hands over replaces these defaults, the rows included.
  const formData: Waiver = {
    ...{ custId: 'cust1005', applyStatus: '2', entryStatus: ENTRY.applied, appliedBy: 'user-xulin' },
    activationInfo: [{ activationUniqueId: LOAN, select: true }, { activationUniqueId: 'loan5b' }],
    ...fields,
  };
  return save(backend.store, 'waive_write_off_info', { content: { formData } }, 'user-xulin').id;
}

test('what is written off stays owed until it is waived, and is booked once', () => {
  const { store } = backend;
  expect(principalLeft()).toEqual([1_970_200, 1_970_200, 1_970_200]);
  const owed = owedOn(store, 'contract5');
  const rents = owed - openCharges(store, 'contract5');
  const writeOff = () => {
    const amounts = { estimateWriteOffAmt: rents, actualWriteOffAmt: rents };
    return handIn({ applyType: APPLY_TYPE.writeOff, ...amounts });
  };
  const early = writeOff();
  // The customer still has deposits, which have to be settled first. The refusal changes nothing,
  // so the same application can be posted once they are used up.
  expect(() => postWaiver(store, early, FINANCE)).toThrow('422');
  for (const { content } of receivablesOf(store, 'cust1005')) {
    const receivable = receivableOf(store, content.loanId);
    const amount = receivable ? depositLeft(receivable, undefined) : 0;
    const move = { id: 'x', kind: 'deduction', date: '2026-12-01', amount } as const;
    if (amount) drawOnDeposit(store, content.loanId, undefined, move);
  }
  // The status is checked before the person, so a 403 also shows that the earlier refusal left the
  // application waiting; otherwise this would be a 422.
  expect(() => postWaiver(store, early, { ...FINANCE, by: 'user-xulin' })).toThrow('403');
  postWaiver(store, early, FINANCE);
  expect(owedOn(store, 'contract5')).toBe(owed);
  expect(entries()).toMatchObject([{ loanId: LOAN, amount: expect.any(Number) }]);
  expect(() => postWaiver(store, early, FINANCE)).toThrow('422');
  expect(() => returnWaiver(store, early, 'late', FINANCE)).toThrow('422');

  // A second one finds nothing that is still in the books.
  expect(() => postWaiver(store, writeOff(), FINANCE)).toThrow('422');

  postWaiver(store, handIn({ applyType: APPLY_TYPE.afterWriteOff, actualWaiveAmt: rents }), FINANCE);
  expect(owedOn(store, 'contract5')).toBe(0);
  // 1,970,200 less the 1,670,200 that is gone leaves 300,000, and all three sources agree on it.
  expect(principalLeft()).toEqual([300_000, 300_000, 300_000]);
  expect(receivableOf(store, LOAN)?.content.debt.every(({ collectedAmount }) => collectedAmount >= 0)).toBe(true);
  // The waiver adds no entry of its own: its items carry no principal that is still in the books,
  // so relieve returns before it gets to postEntry.
  expect(entries()).toHaveLength(1);
});

test('no more is waived than was estimated and handed in, and nothing of other customers', () => {
  const { store } = backend;
  const receivable = receivableOf(store, 'loan5b');
  const before = receivable && debtsFor(receivable, APPLY_TYPE.waiver);
  const of = (activationUniqueId: string, estimateWaiveAmt: number) =>
    handIn({
      applyType: APPLY_TYPE.waiver,
      ...{ estimateWaiveAmt, actualWaiveAmt: 999_999_999 },
      activationInfo: [{ activationUniqueId, select: true }],
    });
  // loan5b has 306,300.00 open, which is within the 999,999,999 handed in. The first comparison in
  // demandAllowed lets that pass, so it is for the checks after it to refuse an estimate of 1.
  expect(() => postWaiver(store, of('loan5b', 1), FINANCE)).toThrow('422');
  expect(() => postWaiver(store, of('loan4', 999_999_999), FINANCE)).toThrow('422');
  // A receipt was booked back since: whoever posts reads how much more is owed.
  const activationInfo = [{ activationUniqueId: 'loan5b', select: true }];
  // With 1 handed in and 306,300.00 open, demandAllowed fails at its first comparison already, and
  // names both amounts.
  const fewer = handIn({ applyType: APPLY_TYPE.waiver, estimateWaiveAmt: 1, actualWaiveAmt: 1, activationInfo });
  const message = expect.stringContaining('未收款已由1.00变为306,300.00');
  expect(() => postWaiver(store, fewer, FINANCE)).toThrow(
    expect.objectContaining({ body: expect.objectContaining({ message }) }),
  );
  const after = receivableOf(store, 'loan5b');
  expect(after && debtsFor(after, APPLY_TYPE.waiver)).toEqual(before);
});

test('a loan that the bank can still refuse to pay out is neither waived nor written off', () => {
  const { store } = backend;
  const waive = (days: number) => {
    const amounts = { estimateWaiveAmt: 999_999_999, actualWaiveAmt: 999_999_999 };
    const activationInfo = [{ activationUniqueId: 'loan4', select: true }];
    const id = handIn({ custId: 'cust1004', applyType: APPLY_TYPE.waiver, ...amounts, activationInfo });
    // Time is handed over rather than waited for: the posting itself is dated so many days on.
    postWaiver(store, id, { ...FINANCE, now: dayjs(FINANCE.now).add(days, 'day').toDate() });
  };
  expect(() => waive(0)).toThrow('15:30之前仍可失败或撤销');
  expect(owedOn(store, 'contract4')).toBeGreaterThan(0);
  waive(2);
  expect(owedOn(store, 'contract4')).toBe(0);
});

test.each([
  [{ applyStatus: '2' }, undefined],
  [{ applyStatus: '0', estimateWriteOffAmt: 9_000_000 }, '不能修改'],
  // More may be open by then: as a draft again, it gets other estimates.
  [{ applyStatus: '0' }, undefined],
])('once the customer was asked to pay, %j is refused for: %s', (change, refusal) => {
  const { id, content } = need(backend.store.find('waive_write_off_info', 'waiver5'));
  const changed = { id, content: { formData: { ...content.formData, ...change } } };
  const said = rules.waive_write_off_info?.objection?.(changed, backend.store);
  // A refusal is looked for as a part of what is said, which gives true. Without one, both sides
  // are undefined, so any objection at all fails the row.
  expect(refusal ? said?.includes(refusal) : said).toBe(refusal && true);
});

test('a settlement releases the guarantors who were chosen, and operations hear of it', () => {
  const { store } = backend;
  const guaranteesOf = () => store.find('limit_credit_info_res', 'limit5')?.content.formData.guarantees;
  const [guarantee] = guaranteesOf() ?? [];
  expect(guarantee).toBeDefined();
  const rents = sumOf(debtsFor(need(receivableOf(store, 'loan5b')), APPLY_TYPE.settlement), openOf);
  // A loan counts once, however often it stands there, and whatever is said of it.
  const row = { activationUniqueId: 'loan5b', limitId: 'limit1', select: true, actualWaiveAmt: 5 };
  // Both rows of loan5b become one in uniq, and no receivable is found for 'nothing', so the sum
  // has the debt of loan5b once and not twice.
  const settlement = handIn({
    applyType: APPLY_TYPE.settlement,
    ...{ estimateWaiveAmt: 999_999_999, actualWaiveAmt: 999_999_999 },
    activationInfo: [row, row, { ...row, activationUniqueId: 'nothing' }],
    guaranteeInfo: [{ ...guarantee, select: true }],
  });
  postWaiver(store, settlement, FINANCE);
  expect(store.find('waive_write_off_info', settlement)?.content.formData).toMatchObject({ actualWaiveAmt: rents });
  expect(guaranteesOf()).toEqual([]);
  expect(store.all('_message').some(({ content }) => content.formData.title === '担保解除')).toBe(true);
});
