import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Customer/customers',
    title: ['客户列表', 'Customers'],
    list: 'custBasicInfoQuery',
    record: '/Customer/CustAdd',
    link: { column: 'custName', opens: '/Customer/CustAdd?id={id}' },
    service: 'customer',
  },
];
