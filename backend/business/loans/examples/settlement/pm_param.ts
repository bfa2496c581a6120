/*
 * Names the states of a term, with code 2 listed between 0 and 1.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('租赁管理')('termPayStatus', '期次还款状态', [
    ['0', '未还', 'Open'],
    ['2', '部分已还', 'Paid in part'],
    ['1', '已还', 'Paid'],
  ]),
];
