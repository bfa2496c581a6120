/*
 * Gives case5 one preserved asset. Its end is counted from the same day as its start, and its
 * amount equals the claim filed.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'preservation5',
    {
      ...{
        litigationUniqueId: 'case5',
        measure: '1',
        assetName: '孟强名下住宅，南京市鼓楼区湖南路11号',
        ownerName: '孟强',
      },
      ...{ preservedOn: day(-18), preservedUntil: day(-18, '+36m'), preservedAmount: 443_300 },
    },
    { by: 'zhaolei', on: -18 },
  ),
];
