/*
 * Runs the plan kinds through the steps a user takes: read the rows, change them, have them
 * checked, save them and generate the schedule. The first and the last test do so against the test
 * server, while the factoring test only needs the check. Notices are caught in the shared list
 * `said`, so each test also proves which messages appeared and in which order.
 */
import { adjustmentOf } from '@backend/business/loans/testing';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { type AgreedRow, adjusted } from '@/business/schedules';
import { addDate } from '@/core/dateUtil';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { FACTORING_PLAN, FINANCING, PRINCIPAL_PLAN } from './scheduleKinds';

const server = startServer();
const said: string[] = [];
const say = (text: unknown) => void said.push(String(text));
installNotices({ message: { success: say, warning: say, error: say } } as unknown as Notices);
// Without emptying the list, the messages of one test would show up in the exact comparison of the
// next.
afterEach(() => {
  said.length = 0;
  vi.restoreAllMocks();
});

test('the principal plan of a financing contract is checked, saved and made into its schedule', async () => {
  await server.signIn('wangqiang');
  onTestFinished(() => server.signIn());
  const formData = {
    financingAmount: 6_400_000,
    annualInterestRate: 3.6,
    startDate: '2026-01-01',
    dueDate: '2026-06-30',
  };
  server.backend.store.put('financing_contract_info', { id: 'fincontract', content: { formData } });
  const owner = { id: 'fincontract', collectionName: 'financing_contract_info' };
  // Nothing has been generated yet, so there is no schedule to read.
  expect((await FINANCING.read(owner))?.rentCells).toBeUndefined();
  const record = (await PRINCIPAL_PLAN.readRecord?.(owner)) ?? {};
  const [first = {}] = (await PRINCIPAL_PLAN.read(owner)) ?? [];
  // One row of 3,200,000 covers only half of the 6,400,000, so the check refuses it and leaves the
  // first notice.
  let rows: AgreedRow[] = [{ ...first, payDate: '2026-04-01', agreedPrincipal: 3_200_000 }];
  expect(PRINCIPAL_PLAN.refuses(rows, record, owner)).toBe(true);
  // `add` brings a row without a day; only that one gets the due date, and both now carry half of
  // the amount.
  rows = PRINCIPAL_PLAN.add(rows, record).map((row) => ({
    ...row,
    payDate: row.payDate || '2026-06-30',
    agreedPrincipal: 3_200_000,
  }));
  expect(PRINCIPAL_PLAN.refuses(rows, record, owner)).toBe(false);
  await PRINCIPAL_PLAN.save(owner, rows);
  expect(await PRINCIPAL_PLAN.generate(owner, record)).toBe(true);
  const stored = await FINANCING.read(owner);
  // Each payment is 3,200,000 plus interest for 90 days in a year of 360: 6,400,000 × 3.6% gives
  // 57,600, then the remaining 3,200,000 gives 28,800.
  expect(stored?.rentCells.filter(({ term }) => term > 0).map(({ currentRent }) => currentRent)).toEqual([
    3_257_600, 3_228_800,
  ]);
  expect(said).toEqual(['还本明细之和不等于融资金额', '生成成功!']);
});

test('a factoring loan is repaid to the cent, on days in their order', () => {
  const rows = [
    { payDate: '2026-06-01', agreedPrincipal: 600 },
    { payDate: '2026-05-01', agreedPrincipal: 400.01 },
  ];
  // The rows add up to 1000.01. Against 1000 the sum is at fault; against 1000.01 the sum holds
  // and the order of the days is refused instead.
  const refuses = (loanAmount: number) =>
    FACTORING_PLAN.refuses(rows, { loanAmount } as object, { id: '', collectionName: '' });
  expect([refuses(1000), refuses(1000.01)]).toEqual([true, true]);
  expect(said).toEqual(['还本明细之和不等于放款金额', '请按顺序维护支付日！']);
});

test('an adjusted contract keeps its terms before the adjustment, and repays the whole loan', async () => {
  await server.signIn('zhangwei');
  const id = adjustmentOf(server.backend, { loanId: 'loan2', adjDate: addDate(undefined, 5, 'days') });
  const kind = adjusted('loan2');
  const contract = { algTemplate: '0', rentalFrequency: '1', leasePeriod: 24 };
  const owner = { id, collectionName: 'contract_adjust_info', loanAmount: 9_600_000 };
  const rows = (await kind.read(owner)) ?? [];
  const [fixed = {}] = rows;
  const last = rows.at(-1) ?? {};
  // The first row lies before the adjustment and is fixed, so removing it leaves all 24 rows in
  // place.
  expect([kind.isFixed?.(fixed), kind.isFixed?.(last), kind.remove(rows, fixed).length]).toEqual([true, false, 24]);
  // A single cent less is enough for a refusal; the unchanged rows pass without a notice.
  const less = kind.change(rows, last, { agreedPrincipal: 399_999.99 });
  expect([kind.refuses(less, contract, owner), kind.refuses(rows, contract, owner)]).toEqual([true, false]);
  await kind.save(owner, rows);
  expect(await kind.generate(owner, contract)).toBe(true);
  expect(said).toEqual(['指定本金之和不等于融资金额!', '生成成功!']);
});
