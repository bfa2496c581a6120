/*
 * Defines two parameter lists whose first three codes agree; paymentState adds '3' for payments
 * still to be made.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('收付款管理');

export const examples = [
  type('workFlowResult', '付款结果', [
    ['0', '成功', 'Succeeded'],
    ['1', '失败', 'Failed'],
    ['2', '已撤销', 'Cancelled'],
  ]),
  type('paymentState', '付款状态', [
    ['0', '成功', 'Succeeded'],
    ['1', '失败', 'Failed'],
    ['2', '已撤销', 'Cancelled'],
    ['3', '待付款', 'To be paid'],
  ]),
];
