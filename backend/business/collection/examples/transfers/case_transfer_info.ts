/*
 * Example of a customer who was handed from one collector to another and whose transfer is
 * released. The 45 days late belong to the day of release: a rent due 95 days ago was 45 days late
 * 50 days ago.
 */
import { day, released, userId } from '@backend/story/records';

export const examples = [
  released(
    'transfer5',
    {
      ...{ custUniqueId: 'cust1005', custCode: 'ZL001005', custName: '南京远途冷链物流有限公司', location: '南京' },
      ...{ contractNo: 'F00080005,F00080015', maxArrear: 45, overdueAmount: 283_100, lastPaymentDate: day(-95) },
      ...{ sales: userId('huangbo'), collectorPredue: userId('xulin'), collectorNew: userId('makai') },
      ...{ transferReason: '电话和催收函均无结果，需要上门催收。', applyDate: day(-51) },
    },
    { by: 'xulin', on: -50, schemaUniqueCode: 'caseTransfer' },
  ),
];
