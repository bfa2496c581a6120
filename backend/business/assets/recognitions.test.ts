/*
 * Starts recognitions on a backend with the example data and checks which quarters are refused and
 * which loans are taken up. The steps share one store, so their order counts: the write-off has to
 * be booked before the start that succeeds, and the repeated start has to follow it.
 */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { book, receivableOf } from '@backend/business/receipts/receivables';
import { findUser, signedIn } from '@backend/server/access';
import { startBackend, type TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { severalOf } from '@backend/workflow/several';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import { CLASSIFIED, rowOf } from './recognitions';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('the assets of a quarter are classified once, beside what was said of them before', () => {
  const { store } = backend;
  const user = findUser(store, 'lina');
  if (!user) throw new Error('there is no user');
  const begin = (months: number) => {
    const recognitionDate = dayjs().add(months, 'month').format('YYYY-MM-DD');
    return start({ store, user: signedIn(store, user, ''), now: new Date() }, 'assetsRecognitionProcess', {
      recognitionDate,
    });
  };
  // Four months ahead is always a later quarter; one month ahead could still be the present one.
  expect(() => begin(4)).toThrow();
  // The examples hold approved classes for the quarter of three months ago.
  expect(() => begin(-3)).toThrow();
  // What was written off is owed, but no asset any more.
  const open = openRentsOf(receivableOf(store, 'loan5b'));
  // Each open rent gets one item over its whole open amount, keyed by the rent's id.
  const writtenOff = open.map(({ id, openAmount }) => {
    const item = { itemId: `off${id}`, amountType: AMOUNT_TYPE.writtenOff, thisCollectAmount: openAmount };
    return [id, { ...item, thisCollectDate: '2026-01-01', reverseState: '0' }] as const;
  });
  book(store, 'loan5b', Object.fromEntries(writtenOff));
  const [step] = begin(0);
  const rows = severalOf(store, CLASSIFIED, step?.processId).map((one) => rowOf(store, one));
  expect(rows.find(({ loanId }) => loanId === 'loan5')).toMatchObject({
    lastRiskType: '2',
    uniqueIdLast: 'recognition5',
    // A part of the eighth rent was paid.
    remainingPrincipal: 1_670_200,
  });
  expect(rows.some(({ loanId }) => loanId === 'loan5b')).toBe(false);
  // Nothing is approved yet; the process begun above is still running, and that alone blocks the
  // quarter.
  expect(() => begin(0)).toThrow();
});
