/*
 * Takes waivers of late charges on contract5 through the workflow engine and checks what stays
 * open after each. The waivers build on each other in one store, so their order matters: each
 * expected figure rests on those before it.
 */
import { bookkeepingIn } from '@backend/business/receipts/bookkeeping';
import { openCharges } from '@backend/business/receipts/contractDebts';
import { findUser, signedIn } from '@backend/server/access';
import { save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, submit } from '@backend/workflow/engine';
import { isOpen, itemsOf, opinions } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Charge } from '@/business/collection/relief/records';
import { sumOf } from '@/core/money';
import { chargesOn, objectionToRelief } from './relief';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

/**
 * Makes the caller that the engine expects, and fails at once on an unknown name.
 */
function as(username: string) {
  const { store } = backend;
  const user = findUser(store, username);
  if (!user) throw new Error(`there is no user "${username}"`);
  return { store, user: signedIn(store, user, ''), now: new Date() };
}

test('what was waived isn’t owed any more, and no more is waived than is open at the end', () => {
  const { store } = backend;
  const open = openCharges(store, 'contract5');
  // Saves a request, starts its process and approves as the first taker of whichever item is open,
  // until none is left. The items are read anew in each round, as a submitted step may open the
  // next.
  const waive = (applyWaiveAmount: number, waiveDetailList?: Charge[]) => {
    const formData = { contractId: 'contract5', applyWaiveAmount, waiveDetailList };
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
  const charges = () => chargesOn(store, 'contract5', dayjs().format('YYYY-MM-DD'));
  // The whole amount falls on the last charge, and 0 on the others.
  const shares = (amount: number) =>
    charges().map((charge, at, { length }) => ({ ...charge, applyWaiveAmountItem: at === length - 1 ? amount : 0 }));
  const [newest] = charges().slice(-1);
  const objectionTo = (applyWaiveAmount: number, share: number) => {
    const formData = { contractId: 'contract5', applyWaiveAmount, waiveDetailList: shares(share) };
    return objectionToRelief({ content: { formData } }, store);
  };
  // The shares come to 2 where 3 is applied for.
  expect(objectionTo(3, 2)).toContain('合计');
  expect(objectionTo(5000, 5000)).toContain('最多');
  waive(2, shares(2));
  expect(charges().at(-1)?.planReceInst).toBe((newest?.planReceInst ?? 0) - 2);
  // Thirds of a yuan are waived in whole cents, also where a rent stands in two rows.
  const [oldest] = charges();
  // All three rows name the same rent. Rounded one by one they would come to 0.99; the running
  // total gives 0.33, 0.34 and 0.33, which is 1.
  const thirds = [1 / 3, 1 / 3, 1 / 3].map((applyWaiveAmountItem) => ({ ...(oldest as Charge), applyWaiveAmountItem }));
  waive(1, thirds);
  expect(charges()[0]?.planReceInst).toBe((oldest?.planReceInst ?? 0) - 1);
  // After 2 and 1 this takes all but 1, without shares.
  waive(open - 4);
  expect(openCharges(store, 'contract5')).toBe(1);
  // The sum that was open at the start is too much now that 1.00 is left.
  expect(() => waive(open)).toThrow('最多可减免1.00');
  expect(openCharges(store, 'contract5')).toBe(1);
  // The statement doesn't say that it was paid.
  const stated = bookkeepingIn(store, dayjs().format('YYYY-MM-DD')).filter(({ loanId }) => loanId === 'loan5');
  // A waiver is booked on the loan like a receipt, but mustn't count as collected.
  expect(sumOf(stated, 'collectedOverdueInterest')).toBe(0);
});
