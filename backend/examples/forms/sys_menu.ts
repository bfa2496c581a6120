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
  ['menu-example-widgets', ['控件一览', 'All widgets'], '', '/NewFormPageByCode?code=widgetGallery', ['staff']],
]);
