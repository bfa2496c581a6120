/*
 * Three processes around money that is paid out, as plain data that does nothing by itself. Each
 * one says who starts it and which records it is about, and its steps then carry it on in order of
 * time.
 */
import type { Case } from '@backend/story/playing';

/**
 * Days count backwards, so they fall from step to step, and the first step shares the day of its
 * case: `process6` starts at 8 and goes on at 7 and 6.
 */
export const cases: Case[] = [
  {
    id: 'process6',
    process: 'marginReturn',
    by: 'zhangwei',
    daysAgo: 8,
    context: {
      custId: 'cust1006',
      custName: '苏州安和妇儿医院有限公司',
      contractId: 'contract6',
      loanId: 'loan6',
      payoutId: 'payout6b',
      payer: 'cust1006',
      marginRemain: '120000.00',
    },
    steps: [
      ['zhangwei', 'submit', 8],
      ['chenjing', 'submit', 7, '合同已提前结清，无未了事项。'],
      ['lina', 'submit', 6, '无欠款，同意退还。'],
    ],
  },
  {
    id: 'process6b',
    process: 'paymentOtherRefund',
    by: 'wangqiang',
    daysAgo: 4,
    context: {
      custId: 'cust1006',
      custName: '苏州安和妇儿医院有限公司',
      itemId: 'inflow6term12',
      payoutId: 'payout6c',
    },
    steps: [
      ['wangqiang', 'submit', 4],
      ['gaofei', 'submitSH', 3, '核对无误，客户结清时多付 1,000.00 元。'],
    ],
  },
  {
    id: 'process5',
    process: 'LawFeePaymentApply',
    by: 'zhaolei',
    daysAgo: 7,
    context: {
      custId: 'cust1005',
      custName: '南京远途冷链物流有限公司',
      payoutId: 'payout5c',
      lawFeeUniqueId: 'agency5fee04',
    },
    steps: [
      ['zhaolei', 'submit', 7],
      ['hejun', 'approve', 5, '同意，按委托合同支付。'],
    ],
  },
];
