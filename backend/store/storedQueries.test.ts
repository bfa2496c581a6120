/*
 * Runs stored queries by their names against the records that the started server holds, and checks
 * which single document comes back, if there is one. The expected values rest on those records, so
 * changing the example loans or rates can break a test here.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { startServer } from '@/testing';

startServer();

const LOANS = { serviceName: 'contract', collectionName: 'contract_loan_info_res' };
const COSTS = { serviceName: 'rent', collectionName: 'multiple_fund_cost_rate' };

test.each([
  [['loan1', 'loan5'], { loanNum: 'FK0006', payStatus: '2' }],
  [['loan1'], { loanNum: 'FK0001', payStatus: '1' }],
  [['loan3'], null],
])('the last repayment of %j is %j: one that is open in part comes first', async (loanNums, repayment) => {
  const last = await strict.getDocumentBySqlCode(storedQuery(LOANS, 'payStatus-loanRepayment', { loanNums }));
  if (repayment) expect(last).toMatchObject(repayment);
  else expect(last).toBeNull();
});

test('a record that is stored already is not in its own way', async () => {
  const [rate] = await strict.getDocuments({ ...COSTS, condition: { term: '3' } });
  const values = { term: '3', effectiveDate: rate?.content.formData.effectiveDate };
  const find = (query: string, more = {}) =>
    strict.getDocumentBySqlCode(storedQuery(COSTS, query, { ...values, ...more }));
  // Without an `id` the same values do find the record, so the null below comes from the `id` and
  // not from values that match nothing.
  expect(await find('checkTimes3')).toMatchObject({ uniqueId: rate?.uniqueId });
  expect(await find('checkTimes4', { id: rate?.uniqueId })).toBeNull();
});
