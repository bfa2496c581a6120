/*
 * Runs the rule on plain rows, with the server's answer replaced by a function, and looks at the
 * amounts it writes into them.
 */
import { expect, test, vi } from 'vitest';
import type { AfterQueryCall, PluginServices } from '@/engine/rules/pluginContract';
import { afterQuery } from './openBills';

/**
 * The rule gets only `response` and one method of `strict`. The casts hide this, so a rule that
 * needs more has to be given it here.
 */
const run = (response: object[], getDocumentsBySqlCodeAndNotPage: () => Promise<unknown>) =>
  afterQuery.billUninvoicedAmount?.(
    { response } as AfterQueryCall,
    { strict: { getDocumentsBySqlCodeAndNotPage } } as unknown as PluginServices,
  );

test('one question tells what is left to invoice of all rows; without an answer the amounts stay open', async () => {
  const due = (debtId: string, more?: object) => ({
    ...{ debtId, paymentType: '01', makeInvoiceType: '00', planCollectAmount: 100.1 },
    ...more,
  });
  // Built anew for each run, because the rule writes into the rows and the second half must start
  // without amounts. The fourth row shares its key with the first but is a receipt, so it must
  // stay untouched.
  const rows = () => [
    due('a'),
    due('b'),
    due('c'),
    due('a', { makeInvoiceType: '01' }),
    due('d', { planCollectAmount: null }),
  ];
  // 100.1 less 33.4 leaves 66.7, and 200 applied for of 100.1 stops at 0. "c" has no sum and keeps
  // its 100.1, and "d" has no planned amount, which counts as 0.
  const sum = (debtId: string, invoiceMoneyBillApply: number) => ({ debtId, paymentType: '01', invoiceMoneyBillApply });
  const ask = vi.fn(async () => [sum('a', 33.4), sum('b', 200)]);
  const answered = rows();
  await run(answered, ask);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(answered).toMatchObject([
    { UnInvoiceMoneyBillApply: 66.7 },
    { UnInvoiceMoneyBillApply: 0 },
    { UnInvoiceMoneyBillApply: 100.1 },
    {},
    { UnInvoiceMoneyBillApply: 0 },
  ]);
  expect(answered[3]).not.toHaveProperty('UnInvoiceMoneyBillApply');

  const unanswered = rows();
  await expect(run(unanswered, () => Promise.reject(new Error('no answer')))).rejects.toThrow();
  expect(unanswered[0]).not.toHaveProperty('UnInvoiceMoneyBillApply');
});
