/*
 * Defines the choice lists behind the discount pages. Order matters in the two counted lists,
 * since the label form takes '2' to mean named customers, the second entry of its list.
 */
import { counted, typesOf } from '@backend/exampleData/params';

const type = typesOf('租赁管理');

export const examples = [
  type(
    'discountMode',
    '折扣方式',
    counted([
      ['利率下浮（百分点）', 'Off the rate (points)'],
      ['保理费减免（%）', 'Off the factoring fee (%)'],
    ]),
  ),
  type(
    'scopeApplication',
    '适用范围',
    counted([
      ['全部债务人', 'All debtors'],
      ['指定客户', 'Named customers'],
    ]),
  ),
  type('discountLabelState', '折扣标签状态', [
    ['1', '有效', 'In force'],
    ['0', '未生效或已到期', 'Not in force'],
  ]),
  type('discountHeld', '是否持有标签', [
    ['1', '已分配', 'Held'],
    ['0', '已解除', 'No longer held'],
  ]),
];
