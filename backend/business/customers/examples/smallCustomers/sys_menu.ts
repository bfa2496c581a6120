/*
 * Builds the submenu of customer queries and registers in two steps. The first call hangs
 * menu-customer-registers below menu-customers, without path or roles; the second hangs the pages
 * below that same code, so the two must match. Seal holders and enquiries name narrower roles than
 * staff.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-customers', [['menu-customer-registers', ['客户查询与登记', 'Queries'], '']]),
  ...menu('menu-customer-registers', [
    ['menu-corporate-customers', ['对公客户查询', 'Corporate'], '', '/Customer/CorporateCustomers', ['staff']],
    ['menu-released-customers', ['客户信息查询', 'Released customers'], '', '/Customer/CustInfo', ['staff']],
    ['menu-customer-contacts', ['客户联系方式', 'Contacts'], '', '/Customer/contacts', ['staff']],
    ['menu-seal-persons', ['用印人', 'Seal holders'], '', '/Customer/sealPersons', ['OP', 'OPTL', 'Legal', 'admin']],
    ['menu-enquiry', ['客户登记', 'New enquiry'], '', '/Customer/customerInfo', ['BD', 'BDHead', 'admin']],
    [
      'menu-enquiry-detailed',
      ['客户登记（详细）', 'Long enquiry'],
      '',
      '/Customer/customerInfo2',
      ['BD', 'BDHead', 'admin'],
    ],
  ]),
];
