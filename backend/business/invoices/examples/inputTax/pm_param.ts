/*
 * Gives the two states of an input invoice their titles.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('发票管理')('inputTaxState', '进项税票状态', [
    ['0', '待确认', 'To be confirmed'],
    ['1', '已确认', 'Confirmed'],
  ]),
];
