/*
 * Runs the three judges of typed amounts through tables of cases: claims, verifications and what
 * becomes of the rest of a receipt. The cases name the input and the faults expected, in order.
 */
import { expect, test } from 'vitest';
import { type DetailRow, faultOfDisposal, faultsOfClaim, faultsOfVerification } from './verifying';

/**
 * Open in such a term are 100 - 10 - 5 - 20 - 15 = 50, so the claims below sit just around 50.
 */
const row = (thisCollectAmount: number, more?: Partial<DetailRow>): DetailRow => ({
  ...{ itemId: 'one', debtId: 'term1', planCollectAmount: 100, actualCollectAmount: 10, reductionAmount: 5 },
  ...{ proCollect: 20, onAccountAmount: 15, thisCollectAmount, ...more },
});
const said = (faults: readonly (readonly string[])[]) => faults.map(([chinese]) => chinese?.slice(0, 8));

// Judging stops at the first wrong row: with 60 and 1 against a balance of 50, the 60 alone breaks
// both the term and the balance.
test.each([
  ['up to what is open', [row(50)], 50, []],
  ['a part of a cent more', [row(50.004)], 50, []],
  ['a cent more', [row(50.01)], 60, ['已收金额与收取金']],
  ['too much for both', [row(60), row(1)], 50, ['已收金额与收取金', '计划收取金额之和']],
  ['less than nothing', [row(50), row(-1)], 50, ['收取金额不能小于']],
  ['nothing', [row(0)], 50, ['请录入收取金额!']],
])('a receipt is claimed for %s', (_, rows, balance, faults) => {
  expect(said(faultsOfClaim(rows, balance))).toEqual(faults);
});

test.each([
  ['nothing chosen', [], 50, ['请选择需要核销的']],
  ['the whole balance', [row(50), row(50)], 100, []],
  ['what is verified', [row(50, { detailVerificationStatus: '1' })], 40, ['已核销的数据不能', '计划收取金额之和']],
  ['an empty amount', [row(0)], 50, ['所选核销数据的收']],
])('amounts are verified: %s', (_, rows, balance, faults) => {
  expect(said(faultsOfVerification(rows, balance))).toEqual(faults);
});

// Carried terms left undefined aren't compared, whereas [0, 0] has to add up to the 0 that is
// carried over.
test.each([
  [100, 0, undefined, undefined],
  [100, 0, [0, 0], undefined],
  [0, 100, [60, 40], undefined],
  [0, 0, undefined, '退还金额和转下期金额不可同时为0'],
  [40, 60, [60], '不可部分退还部分转下期'],
  [0, 100, [99.99], '转下期列表转下期金额之和不等于'],
  [0, 100, [150, -50], '金额不能小于0'],
  [99.99, 0, undefined, '退还金额+转下期金额不等于交易余额'],
])('a rest of 100: %d refunded, %d carried over to %j', (backAmount, onAccountAmount, carried, fault) => {
  const rows = carried?.map((amount) => ({ onAccountAmount: amount }));
  const found = faultOfDisposal({ backAmount, onAccountAmount, tradeLeaveAmount: 100 }, rows);
  expect(found?.[0]).toEqual(fault && expect.stringContaining(fault));
});
