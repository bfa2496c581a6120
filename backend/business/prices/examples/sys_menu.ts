/*
 * Menu entries for the price pages, and one that starts the special price process. Each has an id,
 * its two titles, a path and the list of those it is meant for. The last path ends in
 * `specialPriceApprove`, the name under which the start page is set up and the process is started,
 * so these have to change together.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Shared by the pages on which labels, structures, products and the lowest factoring rate are
 * kept.
 */
const KEEPERS = ['admin'];

export const examples = [
  ...menu('menu-prices', [
    [
      'menu-label-allocation',
      ['定价标签分配', 'Pricing label assignment'],
      '',
      '/quotationManage/allocationPricingTab',
      ['SalesHead', 'admin'],
    ],
    [
      'menu-discount-customers',
      ['折扣标签客户', 'Discount holders'],
      '',
      '/quotationManage/discountLabelCustomers',
      ['staff'],
    ],
    ['menu-price-labels', ['定价标签', 'Pricing labels'], '', '/quotationManage/priceLabels', KEEPERS],
    ['menu-price-schemas', ['还款结构', 'Repayment structure'], '', '/quotationManage/priceSchemas', KEEPERS],
    [
      'menu-special-schemas',
      ['特殊还款结构', 'Special repayment structure'],
      '',
      '/quotationManage/specialSchemas',
      ['Sales'],
    ],
    [
      'menu-factoring-rate',
      ['保理最低利率', 'Lowest factoring rate'],
      '',
      '/quotationManage/minimumFactoringRate',
      KEEPERS,
    ],
    ['menu-financial-product', ['金融产品配置', 'Financial product'], '', '/quotationManage/financialProduct', KEEPERS],
  ]),
  ...menu('menu-start', [
    [
      'menu-start-specialPriceApprove',
      ['客户特殊价格审批', 'Special price of a customer'],
      '',
      '/taskguide/start/specialPriceApprove',
      ['Sales'],
    ],
  ]),
];
