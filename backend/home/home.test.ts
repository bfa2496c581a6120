/*
 * Checks who sees which rows in the panels of the home page, and what partners may do with
 * pictures. Requests go through the backend as a named user, while the store is written directly
 * where a test needs a certain state. All tests share one backend, so what one of them stores is
 * still there for the next.
 */
import { withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DueRow, Few, LimitRow } from '@/home/panels/table';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const ask = async <T>(user: string, panel: string): Promise<T> =>
  (await backend.ask(user, `GET /api/archive/home/${panel}`)).json() as Promise<T>;
/**
 * Due days that are still to come, or are today, have no overdue days above 0 and drop out. The
 * order of the panel stays.
 */
const late = async (user: string) =>
  (await ask<Few<DueRow>>(user, 'dues')).rows
    .filter(({ overdueDays }) => overdueDays > 0)
    .map(({ contractCode }) => contractCode);

/**
 * In the order of the panel, which `toEqual` compares as well. The slices below split it: the
 * first two codes, and the third.
 */
const ALL = ['F00080005', 'F00080015', 'F00070003'];

test.each([
  ['zhangwei', []],
  ['huangbo', ALL],
  ['zhoumin', ALL],
  ['tangli', ALL],
  // His own customer, and for the first collectors those whom nobody else calls.
  ['makai', ALL.slice(0, 2)],
  ['xulin', ALL.slice(2)],
  ['partner', ALL.slice(2)],
])('%s sees what is late of the own customers', async (user, codes) => {
  expect(await late(user)).toEqual(codes);
});

test('whoever takes over a customer finds its limits, though these name the former manager', async () => {
  const codes = async (user: string) =>
    (await ask<Few<LimitRow>>(user, 'limits')).rows.map(({ limitCode }) => limitCode);
  // Without this check the last one would prove nothing, as the limit might have been visible all
  // along.
  expect(await codes('zhangwei')).not.toContain('L0005');
  const { store } = backend;
  const customer = store.find('customer_basic_info', 'cust1004');
  if (!customer) throw new Error('The example customer is gone');
  // Just the customer changes hands; the limit itself is left as it was.
  store.put('customer_basic_info', withFields(customer, { primaryMG: 'user-zhangwei' }));
  expect(await codes('zhangwei')).toContain('L0005');
});

test('partners read the pictures that the firm shows to all, and put none there', async () => {
  const fields = { catalogId: 'upLoadImageForDebtor', typeName: 'png', name: 'a.png' };
  backend.store.put('webfs_file', { id: 'picture', uniqueId: 'picture', content: { formData: fields } }, 'user-admin');
  const read = await backend.ask('partner', 'GET /api/archive/document/id?collectionName=webfs_file&id=picture');
  expect(await read.json()).toMatchObject({ id: 'picture' });
  // The same fields as in the readable picture, so the refusal is about writing and not about the
  // catalogue.
  const documents = [{ content: { formData: fields } }];
  const written = await backend.ask('partner', 'POST /api/archive/documents?collectionName=webfs_file', documents);
  expect(written.ok).toBe(false);
});
