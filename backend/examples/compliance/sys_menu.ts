/*
 * Gathers the pages for blacklisting, screening and suspicious transactions under the compliance
 * menu.
 */
import { menu } from '../../exampleAccess';

/**
 * Shared by the entries except the blacklist lookup, which is open to staff; a role added here
 * reaches all four at once.
 */
const RISK = ['CA', 'CRO', 'admin'];

export const examples = menu('menu-compliance', [
  ['menu-blacklist', ['黑名单管理', 'Blacklist'], '', '/Customer/blacklist', RISK],
  ['menu-blacklist-query', ['黑名单查询', 'Look up the blacklist'], '', '/Customer/blacklistQuery', ['staff']],
  ['menu-customer-screening', ['客户筛查', 'Screening of customers'], '', '/Customer/screening', RISK],
  ['menu-suspicious', ['可疑交易筛选', 'Suspicious transactions'], '', '/Customer/suspiciousTransactions', RISK],
  [
    'menu-suspicious-contract',
    ['合同可疑交易', 'Suspicious transactions by contract'],
    '',
    '/Customer/suspiciousTransactionsByContract',
    RISK,
  ],
]);
