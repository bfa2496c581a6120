/*
 * Builds the menu entries of financing in two groups and joins them into one list. The first group
 * leads to the pages that manage and evaluate, the second to the pages that start a request.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * These two roles get the management pages.
 */
const TREASURY = ['Finance', 'CFO'];
/**
 * Starting a request is offered to a narrower circle than looking at the lists.
 */
const APPLYING = ['Finance'];
/**
 * Common beginning of the management paths; the start pages lie elsewhere and are written out.
 */
const MANAGED = '/business/financing';

/**
 * The last part of a start path is the code that flow_data_config.ts gives to startOf, so the two
 * have to change together.
 */
export const examples = menu('menu-financing', [
  ['menu-lenders', ['融资客户', 'Lenders'], '', `${MANAGED}/CustomerManage/CustomerQuery`, TREASURY],
  ['menu-financing-contracts', ['融资合同', 'Financing contracts'], '', `${MANAGED}/ContractManage/Query`, TREASURY],
  ['menu-withdrawals', ['融资提款', 'Withdrawals'], '', `${MANAGED}/WithdrawalManage/Query`, TREASURY],
  ['menu-financing-repayments', ['融资还款', 'Repayments'], '', `${MANAGED}/RepaymentManage/Query`, TREASURY],
  ['menu-capital-position', ['头寸预测分析', 'Capital position'], '', `${MANAGED}/CapitalPositionForecast`, TREASURY],
  ['menu-financing-balances', ['融资月末余额', 'Monthly balances'], '', `${MANAGED}/MonthBalance`, TREASURY],
  ['menu-financing-weighted', ['融资加权查询', 'Weighted borrowing'], '', `${MANAGED}/Weighted`, TREASURY],
  ['menu-fund-transfers', ['资金划转', 'Fund transfers'], '', `${MANAGED}/FundTransfer`, TREASURY],
  [
    'menu-financing-algorithms',
    ['融资算法模板', 'Algorithm templates'],
    '',
    `${MANAGED}/WithdrawalManage/algtemplateConfig/algTemplateQuery`,
    TREASURY,
  ],
  ['menu-bank-codes', ['银行联行号', 'Bank codes'], '', `${MANAGED}/BankUnionCode`, TREASURY],
]).concat(
  menu('menu-start', [
    [
      'menu-start-financingContract',
      ['融资合同审批', 'Financing contract'],
      '',
      '/taskguide/start/financingContract',
      APPLYING,
    ],
    [
      'menu-start-financingContractAdjust',
      ['融资合同调整', 'Financing adjustment'],
      '',
      '/taskguide/start/financingContractAdjust',
      APPLYING,
    ],
    [
      'menu-start-financingWithdrawal',
      ['融资提款申请', 'Withdrawal'],
      '',
      '/taskguide/start/financingWithdrawal',
      APPLYING,
    ],
  ]),
);
