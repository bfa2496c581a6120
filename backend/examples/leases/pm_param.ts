/*
 * Defines the two choices of `financeRepayMethod`, each with its code and labels.
 */
import { typesOf } from '../../exampleParams';

const type = typesOf('融资管理');

export const examples = [
  type('financeRepayMethod', '融资还款方式', [
    ['01', '到期一次还本', 'At the end'],
    ['02', '按计划还本', 'By a plan'],
  ]),
];
