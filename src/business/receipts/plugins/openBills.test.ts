/*
 * Runs the query hook on made-up rows, with a fake lookup instead of the server. The hook writes
 * into the rows it gets, so `left` builds new ones for each case and the results can't leak from
 * one to the next.
 */
import { expect, test } from 'vitest';
import type { AfterQueryCall, PluginServices } from '@/engine/rules/pluginContract';
import type { ListRow } from '@/lists/contract';
import { afterQuery } from './openBills';

const run = (response: object[], strict: object) =>
  afterQuery.billUninvoicedAmount?.({ response } as AfterQueryCall, { strict } as PluginServices);

// Of 100.1 planned, 33.4 invoiced leaves 66.7, 200 leaves 0 and an unknown amount leaves 100.1.
// The second row has another `makeInvoiceType`, so it stays without a result.
test('a bill owes what is not invoiced yet; one whose invoices are unknown keeps its amounts open', async () => {
  const bill = { makeInvoiceType: '00', planCollectAmount: 100.1 };
  const rows = (): ListRow[] => [{ ...bill }, { ...bill, makeInvoiceType: '01' }];
  const answering = (invoiceMoneyBillApply: unknown) => ({
    getDocumentBySqlCode: async () => ({ invoiceMoneyBillApply }),
  });
  const left = async (applied: unknown) => {
    const response = rows();
    await run(response, answering(applied));
    return response.map(({ UnInvoiceMoneyBillApply }) => UnInvoiceMoneyBillApply);
  };
  const unplanned = [{ makeInvoiceType: '00', planCollectAmount: null }];
  await run(unplanned, answering(undefined));
  expect(unplanned).toMatchObject([{ UnInvoiceMoneyBillApply: 0 }]);
  expect([await left(33.4), await left(200), await left(undefined)]).toEqual([
    [66.7, undefined],
    [0, undefined],
    [100.1, undefined],
  ]);

  const response = rows();
  const failing = { getDocumentBySqlCode: () => Promise.reject(new Error('no answer')) };
  await expect(run(response, failing)).rejects.toThrow();
  expect(response[0]).not.toHaveProperty('UnInvoiceMoneyBillApply');
});
