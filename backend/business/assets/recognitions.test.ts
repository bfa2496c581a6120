import { findUser, signedIn } from '@backend/server/access';
import { startBackend, type TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { severalOf } from '@backend/workflow/several';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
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
  expect(() => begin(4)).toThrow();
  expect(() => begin(-3)).toThrow();
  const [step] = begin(0);
  const rows = severalOf(store, CLASSIFIED, step?.processId).map((one) => rowOf(store, one));
  expect(rows.find(({ loanId }) => loanId === 'loan5')).toMatchObject({
    lastRiskType: '2',
    uniqueIdLast: 'recognition5',
  });
  expect(() => begin(0)).toThrow();
});
