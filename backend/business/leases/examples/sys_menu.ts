/*
 * Builds the entries under `menu-leases`, each with an id, a Chinese and an English name, a page
 * path and the roles that it is for.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Daily pages go to `staff`. Month balances are for Finance and the CFO, special value dates for
 * OP and OPTL, and the first repayments and both kinds of rent templates for `admin`. The ids
 * differ from each other, so a new entry needs one of its own.
 */
export const examples = menu('menu-leases', [
  ['menu-leased-assets', ['租赁物管理', 'Leased assets'], '', '/Lease/LeaseSchemaList', ['staff']],
  ['menu-quotations', ['报价管理', 'Quotations'], '', '/quotationManage/quotationBasicInfoQuery', ['staff']],
  ['menu-portfolio', ['资产组合', 'Portfolio'], '', '/quotationManage/portfolioQuery', ['staff']],
  ['menu-overdue', ['逾期计算', 'Late rents'], '', '/quotationManage/overdueCalculate', ['staff']],
  ['menu-month-balances', ['月末余额', 'Month balances'], '', '/quotationManage/monthBalance', ['Finance', 'CFO']],
  [
    'menu-value-dates',
    ['起息日特殊调整', 'Special value dates'],
    '',
    '/quotationManage/valueDateAdjustment',
    ['OP', 'OPTL'],
  ],
  [
    'menu-first-repayments',
    ['首期还款日参照', 'First repayments'],
    '',
    '/quotationManage/firstRepayReference',
    ['admin'],
  ],
  ['menu-algorithms', ['算法模板', 'Rent templates'], '', '/quotationManage/algTemplateQuery', ['admin']],
  [
    'menu-manufacturer-algorithms',
    ['厂商算法模板', "Manufacturers' rent templates"],
    '',
    '/business/Manufacturer/quotation/algTemplateConfig/algTemplateQuery',
    ['admin'],
  ],
  ['menu-lease-calculator', ['租赁计算器', 'Lease calculator'], '', '/quotationManage/leaseCalculator', ['staff']],
]);
