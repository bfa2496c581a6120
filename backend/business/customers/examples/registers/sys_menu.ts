/*
 * Adds the invoicing and finance pages to the customers' menu for staff.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-customers', [
  ['menu-customer-invoicing', ['公司信息', 'Invoicing data'], '', '/Customer/CompanyInfo', ['staff']],
  ['menu-customer-finance', ['财务信息', 'Finance data'], '', '/financeList', ['staff']],
]);
