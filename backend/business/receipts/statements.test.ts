/*
 * Checks the import of statement lines, the month's entry of unclaimed receipts and the settling
 * of one amount by hand. The first test calls importStatement directly, the others go over HTTP
 * through post. All share one backend and its store, so order matters: the receipts imported first
 * are among those that the second test enters, and the changed setting stays for the third.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import { isEqual } from 'lodash-es';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { flowOf, flowsIn } from './items';
import { importStatement } from './statements';

let backend: TestBackend;
// Months count from 0, so 5 is June and the backend's day is 3 June 2026. The limits in the second
// test depend on it.
beforeAll(async () => {
  // The third working day of a month.
  backend = await startBackend({ now: () => new Date(2026, 5, 3, 10) });
});
afterAll(() => backend.stop());

/**
 * Direct imports judge dates by this day and not by the backend's fixed clock; 2099-01-01 lies
 * after it.
 */
const at = { now: new Date(), by: 'user-wangqiang' };
const line = (transCode: string, more: object = {}) => ({
  ...{ transCode, transDate: '2026-05-29', transAmount: '1,200.50', custAccountName: '南京安和医疗集团有限公司' },
  ...more,
});

test('lines become receipts once, of whoever the payer has paid for; a wrong line refuses them all', () => {
  const { store } = backend;
  const before = flowsIn(store).length;
  // Cells without a format hold days as numbers.
  const lines = [line('a', { transDate: 46171 }), line('b', { currency: '人民币' }), line('a')];
  // The third line repeats the first within one import, so it is known by then. In the second
  // import all three are, listed in line order with the repeat.
  expect(importStatement(store, lines, at)).toEqual({ added: 2, known: ['a'] });
  expect(importStatement(store, lines, at)).toEqual({ added: 0, known: ['a', 'b', 'a'] });
  const [a, b] = ['a', 'b'].map((code) => flowsIn(store).find(({ transCode }) => transCode === code));
  expect(a).toMatchObject({
    transDate: '2026-05-29',
    transAmount: 1200.5,
    unVerifiedAmount: 1200.5,
    custId: 'cust1001',
  });
  expect(b).toMatchObject({ currency: 'CNY', verificationStatus: '2' });
  for (const wrong of [
    { transDate: '' },
    { transDate: '2026-02-30' },
    { transDate: '2099-01-01' },
    { transAmount: -1 },
    { transAmount: 'x' },
    { transCode: ' ' },
  ]) {
    // The wrong line stands second on purpose: the good line c has been added by then and has to
    // be undone.
    expect(() => importStatement(store, [line('c'), line('d', wrong)], at)).toThrow('422');
  }
  // Only a and b remain, whichever wrong line was tried.
  expect(flowsIn(store)).toHaveLength(before + 2);
});

/**
 * Gives both the HTTP status and the code in the body, as a refusal may show in either:
 * bankUnConfirm answers with code 400, settling by hand with status 422.
 */
const post = async (user: string, path: string, body: unknown = {}) => {
  const response = await fetch(`${backend.url}/api/rent/verificationManage/${path}`, {
    method: 'POST',
    headers: await backend.signIn(user),
    body: JSON.stringify(body),
  });
  return { status: response.status, ...((await response.json()) as { code: number; message: string; data: unknown }) };
};

test('receipts that nobody has claimed by the end of the month are entered once, by whoever may verify', async () => {
  // Counted before the call, since entering them changes their status.
  const unclaimed = flowsIn(backend.store).filter(
    ({ verificationStatus, transDate }) => verificationStatus === '2' && transDate < '2026-06-01',
  );
  expect((await post('zhangwei', 'bankUnConfirm')).status).toBe(403);
  expect(await post('wangqiang', 'bankUnConfirm')).toMatchObject({ code: 200, data: unclaimed.length });
  expect(await post('wangqiang', 'bankUnConfirm')).toMatchObject({ code: 200, data: 0 });

  const setting = backend.store
    .all('pm_param')
    .find(({ content }) => isEqual(content.formData.typeName, 'recoilManagementDate'));
  for (const [items, said] of [
    [[{ name: '01', shortName: '2' }], '月初前2个工作日才能进行未认款结转操作!'],
    [[], '请先维护参数“recoilManagementDate”'],
  ] as const) {
    // On the third working day a limit of 2 is exceeded, which gives the first sentence. Without
    // items there is no limit to read, which gives the second.
    const formData = { ...setting?.content.formData, items };
    backend.store.put('pm_param', { id: setting?.id, content: { formData } });
    const { code, message } = await post('wangqiang', 'bankUnConfirm');
    expect([code, message]).toEqual([400, expect.stringContaining(said)]);
  }
});

test('what is settled by hand books only what receipts are claimed for, once', async () => {
  const settle = (user: string) => post(user, 'verificationByIdBreak/receivable3term1');
  expect(await settle('zhangwei')).toMatchObject({ status: 403 });
  expect(await settle('wangqiang')).toMatchObject({ status: 200 });
  expect(flowOf(backend.store, 'inflow3term1')).toMatchObject({ verificationStatus: '1', verifiedAmount: 21_664.8 });
  // The claims were used up by the first success, so none is left to verify.
  expect(await settle('wangqiang')).toMatchObject({ status: 422 });
});
