import { expect, test, vi } from 'vitest';
import type { ListRow } from '../contract';
import { afterQuery } from './afterQuery';

type Rule = (typeof afterQuery)[string];
const run = (name: string, call: object, strict: object = {}) =>
  (afterQuery[name] as Rule)(call as Parameters<Rule>[0], { strict } as Parameters<Rule>[1]);

test('a case stands where its dates end', async () => {
  const dates = ['fileDate', 'openDate', 'getJudgmentDate', 'applyExecuteDate', 'DateOfEnforcementFiling'];
  const response = [0, 1, 2, 3, 4, 5].map((known) =>
    Object.fromEntries(dates.map((name, at) => [name, at < known ? '2024-01-01' : ''])),
  );
  await run('legalTrackStage', { response });
  expect(response.map(({ legalTrack }) => legalTrack)).toEqual(['05', '01', '02', '03', '04', '05']);
});

test('a bill owes what is not invoiced yet; one whose invoices are unknown keeps its amounts open', async () => {
  const bill = { makeInvoiceType: '00', planCollectAmount: 100.1 };
  const rows = (): ListRow[] => [{ ...bill }, { ...bill, makeInvoiceType: '01' }];
  const answering = (invoiceMoneyBillApply: unknown) => ({
    getDocumentBySqlCode: async () => ({ invoiceMoneyBillApply }),
  });
  const left = async (applied: unknown) => {
    const response = rows();
    await run('billUninvoicedAmount', { response }, answering(applied));
    return response.map(({ UnInvoiceMoneyBillApply }) => UnInvoiceMoneyBillApply);
  };
  const unplanned = [{ makeInvoiceType: '00', planCollectAmount: null }];
  await run('billUninvoicedAmount', { response: unplanned }, answering(undefined));
  expect(unplanned).toMatchObject([{ UnInvoiceMoneyBillApply: 0 }]);
  expect([await left(33.4), await left(200), await left(undefined)]).toEqual([
    [66.7, undefined],
    [0, undefined],
    [100.1, undefined],
  ]);

  const response = rows();
  const failing = { getDocumentBySqlCode: () => Promise.reject(new Error('no answer')) };
  await expect(run('billUninvoicedAmount', { response }, failing)).rejects.toThrow();
  expect(response[0]).not.toHaveProperty('UnInvoiceMoneyBillApply');
});

test('only a list that has never had rows is filled with copies', async () => {
  const strict = {
    getDocuments: async () => [{ content: { formData: { name: 'a', parent: 'old' } } }],
    createDocument: vi.fn(),
  };
  const entry = { params: { collectionName: 'model' }, insertData: { key: 'parent', value: 'new' } };
  const component = { isFirstUnfilteredQuery: false, onQuery: vi.fn() };
  await run('copyDocumentsWhenEmpty', { component, response: [], afterQuery: entry }, strict);
  expect(strict.createDocument).not.toHaveBeenCalled();

  component.isFirstUnfilteredQuery = true;
  await run('copyDocumentsWhenEmpty', { component, response: [{ id: '1' }], afterQuery: entry }, strict);
  expect(strict.createDocument).not.toHaveBeenCalled();

  await run('copyDocumentsWhenEmpty', { component, response: [], afterQuery: entry }, strict);
  expect(strict.createDocument.mock.calls.map(([order]) => order.content)).toEqual([
    { formData: { name: 'a', parent: 'new' } },
  ]);
  expect(component.onQuery).toHaveBeenCalledOnce();
});
