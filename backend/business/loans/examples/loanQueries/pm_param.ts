/*
 * Defines the choices that the select fields of the loan lists look up by paramCode, all under one
 * heading. The codes, not the labels, are what the rows and the isState maps refer to.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('融资管理');

export const examples = [
  type('loanBusiness', '借据业务', [
    ['lease', '融资租赁', 'Leases'],
    ['Manufacturer', '厂商租赁', 'Manufacturers'],
  ]),
  // The codes are those of bills, which have principal and interest apart.
  type('dueFor', '应收款项', [
    ['01', '租金', 'Rent'],
    ['02', '手续费', 'Handling fee'],
    ['03', '保证金', 'Deposit'],
    ['06', '保理费', 'Factoring fee'],
    ['07', '违约金', 'Compensation'],
  ]),
  type('taxRateState', '税率状态', [
    ['1', '一致', 'Unchanged'],
    ['0', '已变更', 'Has changed'],
  ]),
  type('payoutState', '放款状态', [
    ['1', '已放款', 'Paid out'],
    ['0', '申请中', 'Asked for'],
  ]),
];
