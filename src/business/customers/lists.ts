import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Customer/customers',
    title: ['客户列表', 'Customers'],
    list: 'custBasicInfoQuery',
    record: '/Customer/CustAdd',
    link: { column: 'custName', opens: '/Customer/CustAdd?id={id}' },
    service: 'customer',
    // Other records name them.
    hide: ['remove'],
  },
  {
    path: '/Customer/PersonAccount',
    title: ['个人客户', 'Persons'],
    list: 'personBasicInfoQuery',
    record: '/Customer/PersonInfoAdd',
    link: { column: 'custName', opens: '/Customer/PersonInfoAdd?id={id}' },
    service: 'customer',
    hide: ['remove'],
  },
];
