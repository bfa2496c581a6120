/*
 * Runs two rules of linkCalc with calls and services cut down to a few members, hence the casts
 * through unknown. The agency fees are written into the form, so `fees` catches what the page's
 * change handler is given and returns those values in the order in which they were written. The
 * sum of a settlement is what its rule returns, and is compared directly.
 */
import { expect, test } from 'vitest';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc } from './fees';

/**
 * Prices come as numbers and as text: '8000' is expected back as the number 8000.
 */
const TERMS = {
  eachCost: 30_000,
  preserveCost: '8000',
  secondCost: 20_000,
  restartTheCost: 5000,
  secondCostRatio: 900,
};

/** The fees of an agency, where the firm has those engagements on record. */
async function fees(litigiousStage: string, engagements: string[] = [], caseOver?: string, terms: object = TERMS) {
  let written: object = {};
  const page = { props: {}, getFormData: () => ({}), formChangeHandler: (values: object) => (written = values) };
  const strict = {
    getDocuments: async () => engagements.map((uniqueId) => ({ uniqueId, content: { formData: {} } })),
    getDocumentsBySqlCodeAndNotPage: async () => [{ caseOver }],
  };
  const call = {
    formData: { litigiousStage, ...terms },
    refData: { _rootComponent: page },
    auditFormData: { uniqueId: 'own' },
  };
  await linkCalc.litigationAgencyFee?.(call as unknown as ProcessorCall, { strict } as unknown as PluginServices);
  return Object.values(written);
}

test('a law firm that has worked on the debtor before costs less, and changing its record is no second engagement', async () => {
  expect(await fees('1')).toEqual([30_000, 8000]);
  expect(await fees('1', ['own'])).toEqual([30_000, 8000]);
  // 'own' is the id in auditFormData and doesn't count, 'earlier' does. Without caseOver '01' both
  // fees are secondCost, 20,000.
  expect(await fees('1', ['own', 'earlier'])).toEqual([20_000, 20_000]);
  expect(await fees('1', ['earlier'], '01')).toEqual([5000, 5000]);
  expect(await fees('2')).toEqual([900, 900]);
  expect(await fees('3')).toEqual([0, 0]);
  expect(await fees('1', [], '', {})).toEqual([0, 0]);
});

test('a settlement as a whole is the sum of its parts', async () => {
  const rows = [
    ['4', 100.5],
    ['4', '200'],
    ['5', 70],
  ].map(([waysOfResslution, causeOfBankruptcy]) => ({
    content: { formData: { waysOfResslution, causeOfBankruptcy } },
  }));
  const services = { strict: { getDocuments: async () => rows } } as unknown as PluginServices;
  const params = { litigationUniqueId: 'case', waysOfResslution: 'way' };
  const sum = (way: string) =>
    linkCalc.compromiseAmountSum?.({ params, formData: { case: 'case5', way } } as unknown as ProcessorCall, services);
  // 100.5 and '200' make 300.5, while the 70 stays out because its way is '5'. Way '4' is itself a
  // part, so nothing is summed for it.
  expect([await sum('1'), await sum('4')]).toEqual([300.5, undefined]);
});
