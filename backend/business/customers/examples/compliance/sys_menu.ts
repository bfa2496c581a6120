/*
 * The menu entries for compliance, each with its id, titles in two languages, path and the roles
 * that see it.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Shared by all entries but the blacklist query, which is for staff.
 */
const RISK = ['CA', 'CRO', 'admin'];

/**
 * The path /complianceList ends in the code of its template, so the two have to change together.
 */
export const examples = menu('menu-compliance', [
  ['menu-blacklist', ['黑名单管理', 'Blacklist'], '', '/Customer/blacklist', RISK],
  ['menu-blacklist-query', ['黑名单查询', 'Blacklist query'], '', '/Customer/blacklistQuery', ['staff']],
  ['menu-customer-screening', ['客户筛查', 'Customer screening'], '', '/Customer/screening', RISK],
  ['menu-suspicious', ['可疑交易筛选', 'Payment alerts'], '', '/Customer/suspiciousTransactions', RISK],
  [
    'menu-suspicious-contract',
    ['合同可疑交易', 'Contract alerts'],
    '',
    '/Customer/suspiciousTransactionsByContract',
    RISK,
  ],
  ['menu-compliance-results', ['客户合规检查', 'Company checks'], '', '/complianceList', RISK],
  ['menu-compliance-persons', ['个人合规检查', 'Person checks'], '', '/Customer/personalCompliance', RISK],
  ['menu-intercept', ['拦截参数', 'Thresholds'], '', '/Customer/interceptParameters', RISK],
]);
