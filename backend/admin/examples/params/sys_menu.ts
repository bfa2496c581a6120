/*
 * Builds the menu entries of the parameter screens, one call of `menu` for each group, and spreads
 * the results into one flat array. Each call passes a key such as `menu-rates` and rows that hold
 * an id, a Chinese and an English title, an icon, a path and the roles.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Every row names this same array, so a role added here reaches all entries of the parameter
 * screens at once.
 */
const ADMIN = ['admin'];

/**
 * The portal's menu examples also add to `menu-system`, with other ids. The roles here concern the
 * menu entry only: the service behind the batch jobs asks for `job:query` and `job:run` by itself.
 */
export const examples = [
  ...menu('menu-parameters', [
    ['menu-params', ['通用参数', 'Code tables'], 'database', '/param/ParameterList', ADMIN],
    ['menu-calendar', ['营业日历', 'Calendar'], 'calendar', '/param/calendar', ADMIN],
    ['menu-product-plans', ['产品方案', 'Product plans'], 'appstore', '/param/productPlan', ADMIN],
    ['menu-rules', ['业务规则配置', 'Business rules'], 'control', '/param/businessRuleConfig', ADMIN],
  ]),
  ...menu('menu-rates', [
    ['menu-lpr', ['LPR利率管理', 'LPR quotes'], 'percentage', '/param/lprRate', ADMIN],
    ['menu-lending-rates', ['贷款利率管理', 'Lending rates'], 'percentage', '/param/lendingRate', ADMIN],
    ['menu-libor', ['Libor利率管理', 'LIBOR rates'], 'percentage', '/param/liborRate', ADMIN],
    ['menu-shibor', ['SHIBOR利率', 'SHIBOR rates'], 'percentage', '/param/shiborRates', ADMIN],
    ['menu-exchange-rates', ['汇率管理', 'Exchange rates'], 'transaction', '/param/exchangeRate', ADMIN],
    ['menu-vat-rates', ['增值税税率', 'VAT rates'], 'account-book', '/param/vatRate', ADMIN],
    ['menu-tax-rates', ['税率', 'Tax rates'], 'account-book', '/param/taxRate', ADMIN],
  ]),
  ...menu('menu-accounts', [
    ['menu-banks', ['银行管理', 'Banks'], 'bank', '/param/bank', ADMIN],
    ['menu-opening-banks', ['开户网点', 'Opening banks'], 'shop', '/param/openBank', ADMIN],
    ['menu-bank-accounts', ['银行账户', 'Bank accounts'], 'credit-card', '/param/bankAccount', ADMIN],
    ['menu-institutions', ['机构账户', 'Institutions'], 'idcard', '/param/institution', ADMIN],
    ['menu-subjects', ['总账科目', 'Ledger accounts'], 'book', '/param/subjectNumber', ADMIN],
    ['menu-posting', ['凭证指令映射', 'Posting rules'], 'swap', '/param/eptAp1Mapping', ADMIN],
    ['menu-payment-mapping', ['付款申请映射', 'Payment rules'], 'swap', '/param/prAppMapping', ADMIN],
    ['menu-units', ['单位映射', 'Unit mapping'], 'swap', '/param/unitMapping', ADMIN],
    ['menu-machines', ['设备台账', 'Machines'], 'tool', '/param/machineAccount', ADMIN],
  ]),
  ...menu('menu-system', [['menu-jobs', ['批处理作业', 'Batch jobs'], 'schedule', '/param/job', ADMIN]]),
];
