/** The machines that the firm has leased. */
import { companyOf } from '@backend/story/customers';
import { contracts, find } from '@backend/story/deals';
import { day } from '@backend/story/records';

/**
 * Contract id, name, number of pieces, price of one piece, and how many days ago it started.
 */
const MACHINES = [
  ['contract1', 'CT扫描仪', 1, 4_800_000, 410],
  ['contract1', '磁共振扫描仪', 1, 3_200_000, 410],
  ['contract2', '纯电动公交车', 20, 480_000, 290],
  ['contract6', '彩色超声诊断仪', 3, 800_000, 385],
] as const;

/**
 * Counts per contract and not per row: the two scanners of `contract1` end in 01 and 02 instead of
 * both in 01.
 */
const counted = new Map<string, number>();

/**
 * One row becomes as many records as it has pieces, so the 20 buses run from 01 to 20.
 */
export const examples = MACHINES.flatMap(([id, machineName, count, price, age]) => {
  const { code, customer } = find(contracts, id);
  return Array.from({ length: count }, () => {
    const number = (counted.get(id) ?? 0) + 1;
    counted.set(id, number);
    return {
      machineNo: `${code}-${String(number).padStart(2, '0')}`,
      machineName,
      contractCode: code,
      custName: companyOf(customer).name,
      price,
      startDate: day(-age),
    };
  });
});
