/*
 * Calls the rent functions and two store actions on a test server, and checks what they answer
 * beside what the user is told. Both tests share the mocked notices. Within a test the order of
 * calls counts: the rows saved last, or the failure set last, decide what the next call gets.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import { dispatch } from '@/core/store';
import { startServer } from '@/testing';
import { createRent, hasRows, queryAgreedRepayMentById, saveAgreedRepayMent } from './index';

const server = startServer({ user: 'wutong' });
const [success, warning, error] = [vi.fn(), vi.fn(), vi.fn()];
installNotices({ message: { success, warning, error }, notification: { error } } as unknown as Notices);
// Forgets the calls only; the mocks stay installed for both tests.
beforeEach(() => vi.clearAllMocks());

const place = { id: 'quotation1010b', collectionName: 'quotation_collection' };
const generated = { quotationId: place.id, collectionName: place.collectionName, algTemplate: '11' };

test('rows are saved, then the schedule is made of them; a refusal never looks like one', async () => {
  const rows = (await queryAgreedRepayMentById(place)) ?? [];
  expect(rows.map(({ agreedRent }) => agreedRent)).toEqual([350_000, 650_000]);

  // Saving takes these rows without a complaint. The refusal comes when a schedule is to be made
  // of them.
  await saveAgreedRepayMent({ ...place, dataSource: rows.map((row) => ({ ...row, agreedRent: 9_000_000 })) });
  expect(await createRent(generated)).toBe(false);
  // Template "11" makes `createRent` put this advice in place of the server's own reason, which
  // the dispatch below still gets.
  expect(warning).toHaveBeenCalledWith('请重新维护约定还款明细!');
  // Whoever draws the schedule reads why there is none.
  const reply = await dispatch({ type: 'createRentTb/createRent', condition: place });
  expect([hasRows(reply), reply?.message]).toEqual([false, expect.stringContaining('第1期本金')]);

  await saveAgreedRepayMent({ ...place, dataSource: rows });
  expect(await createRent(generated)).toBe(true);
  expect(success).toHaveBeenCalledWith('生成还款计划成功!');

  // A save rejects after a failure, where a generation would tell the user and answer false.
  await server.backend.fail({ path: '/api/rent/saveAgreedRepayMent', status: 500 });
  await expect(saveAgreedRepayMent({ ...place, dataSource: rows })).rejects.toThrow();
});

test('a page hears of its schedule also when there was no answer', async () => {
  await server.backend.fail({ path: '/api/rent/createGrantRentByParams', status: 500 });
  const payload = { id: place.id, content: { formData: {} } };
  const callback = vi.fn();
  expect(await dispatch({ type: 'loan/creatRent', payload, callback })).toBe(false);
  expect(callback).toHaveBeenCalledWith(undefined);
  // Without an argument this lifts the failure, so the same payload gets its schedule now.
  await server.backend.fail();
  expect(await dispatch({ type: 'loan/creatRent', payload, callback })).toBe(true);
  expect(success).toHaveBeenCalledWith('租金表生成成功！');
});
