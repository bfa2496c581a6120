import { findUser, signedIn } from '@backend/server/access';
import { startBackend, type TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { severalOf } from '@backend/workflow/several';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { LETTERS } from './letters';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('what a customer owes is told to nobody but whoever owes or secures it', async () => {
  const { store } = backend;
  const user = findUser(store, 'xulin');
  if (!user) throw new Error('there is no collector');
  const acting = { store, user: signedIn(store, user, ''), now: new Date() };
  const [step] = start(acting, 'JoxWaive', { custIdList: 'cust1005' });
  const [letter] = severalOf(store, LETTERS, step?.processId);
  const { info = [], ...about } = letter?.content.formData ?? {};
  const change = async (recipients: object[]) => {
    const request = `PUT /api/contract/document?collectionName=${LETTERS.collection}&id=${letter?.id}`;
    return (await backend.ask('xulin', request, { formData: { ...about, info: recipients } })).status;
  };
  const moved = info.map((one) => ({ ...one, address: '南京市玄武区中山路1号', Select: true }));
  const stranger = { custId2: 'cust1001', custName2: '江宁安和医院有限公司', role: '2', Select: true };
  expect([await change(moved), await change([...info, stranger])]).toEqual([200, 422]);
});
