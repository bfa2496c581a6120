import { openCharges } from '@backend/business/receipts/contractDebts';
import { findUser, signedIn } from '@backend/server/access';
import { save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions } from '@backend/workflow/records';
import { afterAll, beforeAll, expect, test } from 'vitest';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

function as(username: string) {
  const { store } = backend;
  const user = findUser(store, username);
  if (!user) throw new Error(`there is no user "${username}"`);
  return { store, user: signedIn(store, user, ''), now: new Date() };
}

test('what was waived isn’t owed any more, and no more is waived than is open at the end', () => {
  const { store } = backend;
  const open = openCharges(store, 'contract5');
  const waive = (applyWaiveAmount: number) => {
    const formData = { contractId: 'contract5', applyWaiveAmount };
    const { id } = save(store, 'lpc_waive_info', { content: { formData } }, 'user-xulin');
    const [step] = start(as('xulin'), 'liquDamaRelief', { contractId: 'contract5', waiveUniqueId: id });
    for (;;) {
      const item = itemsOf(store, String(step?.processId)).find(isOpen);
      if (!item) return;
      const byId = String(item.takers[0]?.id);
      const said = { opinion: '同意', agree: 'yes', workDate: '' };
      opinions.put(store, { id: item.id, itemId: item.id, processId: item.processId, byId, ...said });
      submit(as(byId.replace('user-', '')), item, {}, { id: 'approve', name: '批准', isEarly: true });
    }
  };
  // One of its loans has a waiver under way.
  expect(() => start(as('xulin'), 'LPCWaive', { loanId: 'loan5b' })).toThrow();
  waive(open - 1);
  expect(openCharges(store, 'contract5')).toBe(1);
  expect(() => waive(open)).toThrow('422');
  expect(openCharges(store, 'contract5')).toBe(1);
});
