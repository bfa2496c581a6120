/*
 * Runs the contract process of one limit directly against the store of a test back end: begun,
 * refused while it runs, aborted, and begun again once the limit has another guarantee. The steps
 * build on each other, so their order matters.
 */
import { expect, test } from 'vitest';
import { findUser, signedIn } from '../access';
import type { Stored } from '../contract';
import { startBackend } from '../testing';
import { save, withFields } from '../versions';
import { start, stop } from './engine';

test('a limit has one list of contracts, which grows with its guarantees and is drawn up once at a time', async () => {
  const { store, stop: end } = await startBackend();
  const zhaolei = findUser(store, 'zhaolei');
  if (!zhaolei) throw new Error('zhaolei has left');
  const acting = { store, user: signedIn(store, zhaolei, ''), now: new Date() };
  const begin = () => start(acting, 'contractAccessoryProcess', { creditUniqueId: 'limit1' });
  // Reads the store anew at each call, so that `parties` and `codes` show what the latest start
  // has written.
  const listed = () => {
    const { contractList } = (store.find('contract_accessory_list', 'accessorylist1') as Stored).content.formData;
    return contractList as { traderDisplay: string; contractCode: string }[];
  };
  const parties = () => listed().map(({ traderDisplay }) => traderDisplay);
  const codes = () => listed().map(({ contractCode }) => contractCode);

  const before = parties();
  const [step] = begin();
  // The couple has signed one contract for both.
  expect(parties()).toEqual(before);
  // Passed uncalled, so that `expect` can catch the error: the first process is still running for
  // this limit.
  expect(begin).toThrow('正在签订');
  // Without this the start further down would be refused as well.
  if (step) stop(acting, step, 'aborted', { id: 'abort', name: '取消' });

  const limit = store.find('limit_credit_info_res', 'limit1') as Stored;
  const guarantees = limit.content.formData.guarantees as object[];
  const added = { guarantorId: 'person2003', guarantorName: '孟强', guarantorType: 'person', guaranteeType: '1' };
  // The earlier guarantees go in again along with the new one, as the field holds the whole list.
  save(store, 'limit_credit_info_res', withFields(limit, { guarantees: [...guarantees, added] }));
  begin();
  expect(parties()).toEqual([...before, '孟强']);
  // The new contract stands last and counts on within its letter: G03 follows G02, while the
  // earlier codes stay as they were.
  expect(codes()).toEqual(['F0001G01', 'F0001G02', 'F0001M01', 'F0001P01', 'F0001G03']);
  await end();
});
