/*
 * Runs the reference data rules in two ways. Most cases go through the rule lookup and are
 * answered by the test server, so they also cover how a rule is registered and given its services.
 * The others call `refData` directly with a few services replaced, where a case needs a fixed day,
 * an open work item or a made-up record. The rules must be loaded before the first lookup.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { findRule, loadRules, services } from '@/engine/rules/plugins';
import { startServer } from '@/testing';
import { refData } from './referenceData';

const server = startServer({ user: 'lina' });
beforeAll(loadRules);

/**
 * A name that is not registered gives undefined instead of throwing, so the expectation fails on
 * the value. The key must equal the entry's name in the stored schema further down.
 */
const get = (name: string, params: object, context: object = {}, schemaCode?: string) =>
  findRule('refData', name)?.({ params, context: context as never, extInfo: { key: 'key', schemaCode } });

// The last day is counted from the first of the month: 1 January plus two months is 1 March, less
// a day 29 February. Counting from the 31st would run into shorter months.
test.each([
  ['getDate', '2024-01-31', '2024-01-01', '2024-02-29'],
  ['getDate', '2024-12-05', '2024-12-01', '2025-01-31'],
  ['getDateByDebtor', '2024-01-31', '2024-01-01', '2024-01-31'],
])('%s on %s', (name, today, firstDay, lastDay) => {
  // A time without a zone is read as local time, so noon stays on the named day wherever the test
  // runs.
  const now = () => new Date(`${today}T12:00:00`);
  expect(refData[name]?.({} as never, { ...services, now })).toEqual({ firstDay, lastDay });
});

test('a document is found by its values, its id, or as the work item has stored it', async () => {
  const limits = { collectionName: 'limit_credit_info', serviceName: 'credit' };
  expect(await get('getDocumentByExampleFormData', { ...limits, condition: { custId: 'cust1002' } })).toMatchObject({
    totalLimitAmount: 9_600_000,
    document: { id: 'limit2' },
  });
  expect(await get('getDocumentByExampleFormData', { ...limits, condition: { custId: 'nobody' } })).toEqual({});

  const place = { ...limits, uniqueIdLocation: 'refData.limit', commitIdLocation: 'refData.commit' };
  const context = { refData: { limit: 'limit1', commit: 'limit1_1' } };
  // Here the fields of the record and of its form lie side by side, whereas the lookup by example
  // keeps the record under `document`.
  expect(await get('getMasterDocument', place, context)).toMatchObject({ id: 'limit1', limitCode: 'L0001' });
  const getDocumentByCommitId = vi.fn(async () => ({ content: { formData: { limitCode: 'then' } } }));
  // Only the lookup by commit id exists here, so a fall back to the unique id would throw.
  const inTask = {
    ...services,
    strict: { getDocumentByCommitId },
    taskGuide: () => ({ inTaskGuideWorkSpace: () => true, isShowStaticData: () => true }),
  } as never;
  expect(await refData.getMasterDocument?.({ params: place, context, extInfo: { key: '' } }, inTask)).toMatchObject({
    limitCode: 'then',
  });
  expect(getDocumentByCommitId).toHaveBeenCalledWith({ ...limits, commitId: 'limit1_1' });

  const named = { ...limits, uniqueId: '$:context.refData.limit' };
  expect(await get('getNewOrJaversDocumentByUniqueId', named, context)).toMatchObject({ document: { id: 'limit1' } });
  // Without a context the id comes out empty, nothing is read, and the answer still has a
  // `document` to look into.
  expect(await get('getNewOrJaversDocumentByUniqueId', named)).toEqual({ document: {} });
});

test('a query that the schema keeps is asked by its key, with the values for its places', async () => {
  const command = JSON.stringify({ command: [{ $match: { 'content.formData.custId': '$$:refData.customer' } }] });
  const params = { serviceName: 'credit', collectionName: 'limit_credit_info', command };
  // The request carries the schema's code, the key and the values, but not the command, so the
  // server needs this entry to know the query.
  const schema = { refData: { key: { function: 'getDocumentsByCommand', params } } };
  server.backend.store.put('sys_template', { uniqueCode: 'asking', content: { schema, formData: {} } });
  const context = { refData: { customer: 'cust1003' } };
  expect(await get('getDocumentsByCommand', params, context, 'asking')).toHaveLength(2);
  expect(await get('getDocumentByCommand', params, context, 'asking')).toMatchObject({
    id: 'limit3',
    limitCode: 'L0003',
  });
  // Without a schema code no query is sent.
  expect(await get('getDocumentByCommand', params, context)).toEqual({});
});

// March is month 6 of a year from October: 400,000 × 12 / (1,200,000 × 6) is 0.67, class 12.
// September is month 12 and gives exactly 0.5, which is not above the bound, so 13. October is
// month 1 and gives 0.6.
test.each([
  ['2024-03-10', 400_000, '12'],
  ['2024-09-10', 600_000, '13'],
  ['2024-10-10', 60_000, '12'],
  ['2024-03-10', 0, '14'],
])('on %s %d of a limit of 1,200,000 are class %s', async (selectDate, activationAmt, quorlen3) => {
  const getDocumentByRefData = async () => ({ activationAmt, limitAmount: 1_200_000 });
  const call = {
    params: { command: '{}' },
    context: { refData: { selectDate } },
    extInfo: { key: 'k', schemaCode: 's' },
  };
  expect(await refData.getChecklist?.(call, { ...services, strict: { getDocumentByRefData } } as never)).toEqual({
    quorlen3,
  });
});

test('prices know the cost of funds for each term, and the margin to come', async () => {
  const costs = (await get('getPricingParameter', {
    serviceName: 'rent',
    collectionName: 'multiple_fund_cost_rate',
  })) as FormValues[];
  // The terms are asked for at the same time, but the answers keep the order of the terms.
  expect(costs.map(({ term }) => term)).toEqual(['0', '1', '2', '3', '4', '5']);
  expect(costs[3]).toEqual({ term: '3', multipleFundCostRate: 3.45 });
  expect(await get('getPricingParameter', { serviceName: 'rent', collectionName: 'price_reference_data' })).toBe(2.3);
});
