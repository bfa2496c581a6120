/*
 * Runs claims on one receipt against a test server, signing in as one user after another. Each
 * step sends the whole list of claims and builds on what the steps before it stored, so their
 * order matters. Importing the model for its effect alone lets `dispatch` find it.
 */
import type { Stored } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import { expect, test } from 'vitest';
import { dispatch } from '@/core/store';
import { startServer } from '@/testing';
import './models/verificationManage';
import type { ItemDocument } from './records';
import type { DetailRow } from './verifying';

const server = startServer();
const flowid = 'inflow2term10';

/** What each has claimed of the receipt. */
const claims = () =>
  (server.backend.store.all('verficationItem_collection') as readonly unknown[] as readonly ItemDocument[])
    .filter(({ content }) => content.formData.flowid === flowid)
    .map(({ createdUserId, content }) => [createdUserId, content.formData.thisCollectAmount])
    .sort();

test('a colleague’s claim is sent along unchanged, and changed by finance and who looks after the customer alone', async () => {
  const say = async (username: string, thisCollectAmount: number, other?: number) => {
    await server.signIn(username);
    const due = { loanId: 'loan2', debtId: 'receivable2term10', amountType: '1', thisCollectAmount };
    const confirmList = [due, ...(other ? [{ remark: '押金', thisCollectAmount: other }] : [])] as DetailRow[];
    await dispatch({ type: 'verificationManage/manualVerification', payload: { flowid, confirmList } });
  };
  const { store } = server.backend;
  const customer = store.find('customer_basic_info', 'cust1002') as Stored;
  // Emptied before anyone claims, so that no one gets rights over the customer through this field.
  store.put('customer_basic_info', withFields(customer, { assistMG: '' }));
  await say('wangqiang', 1000);
  await expect(say('huangbo', 500)).rejects.toThrow('王强已认款1,000.00');
  await expect(say('huangbo', 0)).rejects.toThrow('王强已认款1,000.00');
  // The first claim goes along at its full 1000 and stays with its owner; only the 200 is stored
  // for the sender.
  await say('huangbo', 1000, 200);
  expect(claims()).toEqual([
    ['user-huangbo', 200],
    ['user-wangqiang', 1000],
  ]);
  await say('zhangwei', 800);
  // The 200 was left out of the list before, yet still stands: sending 100 in its place is
  // refused.
  await expect(say('zhangwei', 800, 100)).rejects.toThrow('黄波已认款200.00');
  await say('chenjing', 700, 100);
  expect(claims()).toEqual([
    ['user-chenjing', 100],
    ['user-chenjing', 700],
  ]);
});
