/*
 * Builds the menu group from which an administrator opens the example forms. Each entry pairs a
 * Chinese and an English title with an address, and the `code` in that address is what ties it to
 * a template. Most entries start a new document, while the one for released customers opens a
 * stored one by its id.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * The codes are plain text that no compiler checks: renaming `exampleLoan` in the templates has to
 * be repeated here.
 */
export const examples = menu('menu-example-documents', [
  ['menu-example-new-customer', ['新建客户', 'New customer'], '', '/NewFormPageByCode?code=exampleCustomer', ['admin']],
  [
    'menu-example-versions',
    ['已发布客户', 'Released customer'],
    '',
    '/FormPageByCode?code=exampleCustomer&id=customer-in-versions',
    ['admin'],
  ],
  ['menu-example-loan', ['金额与期限', 'Amounts and terms'], '', '/NewFormPageByCode?code=exampleLoan', ['admin']],
  ['menu-example-rates', ['利率与税率', 'Rates and taxes'], '', '/NewFormPageByCode?code=exampleRates', ['admin']],
  ['menu-example-dates', ['日期与还款', 'Dates and rents'], '', '/NewFormPageByCode?code=exampleDates', ['admin']],
  ['menu-example-charges', ['费用与放款', 'Fees and payouts'], '', '/NewFormPageByCode?code=exampleCharges', ['admin']],
  ['menu-example-numbers', ['各类编号', 'Numbers'], '', '/NewFormPageByCode?code=exampleNumbers', ['admin']],
  [
    'menu-example-displays',
    ['显示与引用数据', 'Displays and data at hand'],
    '',
    '/NewFormPageByCode?code=exampleDisplays',
    ['admin'],
  ],
  [
    'menu-example-visit',
    ['拜访、评级与开票', 'Visit, rating and bills'],
    '',
    '/NewFormPageByCode?code=exampleVisit',
    ['admin'],
  ],
  ['menu-example-widgets', ['控件一览', 'All widgets'], '', '/NewFormPageByCode?code=widgetGallery', ['admin']],
]);
