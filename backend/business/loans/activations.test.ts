/*
 * Runs activate against a started backend and reads back the loan, its schedule, its receivable
 * and the note in its contract. A second payment then has to be refused for want of room.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { startBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { activate } from './activations';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

test('a payment becomes a loan with schedule and receivable; what was held back counts as paid', () => {
  const { store } = backend;
  // The charge is held back and the deposit isn't, so only the 8,000 count as collected below.
  // Interest is 800,000 × 7.2 % × 90 / 360 = 14,400, which makes the rent 814,400.
  const payout = {
    contractId: 'contract3',
    amount: 800_000,
    date: '2027-02-01',
    charges: [{ chargeType: '1', chargeAmount: 8000, ifDeduct: '1' }],
    deposits: [{ marginCollectAmount: 5000, ifDeduct: '0' }],
    requestId: 'request',
    more: { agreedRepayMent: [{ term: 1, payDate: '2027-05-02', agreedPrincipal: 800_000 }] },
  };
  const loan = activate(store, payout, 'user-huangbo');
  expect(loan.status).toBe('RELEASE');
  expect(loan.content.formData).toMatchObject({
    activationNo: '3',
    contractCode: 'F00070003',
    custId: 'cust1003',
    annualInterestRate: 7.2,
  });
  expect(scheduleDocumentOf(store, loan.id)?.status).toBe('RELEASE');
  // 90 days at 7.2 %.
  expect(receivableOf(store, loan.id)?.content.debt).toMatchObject([
    { planCollectAmount: 8000, collectedAmount: 8000 },
    { planCollectAmount: 5000, collectedAmount: 0 },
    { planCollectAmount: 814_400, collectedAmount: 0, planCollectDate: '2027-05-02' },
  ]);
  expect(store.find('contract_main_info', 'contract3')?.content.formData.loanNumsCommitId).toContain(loan.commitId);
  // The first payment used up what was left of the contract, so even 0.01 is too much. The message
  // names the whole amount of the contract, not the rest.
  expect(() => activate(store, { ...payout, amount: 0.01 })).toThrow('3,000,000.00');
});
