/*
 * The rules that follow from the amount of a payment are run here against documents held in memory
 * and notices caught by mocks. A case compares the result of a rule and how often the user was
 * told something. The mocks are shared by all cases, so a test clears the one it counts before it
 * runs the rule.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc } from './payments';

const message = { error: vi.fn(), warning: vi.fn() };
const charges = (chargeAmount: number) => [{ chargeType: '1', chargeAmount }];
/**
 * The agreed fee is 1000, and 300 of it is charged already. The second invoice has no charges at
 * all and must add nothing to that.
 */
const documents: Record<string, FormValues[]> = {
  contract_main_info_res: [{ chargeList: charges(1000) }],
  contract_invoice_info_res: [{ chargeList: charges(300) }, {}],
};
const getDocuments = vi.fn(async ({ collectionName }: { collectionName: string }) =>
  (documents[collectionName] ?? []).map((formData) => ({ content: { formData } })),
);
const services = { message, strict: { getDocuments } } as unknown as PluginServices;
const run = (name: string, formData: FormValues, params?: unknown) =>
  linkCalc[name]?.({ formData, params } as unknown as ProcessorCall, services);

// Of 10,000 in total, 2000 is taken. A payment of 4000 bears 1000 × 4000 / 10,000 = 400. One of
// 8000 uses up the rest and bears what isn't charged yet, 1000 − 300 = 700. One of 9000 would
// reach 11,000, so the old 5 stays and a warning is given.
test.each([
  ['a share', 4000, 400, 0],
  ['what is left of it with the last payment', 8000, 700, 0],
  ['nothing new where not enough is left', 9000, 5, 1],
])('a payment bears %s of the factoring fee', async (_, NowAmount1, fee, warnings) => {
  message.warning.mockClear();
  const formData = {
    ...{ singleFactorProtocolCode: 'F1', transferPaymentSum: 10_000, NowAmount1 },
    invoiceInfo: [{ invoicedFactorAmount: 2000 }],
    chargeList: [...charges(5), { chargeType: '2', chargeAmount: 7 }],
  };
  // The charge of type "2" keeps its 7 in each case, also when the fee changes.
  expect(await run('drawdownFactoringFee', formData)).toMatchObject([{ chargeAmount: fee }, { chargeAmount: 7 }]);
  expect(message.warning).toHaveBeenCalledTimes(warnings);
});

test('without its code an agreement has no fee, and nobody else’s', async () => {
  // The test above has called this mock. Clearing forgets those calls but keeps the answers.
  getDocuments.mockClear();
  const formData = { transferPaymentSum: 100, NowAmount1: 50, chargeList: charges(5) };
  expect(await run('drawdownFactoringFee', formData)).toEqual(charges(5));
  expect(getDocuments).not.toHaveBeenCalled();
});

const NET = { loanAmount: 'loan', marginList: 'margins', chargeList: 'charges' };
/**
 * Only the deposit marked "1" is held back: 1000 − 100 − 20 leaves 880, not 830.
 */
const margins = [
  { marginCollectAmount: 100, ifDeduct: '1' },
  { marginCollectAmount: 50, ifDeduct: '0' },
];
const PLAN = { grantPlan: 'plan', selledReceivables: 'sold' };
const plan = [{ payAmount: 300 }, { payAmount: 200 }];

test.each<[rule: string, form: FormValues, params: object, result: unknown]>([
  ['netDrawdownAmount', { loan: 1000, margins, charges: [{ chargeAmount: 20, ifDeduct: '1' }] }, NET, 880],
  ['netDrawdownAmount', { loan: 1000, charges: [{ chargeAmount: 20, ifDeduct: '1' }] }, NET, 980],
  ['netDrawdownAmount', { loan: 1000, margins, charges: [{ chargeAmount: 1000, ifDeduct: '1' }] }, NET, ''],
  ['plannedPaymentTotal', { plan, sold: 500 }, PLAN, 500],
  ['plannedPaymentTotal', { plan, sold: 400 }, PLAN, ''],
])('%s of %j', (rule, formData, params, result) => {
  message.error.mockClear();
  // These two rules answer without a promise, so nothing is awaited. A refusal is '' together with
  // exactly one error.
  expect(run(rule, formData, params)).toBe(result);
  expect(message.error).toHaveBeenCalledTimes(result === '' ? 1 : 0);
});
