import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Customer/customers',
    title: ['客户信息', 'Customers'],
    list: 'custBasicInfoQuery',
    record: '/Customer/CustAdd',
    link: { column: 'custName', opens: '/Customer/CustAdd?id={id}' },
    service: 'customer',
  },
];
