/*
 * Runs the same two stored queries against the test server for two users and compares the sums.
 * The order of steps matters: the partner's answers have to be checked before signIn, since
 * requests after it are answered for the staff member.
 */
import { expect, test } from 'vitest';
import { type FormValues, strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { startServer } from '@/testing';

const server = startServer({ user: 'partner' });

const ask = (collectionName: string, code: string) =>
  strict.getDocumentsBySqlCodeAndNotPage<FormValues>(storedQuery({ serviceName: 'archive', collectionName }, code));
const repayments = () => ask('account_receivable', 'statementOfAccountSumApp');
const limits = () => ask('limit_credit_info_res', 'limitCollectQuery');

test('partners see their own repayments and limits summed up, the staff those of all', async () => {
  // An array given to toMatchObject has to match in length too, so a third row would fail here,
  // while further fields within a row are passed over.
  expect(await repayments()).toMatchObject([
    { contractCode: 'F00070003', repayState: '逾期', remainingAmount: 1_243_200, nextAmount: 21_600 },
    { contractCode: 'F00070003', repayState: '正常', remainingAmount: 1_036_000, nextAmount: 18_000 },
  ]);
  expect((await limits()).map(({ totalLimitAmount, availableAmount }) => [totalLimitAmount, availableAmount])).toEqual([
    [6_000_000, 2_500_000],
    [2_000_000, 2_000_000],
  ]);

  await server.signIn('zhangwei');
  const all = await repayments();
  // Just the two ends of the list are compared, so this also relies on the query's order: a late
  // contract first and a settled one last.
  expect(all[0]).toMatchObject({ contractCode: 'F00080005', repayState: '逾期', nextAmount: 70_200 });
  expect(all.at(-1)).toMatchObject({ contractCode: 'F0006', repayState: '已结清', remainingAmount: 0 });
  // Both limits of this customer are of one kind.
  expect(await limits()).toContainEqual(
    expect.objectContaining({ custId: 'cust1006', count: 2, totalLimitAmount: 5_400_000 }),
  );
});
