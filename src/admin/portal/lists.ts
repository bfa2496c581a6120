import type { ListRoute, ListRow } from '@/lists/contract';

/** Each customer with the names of its accounts, which are one text. */
const withAccounts = (rows: ListRow[]) =>
  rows.map((row) => ({ ...row, custAccount: Array.isArray(row.custAccount) ? row.custAccount.join(' , ') : '' }));

export const lists: ListRoute[] = [
  {
    path: '/Client/SystemCustomerList',
    title: ['客户与账户', 'Customer accounts'],
    list: 'SystemCustomerList',
    service: 'customer',
    hide: ['selection'],
    link: { column: 'custCode', opens: '/Client/SystemAccountList?id={custId}' },
    props: { afterQuery: withAccounts },
  },
];
