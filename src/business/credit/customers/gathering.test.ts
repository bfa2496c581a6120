/*
 * Runs `gatherCustomers` against the test server and compares the lists it returns with the
 * expected customers, limits and guarantors, then checks `sortCustCode` on plain rows.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { gatherCustomers, sortCustCode } from './gathering';

const server = startServer();

test('an application gathers whom its limits concern, their other limits and who stands behind these', async () => {
  const gathered = await gatherCustomers('apply1');
  expect(gathered?.customerList.map(({ custCode, custRole }) => [custCode, custRole])).toEqual([
    ['NP002001', '3'],
    ['NP002002', '3'],
    ['ZL001001', '1'],
    ['ZL001006', '1'],
    ['ZL001008', '3'],
  ]);
  // `cust1006` has two limits and so two rows; `isCurrFlow` is '1' just for the limit that this
  // application decides on.
  expect(gathered?.customerListMain).toMatchObject([
    { custId: 'cust1001', limitId: 'limit1', approvalStatus: '1', isCurrFlow: '1' },
    { custId: 'cust1006', limitId: 'limit6', approvalStatus: '1', isCurrFlow: '1' },
    { custId: 'cust1006', limitId: 'limit10', approvalStatus: '1', isCurrFlow: '0' },
  ]);
  expect(gathered?.customerListGua1).toContainEqual(
    expect.objectContaining({ mainCustId: 'cust1006', guarantorId: 'cust1008', custName: '南京安和医疗集团有限公司' }),
  );
  expect(await gatherCustomers('nobody')).toBeUndefined();

  // What could not be read is never gathered as none.
  await server.backend.fail({ path: 'LimitApply-checkFlowing', status: 500 });
  // A failed query has to reject, since an empty answer would look like customers without limits.
  await expect(gatherCustomers('apply1')).rejects.toThrow();
  await server.backend.fail();
});

test('customers stand in the order of their numbers, as texts', () => {
  const codes = (...all: string[]) => sortCustCode(all.map((custCode) => ({ custCode }))).map((one) => one.custCode);
  // 'C10' comes before 'C2' because the second characters decide, and '1' sorts before '2'.
  expect(codes('C2', 'C10', 'A1')).toEqual(['A1', 'C10', 'C2']);
});
