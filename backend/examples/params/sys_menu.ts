/*
 * Lists the pages for parameters such as rates, calendar and banks under 'menu-parameters'. Each
 * row gives an id, a Chinese and an English title, an icon, a path and the roles.
 */
import { menu } from '../../exampleAccess';

/**
 * The nine entries share this one array, so a role added here reaches all of them.
 */
const ADMIN = ['admin'];

export const examples = menu('menu-parameters', [
  ['menu-params', ['通用参数', 'Code tables'], 'database', '/param/ParameterList', ADMIN],
  ['menu-lpr', ['LPR利率管理', 'LPR quotes'], 'percentage', '/param/lprRate', ADMIN],
  ['menu-lending-rates', ['贷款利率管理', 'Lending rates'], 'percentage', '/param/lendingRate', ADMIN],
  ['menu-libor', ['Libor利率管理', 'LIBOR rates'], 'percentage', '/param/liborRate', ADMIN],
  ['menu-exchange-rates', ['汇率管理', 'Exchange rates'], 'transaction', '/param/exchangeRate', ADMIN],
  ['menu-calendar', ['营业日历', 'Business calendar'], 'calendar', '/param/calendar', ADMIN],
  ['menu-product-plans', ['产品方案', 'Product plans'], 'appstore', '/param/productPlan', ADMIN],
  ['menu-banks', ['银行管理', 'Banks'], 'bank', '/param/bank', ADMIN],
  ['menu-institutions', ['机构账户', 'Accounts at institutions'], 'idcard', '/param/institution', ADMIN],
]);
