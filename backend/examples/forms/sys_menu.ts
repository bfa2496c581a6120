/*
 * Adds entries under `menu-example-documents` that open example forms by the template code in
 * their path, all for the role `staff`. Most paths start a new document and need nothing but the
 * code. The released customer goes to another page, which also takes the id of a record. A code in
 * a path has to be changed together with the `uniqueCode` of its template.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-example-documents', [
  ['menu-example-new-customer', ['新建客户', 'New customer'], '', '/NewFormPageByCode?code=exampleCustomer', ['staff']],
  [
    'menu-example-versions',
    ['已发布客户', 'Released customer'],
    '',
    '/FormPageByCode?code=exampleCustomer&id=customer-in-versions',
    ['staff'],
  ],
  ['menu-example-loan', ['金额与期限', 'Amounts and terms'], '', '/NewFormPageByCode?code=exampleLoan', ['staff']],
  ['menu-example-rates', ['利率与税率', 'Rates and taxes'], '', '/NewFormPageByCode?code=exampleRates', ['staff']],
  ['menu-example-dates', ['日期与还款', 'Dates and rents'], '', '/NewFormPageByCode?code=exampleDates', ['staff']],
  ['menu-example-charges', ['费用与放款', 'Fees and payouts'], '', '/NewFormPageByCode?code=exampleCharges', ['staff']],
  ['menu-example-numbers', ['各类编号', 'Numbers'], '', '/NewFormPageByCode?code=exampleNumbers', ['staff']],
  [
    'menu-example-displays',
    ['显示与引用数据', 'Displays and data at hand'],
    '',
    '/NewFormPageByCode?code=exampleDisplays',
    ['staff'],
  ],
  [
    'menu-example-visit',
    ['拜访、评级与开票', 'Visit, rating and bills'],
    '',
    '/NewFormPageByCode?code=exampleVisit',
    ['staff'],
  ],
  ['menu-example-widgets', ['控件一览', 'All widgets'], '', '/NewFormPageByCode?code=widgetGallery', ['staff']],
]);
