/*
 * Spreads the pages for looking up loans and dues over five existing menus, each entry with its
 * path and the roles it is meant for. Each call of menu returns a list, which is spread so that
 * one flat list is exported.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * For entries that are open to staff in general.
 */
const STAFF = ['staff'];
/**
 * Shared by the amortisation plans, the interest rates and the tax rates, so a role added here
 * gains all three.
 */
const MONEY = ['Finance', 'CFO', 'OP', 'OPTL'];

/**
 * Entries with a narrower circle spell out their roles: the GBS account, the returns on equity,
 * the bureau balances and, for admin alone, the cost of funds. A menu can therefore mix both
 * kinds, as menu-payments does.
 */
export const examples = [
  ...menu('menu-statistics', [
    ['menu-repayment-statistics', ['回款统计', 'Repayments'], '', '/Receipts/repaymentStatistics', STAFF],
    ['menu-industry-loans', ['行业放款分布', 'Loans by industry'], '', '/Loan/industryLoanChart', STAFF],
  ]),
  ...menu('menu-payments', [
    ['menu-due-this-month', ['本月应收', 'Due this month'], '', '/Receipts/dueThisMonth', STAFF],
    ['menu-receivables', ['应收租金', 'Rents due'], '', '/Receipts/receivables', STAFF],
    ['menu-other-receivables', ['其他应收款', 'Other dues'], '', '/Receipts/otherReceivables', STAFF],
    ['menu-due-notices', ['保理到期管理', 'Factoring dues'], '', '/Receipts/dueNotices', STAFF],
    ['menu-activations', ['保理放款汇总', 'Factoring payments'], '', '/Receipts/activations', STAFF],
    ['menu-gbs', ['GBS付款账户', 'GBS account'], '', '/Receipts/gbsPayment', ['Finance', 'CFO']],
    ['menu-payouts', ['放款查询', 'Payouts'], '', '/Receipts/payouts', STAFF],
  ]),
  ...menu('menu-leases', [
    ['menu-loans', ['借据查询', 'Loans'], '', '/Receipts/loans', STAFF],
    ['menu-loan-balances', ['借据余额', 'Loan balances'], '', '/Receipts/loanBalances', STAFF],
    ['menu-amortisation-plans', ['摊销计划', 'Amortisation plans'], '', '/quotationManage/amortisationPlans', MONEY],
    ['menu-interest-rates', ['利率调整', 'Interest rates'], '', '/quotationManage/interestRates', MONEY],
    ['menu-tax-adjustments', ['税率调整', 'Tax rates'], '', '/quotationManage/taxRates', MONEY],
  ]),
  ...menu('menu-credit', [
    ['menu-roe-reports', ['ROE测算记录', 'Returns on equity'], '', '/business/credit/roeReports', ['CA', 'CRO', 'CEO']],
    ['menu-register-balances', ['征信贷款余额', 'Bureau balances'], '', '/Receipts/registerBalances', ['CA', 'CRO']],
  ]),
  ...menu('menu-prices', [
    ['menu-fund-costs', ['资金成本率', 'Cost of funds'], '', '/quotationManage/fundCosts', ['admin']],
  ]),
];
