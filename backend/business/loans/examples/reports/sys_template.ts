/** What a year and a month have brought. */
import {
  at,
  count,
  EXPORT,
  type FieldRow,
  late,
  list,
  money,
  RESET,
  SEARCH,
  shown,
  template,
  without,
} from '@backend/exampleData/templates';

/**
 * The order counts: totals are made from the fourth row on, so `queryYear`, `month` and `terms`
 * must stay in front. A row added behind them is totalled too.
 */
const YEAR: FieldRow[] = [
  [
    'queryYear',
    '年度',
    'Year',
    'DateWidget',
    { must: true, timeType: 'year', isNoCondition: true, defaultValue: '$:context.refData.queryYear' },
  ],
  shown('month', '月份', 'Month', 100),
  count('terms', '应收期数', 'Terms due', 100),
  money('planCollectAmount', '应收租金', 'Rents due'),
  money('collectedAmount', '已收金额', 'Collected'),
  money('openAmount', '未收金额', 'Still open'),
  ...late('overdueAmount', money('overdueAmount', '逾期金额', 'Late')),
  money('principal', '应收本金', 'Principal due'),
  money('interest', '应收利息', 'Interest due'),
];

/**
 * The totals of this list are given by name further down, so its rows can change places freely.
 * The days late are left out there, as days of different contracts make no sum.
 */
const MONTH: FieldRow[] = [
  [
    'reportMonth',
    '月份',
    'Month',
    'DateWidget',
    { must: true, timeType: 'month', isNoCondition: true, defaultValue: '$:context.refData.reportMonth' },
  ],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('contractCode', '合同编号', 'Contract no.', 115),
  money('principalAfter', '月末剩余本金', 'Principal left'),
  ...late(
    'overdueDays',
    money('overdueAmount', '逾期金额', 'Late', 130),
    count('overdueDays', '逾期天数', 'Days late', 90),
  ),
  money('collected', '本月收租', 'Rents collected'),
  money('paidOut', '本月放款', 'Paid out'),
  money('principalBefore', '月初剩余本金', 'Principal before'),
];

/**
 * Spread into both lists, so a change here reaches the yearly and the monthly report alike.
 */
const buttons = { searchButtons: [SEARCH, RESET, EXPORT], appHasTopButton: true };

/**
 * Both commands are JSON text that carries the chosen period as `of`. The '$$:' expression is only
 * a piece of that text here, as in {"of":"$$:queryFormData.queryYear"}, and isn't worked out while
 * the template is built. The field in `search` must keep the name which that expression reads.
 */
export const examples = [
  template(
    'yszjzlTjQuery',
    ['年度应收统计', 'Rents of a year'],
    'account_receivable',
    without(
      list(YEAR, {
        ...buttons,
        search: ['queryYear'],
        command: JSON.stringify({ of: '$$:queryFormData.queryYear' }),
        totalUpFields: YEAR.slice(3).map(([name]) => name),
      }),
      'queryYear',
    ),
    { serviceName: 'archive', category: 'payment' },
  ),
  template(
    'monthlyReportQuery',
    ['月度报表', 'Monthly report'],
    'contract_main_info_res',
    without(
      list(MONTH, {
        ...buttons,
        search: ['reportMonth', 'custName', 'contractCode'],
        command: JSON.stringify({ of: '$$:queryFormData.reportMonth' }),
        totalUpFields: ['principalAfter', 'overdueAmount', 'collected', 'paidOut', 'principalBefore'],
      }),
      'reportMonth',
    ),
    { serviceName: 'contract', category: 'payment' },
  ),
];
