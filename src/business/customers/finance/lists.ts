import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/financeList',
    title: ['财务信息', 'Finance data'],
    list: 'financeInfoList',
    record: '/financeInfo',
    service: 'customer',
    // Every customer stands here by itself.
    hide: ['add', 'remove'],
  },
];
