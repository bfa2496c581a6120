/*
 * Adds a submenu for visits below the customers' menu and fills it in a second call, which finds
 * it by the code menu-visits.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * One list for all six pages: a role added here is added to each of them.
 */
const SALES = ['Sales', 'SalesHead', 'BD', 'BDHead', 'admin'];

export const examples = [
  ...menu('menu-customers', [['menu-visits', ['拜访管理', 'Visits'], '']]),
  ...menu('menu-visits', [
    ['menu-plans', ['销售计划', 'Plans'], '', '/market/plan', SALES],
    ['menu-opportunities', ['商机管理', 'Opportunities'], '', '/Opportunity/Thrademark', SALES],
    ['menu-visits-customers', ['拜访记录', 'Visits'], '', '/Customer/CustVisit', SALES],
    ['menu-visits-records', ['客户拜访记录', 'All visits'], '', '/Customer/VisitRecords', SALES],
    ['menu-visits-next', ['拜访跟进', 'After the visits'], '', '/Customer/VisitRecordList', SALES],
    ['menu-visits-log', ['销售日志', 'Sales log'], '', '/Customer/SalesLog', SALES],
  ]),
];
