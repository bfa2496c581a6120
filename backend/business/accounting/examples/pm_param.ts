/*
 * Builds the lists of codes, with Chinese and English labels, that accounting fields offer for
 * selection. Fields refer to a list by its first argument, such as `postingKey`, and records store
 * the codes, so changing a code breaks the templates and entries that use it.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('会计核算');

export const examples = [
  type('documentType', '凭证类型', [
    ['DZ', '收款凭证', 'Receipt'],
    ['DA', '客户往来', 'Customer account'],
    ['KZ', '付款凭证', 'Payment'],
    ['SA', '手工凭证', 'Manual entry'],
  ]),
  type('postingKey', '借贷方向', [
    ['40', '借', 'Debit'],
    ['50', '贷', 'Credit'],
  ]),
  type('bookedFunction', '业务功能', [
    ['collected', '收款核销', 'Verified receipt'],
    ['unclaimed', '未认领收款', 'Unclaimed receipt'],
    ['balance', '收款余额', 'Rest of a receipt'],
    ['paid', '付款', 'Payment'],
    ['relieved', '减免核销', 'Waiver or write-off'],
  ]),
  type('bookedKind', '业务范围', [
    ['lease', '租赁', 'Leases'],
    ['factoring', '保理', 'Factoring'],
    ['0', '租赁放款', 'Payouts of leases'],
    ['0factoring', '保理放款', 'Payouts of factoring'],
    ['1', '保证金退还', 'Deposit refunds'],
    ['2', '法律付款', 'Law fees'],
    ['3', '其他退款', 'Other refunds'],
    ['4', '其他付款', 'Other payments'],
  ]),
];
