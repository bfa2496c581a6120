/*
 * Checks what a contract owes for late rents, and which customers show an English name. The tests
 * share one backend and change its store, so their order matters: the first leaves `contract5` at
 * the usual rate, and the second pays off its late rents and their charges.
 */
import { changeInPlace } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import { sumOf } from '@/core/money';
import { lateRents, loansOf, openCharges, openRentsOf, owedOn } from './contractDebts';
import { duesOn } from './dues';
import { book, receivableOf } from './receivables';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('late rents cost nothing where the contract says 0, and the usual rate where it says nothing', () => {
  const { store } = backend;
  const usual = openCharges(store, 'contract5');
  const chargedBy = (overdueRate: unknown) => {
    changeInPlace(store, 'contract_main_info', 'contract5', { overdueRate });
    return openCharges(store, 'contract5');
  };
  // Both forms of 0 are a rate that was agreed on, while '' and null fall back to 0.0005 a day. As
  // null comes last, charges are open again for the next test.
  expect([0, '0', '', null].map(chargedBy)).toEqual([0, 0, usual, usual]);
});

test('a contract owes what its rents cost for being late, also once they are paid', () => {
  const { store } = backend;
  const today = dayjs().format('YYYY-MM-DD');
  const charges = openCharges(store, 'contract5');
  expect(charges).toBeGreaterThan(0);
  // A rent can have several lines, hence the set: it gets one item a call. With the amount type in
  // its id, a late charge doesn't clash with the payment of the same rent.
  const pay = (amountType: string, amountOf: (line: { id: string }) => number) => {
    for (const { id } of loansOf(store, 'contract5')) {
      const ids = new Set(lateRents(store, 'contract5', today, id).map((line) => line.id));
      const items = [...ids].map((debt) => {
        const item = { itemId: debt + amountType, amountType, thisCollectDate: today };
        return [debt, { ...item, thisCollectAmount: amountOf({ id: debt }) }];
      });
      book(store, id, Object.fromEntries(items));
    }
  };
  // Read before anything is paid, as rents paid in full drop out of `openRentsOf`.
  const open = loansOf(store, 'contract5').flatMap(({ id }) => openRentsOf(receivableOf(store, id)));
  const rests = new Map(open.map(({ id, openAmount }) => [id, openAmount]));
  const before = owedOn(store, 'contract5');
  const late = sumOf(lateRents(store, 'contract5', today), 'overduePayment');
  pay(AMOUNT_TYPE.rent, ({ id }) => rests.get(id) ?? 0);
  // Paid today, the rents were late for just as long as when they were open, so only the rents
  // themselves leave what is owed.
  expect(openCharges(store, 'contract5')).toBe(charges);
  expect(owedOn(store, 'contract5')).toBeCloseTo(before - late, 2);
  // The paid rents are still listed here, because their charges are open.
  const costs = lateRents(store, 'contract5', today);
  pay(AMOUNT_TYPE.lateCharge, ({ id }) =>
    sumOf(
      costs.filter((line) => line.id === id),
      'upaidOverdueInterest',
    ),
  );
  expect([openCharges(store, 'contract5'), lateRents(store, 'contract5', today)]).toEqual([0, []]);
});

test('a lessee has no English name, not even that of its manufacturer', () => {
  const dues = duesOn(backend.store, dayjs().format('YYYY-MM-DD'));
  const englishOf = (name: string) => dues.find(({ custName }) => custName === name)?.custEnName;
  expect(['江宁安和医院有限公司', '湖州百草诊所'].map(englishOf)).toEqual(['Jiangning Anhe Hospital', undefined]);
});
