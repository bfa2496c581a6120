/*
 * Checks the refusals of a search, the date of a notice, the sums of a statement and the query
 * behind the payment advices. The first two call plain functions, while the others are answered by
 * the started test server, so their figures depend on its records and on who is signed in.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { ListRow } from '@/lists/contract';
import { startServer } from '@/testing';
import { noticeDateOf } from './noticeDate';
import { objectionTo, readTerms } from './search';
import { sumsByLoan, sumsOf } from './sums';

const server = startServer({ user: 'wangqiang' });

test.each([
  [{ to: 3 }, '请录入单个保理协议编号的值'],
  [{ to: 3, custName: '苏州' }, '请录入单个保理协议编号的值'],
  [{ custCode: 'undefined', state: '1' }, '请至少录入一个查询条件'],
  [{ custName: '苏州' }, undefined],
  [{ singleFactorProtocolCode: 'F00080005', ActivationNoFrom: 1 }, undefined],
])('a statement of %o is refused with %s', (typed, said) => expect(objectionTo(typed)?.[0]).toBe(said));

test('a notice is dated five days before the payment', () => {
  // Five days before 5 March cross the end of February, which has 29 days in 2024 and 28 in 2023.
  expect(['2024-03-05', '2023-03-05', ''].map(noticeDateOf)).toEqual(['2024-02-29', '2023-02-28', '']);
});

test('a statement sums up what the schedule demands, what was paid and what lateness costs', async () => {
  const terms = await readTerms({ custCode: 'ZL001005' });
  // Amounts are written as one loan plus the other, but overdueDays is the highest of the late
  // terms, not a sum. owedNow adds late amounts and open interest: 602,600 + 14,232.5 = 616,832.5.
  expect(sumsOf(terms)).toMatchObject({
    planCollectAmount: 2_580_000 + 623_400,
    lateAmount: 397_200 + 205_400,
    overdueDays: 95,
    openOverdueInterest: 9_075 + 5_157.5,
    owedNow: 602_600 + 14_232.5,
  });
  expect(sumsByLoan(terms).map(({ lateAmount }) => lateAmount)).toEqual([397_200, 205_400]);
  expect(await readTerms({})).toEqual([]);
});

const advices = (kvMap = {}) =>
  strict.getDocumentsBySqlCodeAndNotPage<ListRow>({
    ...storedQuery({ serviceName: 'archive', collectionName: 'account_receivable' }, 'choosePaymentAdvice'),
    bodyObject: { kvMap },
  });

test('payment advices tell what is due on a day; choosers keep to a customer and leave out what travels', async () => {
  const own = { '$$:props.refData.PNCustId': 'cust1006' };
  const [first, ...others] = await advices(own);
  expect(first).toMatchObject({ shoouldCollectAmount: 7_125, contractCodeList: ['F0010'] });
  // Leaving out the first row's key must shorten the answer by exactly that one row.
  expect(await advices({ ...own, '$$:props.refData.ROWKEY': [first?.rowKey] })).toHaveLength(others.length);
  await server.signIn('partner');
  // No customer is named this time, so the limit to cust1003 has to come from the partner's
  // sign-in.
  expect(new Set((await advices()).map(({ custId }) => custId))).toEqual(new Set(['cust1003']));
});
