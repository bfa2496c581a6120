/*
 * Lists the choices, in Chinese and English, for the fields of a check. The codes are what gets
 * stored: beginChecks compares the kind with 'factoring', and the quarters run from '1' to '4'.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('资产管理');

export const examples = [
  type('checkQuarter', '检查季度', [
    ['1', '第一季度', 'First quarter'],
    ['2', '第二季度', 'Second quarter'],
    ['3', '第三季度', 'Third quarter'],
    ['4', '第四季度', 'Fourth quarter'],
  ]),
  type('checkKind', '检查业务', [
    ['lease', '租赁', 'Leasing'],
    ['factoring', '保理', 'Factoring'],
  ]),
  type('checkState', '检查状态', [
    ['0', '检查中', 'Under way'],
    ['1', '已完成', 'Done'],
  ]),
  type('businessState', '经营状况', [
    ['1', '正常', 'As usual'],
    ['2', '需关注', 'To be watched'],
    ['3', '异常', 'In trouble'],
  ]),
];
