/*
 * Records what collateral1 was valued at, the same 5,200,000 that its own record holds.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'valuation1',
    { collateralUniqueId: 'collateral1', valuedOn: day(-436), valuer: '江苏金信房地产评估有限公司', value: 5_200_000 },
    { by: 'zhangwei', on: -435, schemaUniqueCode: 'collateralValuation' },
  ),
];
