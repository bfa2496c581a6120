/*
 * Runs the checks and payouts for a manufacturer's projects, loans and fees against one started
 * backend. The tests share its store, so each reads its own documents by a key of its own: a
 * project id made of the amounts, the name of the case, or one known loan. The two table tests put
 * documents in, call a check directly and look at whether it throws. The last two follow money
 * further, through the payout into the schedule, and through the bank's answers into whether a fee
 * can be applied for.
 */
import { instructionsOf, PAYMENTS, recordResult } from '@backend/business/receipts/payments';
import { cellsInForce, storeSchedule } from '@backend/business/schedules/storedSchedules';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, need, publish, save } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import type { ProcessEnd } from '@backend/workflow/definition';
import { start } from '@backend/workflow/engine';
import { actingAs, agree } from '@backend/workflow/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { COLLECTED, PAID_OUT } from '@/business/manufacturers/records';
import type { Result } from '@/business/receipts/payments';
import { ALGORITHM } from '@/business/schedules/terms';
import { listIn } from '@/core/values';
import {
  areLoansComplete,
  CHARGE_APPLICATIONS,
  demandAccounts,
  demandCredit,
  payFees,
  payLoans,
  ZERO_RENTS,
} from './manufacturers';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const PROJECT = 'manufacturer:project_quotation_info';
const LOANS = 'manufacturer:contract_loan_info';

// The first row asks for 300,000 in all, which the limit of cust1007 has room for. The last asks
// for only 100,000, but on a day in 2099 when no limit is in force any more, so the refusal has to
// name the expiry and not the amount.
test.each<[lent: unknown[], refusal: string | undefined, on?: string]>([
  [[200_000, 100_000], undefined],
  // One below zero would make room for the other.
  [[50_000_000, -49_000_000], '金额须大于0'],
  [['二十万'], '金额须大于0'],
  [[50_000_000], '大于授信额度'],
  [[100_000], '到期', '2099-01-01'],
])('a project that lends %j is refused for: %s', (lent, refusal, on) => {
  const { store } = backend;
  // The amounts become part of the id, as in "project200000,100000", so the sum for one row never
  // takes in the quotations of another.
  const context = { projectUniqueId: `project${lent}`, manufacturerId: 'cust1007' };
  for (const principal of lent) store.put(PROJECT, { content: { formData: { ...context, principal } } });
  const handIn = () => demandCredit({ store, context, now: on ? new Date(on) : new Date() } as never);
  // A string given to toThrow need only be part of the message, so the rows hold just the telling
  // words.
  if (refusal) expect(handIn).toThrow(refusal);
  else expect(handIn).not.toThrow();
});

// In the third case 5000 and -4000 do add up to the 1000 that is lent, so only the check of each
// single amount can refuse it. In the last case the amounts agree, and only the project differs.
test.each<[what: string, loans: object[], paid: unknown[], refusal: string | undefined]>([
  ['what is lent', [{ loanAmount: 1000.5 }], [500.5, 500], undefined],
  ['more than that', [{ loanAmount: 1000 }], [1000, 1], '不等于实际投放金额'],
  ['one account at the cost of another', [{ loanAmount: 1000 }], [5000, -4000], '金额须大于0'],
  ['an amount that is no number', [{ loanAmount: '一千' }], [1000], '金额须大于0'],
  ['lessees of another project', [{ loanAmount: 1000, projectUniqueId: 'project2' }], [1000], '所选项目的承租人'],
])('accounts that get %s', (what, loans, paid, refusal) => {
  const { store } = backend;
  const context = { manufactureLoanId: what, projectUniqueId: 'project9', manufacturerId: 'cust1007' };
  for (const loan of loans) {
    // The row is spread last, so that a case can replace the project that the context names.
    store.put(LOANS, { content: { formData: { ...context, custId: 'cust1007', ...loan } } });
  }
  const lendAccount = paid.map((amountPayment) => ({ amountPayment }));
  store.put('contract_account_info', { content: { formData: { manufactureLoanId: what, lendAccount } } });
  const handIn = () => demandAccounts({ store, context });
  if (refusal) expect(handIn).toThrow(refusal);
  else expect(handIn).not.toThrow();
});

test('a loan whose rents are imported is paid with them, and with what is due at the payout', () => {
  const { store } = backend;
  const context = { manufactureLoanId: 'imported', projectUniqueId: 'project9', manufacturerId: 'cust1007' };
  const quotation = store.put(PROJECT, {
    content: { formData: { principal: 1000, leasePeriodStr: '12', algTemplate: ALGORITHM.imported } },
  });
  // The loan counts as validated from the start, so the first answer of isComplete is false only
  // for want of rents.
  const own = { custId: 'cust1007', projectQuotationUniqueId: quotation.id, loanAmount: 1000, _isValidate: true };
  const loan = store.put(LOANS, { status: 'NEW', content: { formData: { ...context, ...own } } });
  const accounts = { manufactureLoanId: 'imported', lendAccount: [{ amountPayment: 1000 }] };
  store.put('contract_account_info', { content: { formData: accounts } });
  // payLoans hands each loan the rows that carry its id, hence the id of the loan just stored.
  const marginList = [{ loanId: loan.id, collectOrExpend: COLLECTED, marginCollectAmount: 50 }];
  store.put(ZERO_RENTS, { content: { formData: { manufactureLoanId: 'imported', marginList } } });
  const record = store.put('flow_business_record', { content: { formData: context } });
  const pay = () => store.together(() => payLoans({ outcome: 'approved', context, store, record, now: new Date() }));
  const isComplete = () => areLoansComplete(store, context, { processDefinitionId: '', actDefId: '' });
  expect(isComplete()).toBe(false);
  // With no rows imported the payout is refused. The same call succeeds below, once the schedule
  // is stored.
  expect(pay).toThrow('导入');
  const rents = [{ term: 1, payDate: '2099-01-31', currentRent: 1010, principal: 1000, interest: 10 }];
  storeSchedule(store, loan, { rentCells: rents });
  expect(isComplete()).toBe(true);
  pay();
  // Three rows are expected: the 50 due at the payout, the one rent of 1010, and the totals of
  // both columns.
  const total = { currentRent: 1010, chargeAmount: 50 };
  expect(cellsInForce(store, loan.id)).toMatchObject([{ chargeAmount: 50 }, ...rents, total]);
});

test('a manufacturer gets the fee of a loan once that was paid out, and anew if the bank has cancelled it', () => {
  const { store } = backend;
  const now = new Date();
  const as = (username: string) => actingAs(store, username, now);
  agree(as('gaofei'), 'process9');
  const chargeList = [{ uniqueId: 'fee', collectOrExpend: PAID_OUT, chargeAmount: 1000 }];
  // This is the one fee in the test. It counts as open because it is to be paid out and is above
  // zero.
  changeInPlace(store, LOANS, 'loan9', { chargeList });
  const begin = () => start(as('zhangwei'), 'manufactureChargeApproval', { loanIds: 'loan9' });
  const answer = (payment: Stored | undefined, result: Result) => {
    const [{ uniqueId: instructionId = '' } = {}] = instructionsOf(need(payment));
    recordResult(store, { paymentId: need(payment).id, instructionId, result }, { now });
  };
  const payout = store.all(PAYMENTS).find(({ content }) => listIn<string>(content.formData.loanIds).includes('loan9'));
  answer(payout, '1');
  // Fees are looked for before the payout is checked, so this message also shows that the fee was
  // found open.
  expect(begin).toThrow('借据CS0001尚未放款成功');
  answer(payout, '0');

  const application = save(store, CHARGE_APPLICATIONS, { content: { formData: { accountName: '拓研' } } });
  const context = { manufactureChargeId: application.id, loanIds: 'loan9', chargeIds: 'fee' };
  payFees({ outcome: 'approved', context, store, record: { id: 'process' }, now } as ProcessEnd);
  // Only released applications mark their fees as taken, so the refusal below depends on this
  // step.
  publish(store, CHARGE_APPLICATIONS, need(store.find(CHARGE_APPLICATIONS, application.id)));
  expect(begin).toThrow('未申请费用');
  // The last payment is the one payFees has just recorded. Once it is cancelled, its application
  // no longer holds the fee.
  answer(store.all(PAYMENTS).at(-1), '2');
  expect(begin).not.toThrow();
});
