/*
 * Takes one deduction from the deposit of loan2 through the workflow: begun, submitted, refused at
 * the next step because rent came in meanwhile, sent back and opened anew. Everything runs on one
 * shared backend, and each step needs what the one before left in the store, so their order
 * matters. Amounts are put straight into the stored request instead of being sent with a form.
 */
import type { Stored } from '@backend/server/contract';
import { startBackend, type TestBackend } from '@backend/testing';
import { openAnew, start, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions, type WorkItem } from '@backend/workflow/records';
import { sendBack } from '@backend/workflow/returns';
import { actingAs } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { DEDUCTIONS, objectionToDeduction } from './deductions';
import { book, depositLeft, receivableOf } from './receivables';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const RENT = 'receivable2term11';

const as = (username: string) => actingAs(backend.store, username);
const begin = () => {
  const [step] = start(as('wangqiang'), 'marginDeduction', { loanId: 'loan2' });
  if (!step) throw new Error('nothing began');
  return step;
};
const requestOf = ({ processId }: WorkItem): Stored => {
  const { store } = backend;
  const id = String(store.find('flow_business_record', processId)?.content.formData.maginUniqueId);
  return store.find(DEDUCTIONS, id) as Stored;
};
const left = () => depositLeft(receivableOf(backend.store, 'loan2') as never, undefined);

test('what came in meanwhile is no longer deducted, and the deposit stays as it was', () => {
  const { store } = backend;
  const step = begin();
  expect(begin).toThrow('抵扣或退还流程中');
  const request = requestOf(step);
  // Works on a copy, so the stored request changes only once this is put back. A total other than
  // the amount makes the sum disagree with the single row.
  const taken = (amount: number, total = amount) => {
    const deductList = [{ id: RENT, thisCollectAmount: amount }];
    const formData = { ...request.content.formData, deductList, operateMoneyOk: total };
    return { ...request, content: { formData } };
  };
  // 1,000 fits; a total of 10 doesn't match its row, 0 deducts nothing, 480,000.01 is a cent more
  // than the deposit, and -1 is below zero.
  const objections = [taken(1000), taken(1000, 10), taken(0), taken(480_000.01), taken(-1)].map((one) =>
    objectionToDeduction(one, store),
  );
  expect(objections.map((one) => one?.split(' / ')[0])).toEqual([
    undefined,
    '抵扣合计与明细不一致',
    '请填写抵扣金额',
    expect.stringContaining('最多可抵扣'),
    expect.stringContaining('最多可抵扣'),
  ]);

  store.put(DEDUCTIONS, taken(428_000));
  const forward = { id: 'submit', name: '提交', url: 'submit', isEarly: true };
  submit(as('wangqiang'), step, {}, forward);
  // With 400,000 received, 28,000 of the 428,000 is still open, so the amount that passed at the
  // first step is too much at the second.
  const item = { itemId: 'received', amountType: '1', thisCollectAmount: 400_000 };
  book(store, 'loan2', { [RENT]: item });
  const next = itemsOf(store, step.processId).at(-1) as WorkItem;
  const said = { opinion: '同意。', agree: 'yes', workDate: '' };
  opinions.put(store, { id: next.id, itemId: next.id, processId: next.processId, byId: 'user-tangli', ...said });
  expect(() => store.together(() => submit(as('tangli'), next, {}, forward))).toThrow('最多可抵扣28,000.00');
  expect(left()).toBe(480_000);

  // Returned, it says what is still owed.
  sendBack(as('tangli'), next, { to: step.id, advice: '' });
  openAnew(as('wangqiang'), String(itemsOf(store, step.processId).find(isOpen)?.id));
  // Fresh figures are laid over the old row: the open amount drops to 28,000, while the 428,000
  // once filled in stays until somebody changes it.
  const { deductList } = requestOf(step).content.formData;
  expect(deductList).toContainEqual(
    expect.objectContaining({ id: RENT, unCollectedAmount: 28_000, thisCollectAmount: 428_000 }),
  );
});
