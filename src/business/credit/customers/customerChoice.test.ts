/*
 * Checks which customers a review offers, how marking them changes their rows, and when submitting
 * needs another account. The first two tests work on plain rows; the last puts a choice into the
 * test store, where onlineAccounts looks it up by applyId.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { CHOICE, FLOW } from '../records';
import { marked, onlineAccounts, reviewedCustomers } from './customerChoice';

const server = startServer();

const row = (custId: string, custRole: string, more = {}) => ({ custId, custRole, ...more });

test('a review offers each customer once, and whoever shares a limit without having one', () => {
  // Guarantee type '1' makes b and d guarantors, and b takes its guarantorCode as custCode. Of the
  // two rows for 'a' the first wins.
  const ofProcess = [
    row('a', '1'),
    row('b', '9', { guaranteeType: '1', guarantorCode: 'ZL2' }),
    row('c', '4', { guaranteeType: '2', custCode: 'ZL3' }),
    row('d', '9', { guaranteeType: '1' }),
    row('a', '1', { custName: 'again' }),
  ];
  // d also shares a limit, so its guarantor row gives way to this one. e drops out for having a
  // limitId, f for its role.
  const ofApplication = [row('d', '2'), row('e', '2', { limitId: 'limit1' }), row('f', '3')];
  expect(reviewedCustomers(ofProcess, ofApplication)).toEqual([
    row('a', '1'),
    row('b', '3', { guaranteeType: '1', guarantorCode: 'ZL2', custCode: 'ZL2' }),
    row('c', '4', { guaranteeType: '2', custCode: 'ZL3' }),
    row('d', '2'),
  ]);
});

test('customers who hand in nothing have no way of doing so', () => {
  const rows = [row('a', '1', { provideInfoType: '0' }), row('b', '1')];
  expect(marked(rows, ['a'], false)[0]).toMatchObject({ annualProvideInfo: '1', provideInfoType: ' ' });
  // Handing in again sets only the one field; the way that was chosen before stays.
  expect(marked(rows, ['a'], true)).toEqual([{ ...rows[0], annualProvideInfo: '0' }, rows[1]]);
});

test('whoever hands in online needs an account', async () => {
  const online = { annualProvideInfo: '0', provideInfoType: '0' };
  // Only a, d and e hand in online: b uses another way and c hands in nothing. Of these three, e
  // alone has an account chosen here.
  const annualCustomerChooseList = [
    row('a', '1', { ...online, custName: '甲' }),
    row('b', '1', { ...online, provideInfoType: '1' }),
    row('c', '1', { ...online, annualProvideInfo: '1' }),
    row('d', '1', { ...online, custName: '丁' }),
    row('e', '1', { ...online, custName: '戊', accountUserId: 'user-5' }),
  ];
  const content = { formData: { applyId: 'applyX', annualCustomerChooseList } };
  server.backend.store.put(CHOICE.collectionName, { content });
  const of = (more: object) => onlineAccounts({ applyId: 'applyX', onlineDocument: '1', ...more }, FLOW.review);
  const said = async (more: object) => (await of(more)).refuse?.[0];
  expect(await said({ onlineDocument: '0' })).toBeUndefined();
  expect(await said({ ClientMember: '' })).toBe('客户系统账号不存在');
  // The process knows the account of 'a' and e brings its own, which leaves d to be named.
  expect(await said({ ClientMember: 'user-1', custUniqueIds: 'a,x' })).toBe("请为'丁'创建系统账号");
  expect(await of({ ClientMember: 'user-1', custUniqueIds: 'a,d' })).toEqual({
    accounts: { ClientMember: 'user-1,user-5', custUniqueIds: 'a,d,e' },
  });
});
