/*
 * Lists the coded choices for how a funding is repaid, how late a rent is and whether a value date
 * holds, with labels in two languages.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('融资管理');

/**
 * Codes stay text: as numbers, '00' and '0' of `overdueRange` would be the same.
 */
export const examples = [
  type('financeRepayMethod', '融资还款方式', [
    ['01', '到期一次还本', 'At the end'],
    ['02', '按计划还本', 'By a plan'],
  ]),
  type('overdueRange', '逾期区间', [
    ['00', '未逾期', 'Not late'],
    ['0', '当日到期', 'Due that day'],
    ['1', '1-30天', '1 to 30 days'],
    ['2', '31-60天', '31 to 60 days'],
    ['3', '61-90天', '61 to 90 days'],
    ['4', '91-180天', '91 to 180 days'],
    ['5', '181-360天', '181 to 360 days'],
    ['6', '360天以上', 'More than 360 days'],
  ]),
  type('valueDateState', '起息日状态', [
    ['1', '有效', 'In force'],
    ['0', '无效', 'Ended'],
  ]),
];
