/*
 * Declares the list of suppliers and customers with its query, form and service.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Customer/suppliers',
    title: ['供应商与客户', 'Suppliers and customers'],
    list: 'supplierCustomerQuery',
    form: 'supplierCustomer',
    service: 'customer',
  },
];
