/*
 * Plays one contract through being voided and revived against a real test backend, and watches
 * what its limit has free after each call. The calls share one store and build on each other, so
 * their order matters: first a running process blocks the contract, then the processes are ended,
 * then the state goes back and forth. At the end a reversed receipt revives the contract without a
 * call to the route.
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { reverseEntries } from '@backend/business/accounting/reversals';
import { changeInPlace } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { runningRecords } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { BOOKED } from '@/business/accounting/records';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('a voided contract frees its limit, once, and takes it up again when it is revived', async () => {
  const { store } = backend;
  // Gives the status, the amount the limit has free after the call, and either true or the Chinese
  // half of the error message, which stands before the slash.
  const change = async (user: string, contract: string, state: string) => {
    const response = await backend.ask(user, `POST /api/contract/contractState/${contract}`, { state });
    const free = store.find('limit_credit_info_res', 'limit6')?.content.formData.availableAmount;
    return [response.status, free, response.ok || (await response.json()).message.split(' / ')[0]];
  };
  expect(await change('chenjing', 'main/contract6', '0')).toEqual([
    422,
    0,
    '该合同正在流程中，不能变更：保证金退还流程，当前处理人王强',
  ]);
  // Takes every running process out of the way, or the calls below would be refused like the one
  // above.
  for (const { content, ...record } of runningRecords(store)) {
    store.put('flow_business_record', { ...record, content: { ...content, flowState: 'H' } });
  }
  // The entries are awaited one after the other, so each sees what the last one left. Voiding
  // frees 2,400,000, a second voiding is refused and frees nothing more, reviving brings the free
  // amount back to 0. The accessory contract at the end leaves the limit alone.
  expect([
    await change('gaofei', 'main/contract6', '0'),
    await change('chenjing', 'main/contract1', '0'),
    await change('chenjing', 'main/contract6', '0'),
    await change('chenjing', 'main/contract6', '0'),
    await change('chenjing', 'main/contract6', '1'),
    await change('gaofei', 'main/contract6', '1'),
    await change('chenjing', 'accessory/accessory6', '0'),
  ]).toEqual([
    [403, 0, expect.anything()],
    [422, 0, expect.stringMatching(/^该合同尚有未收款项[\d,.]+，不能作废$/)],
    [200, 2_400_000, true],
    [422, 2_400_000, '该合同的状态已变更，请重新查询'],
    [403, 2_400_000, expect.anything()],
    [200, 0, true],
    [200, 0, true],
  ]);

  // The last rent was booked back: it is owed again, whoever has drawn on the limit since.
  await change('chenjing', 'main/contract6', '0');
  // The limit shrinks while the contract is void. Taking up 2,400,000 again then exceeds the total
  // of 1,000,000, and the free amount is expected to stop at 0 instead of falling to -1,400,000.
  changeInPlace(store, 'limit_credit_info', 'limit6', { totalLimitAmount: 1_000_000 });
  const paid = entriesIn(store).filter(
    ({ content: { formData } }) => formData.loanId === 'loan6' && formData.functionName === BOOKED.collected,
  );
  reverseEntries(store, [String(paid.at(-1)?.id)], dayjs().format('YYYY-MM-DD'), { now: new Date(), by: 'x' });
  expect(store.find('contract_main_info_res', 'contract6')?.content.formData.state).toBe('1');
  const { usedAmount, availableAmount } = store.find('limit_credit_info_res', 'limit6')?.content.formData ?? {};
  expect([usedAmount, availableAmount]).toEqual([2_400_000, 0]);
});
