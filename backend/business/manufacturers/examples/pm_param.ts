/*
 * Lists the codes of the manufacturers' business with their Chinese and English labels. Forms and
 * lists refer to a list by its first argument.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('租赁管理');

/**
 * The codes of leaseOrigin are also written into the commands of the list of all leases.
 */
export const examples = [
  type('lesseePayment', '厂商业务款项类型', [
    ['1', '保证金', 'Deposit'],
    ['2', '手续费', 'Handling fee'],
    ['3', '服务费', 'Service fee'],
    ['6', '其他费用', 'Other charge'],
  ]),
  type('collectOrExpend', '收支方向', [
    ['1', '收', 'Collected'],
    ['2', '支', 'Paid out'],
  ]),
  type('lesseeLeaseState', '厂商租赁物状态', [
    ['01', '租赁中', 'Leased'],
    ['02', '已结清', 'Paid up'],
  ]),
  type('leaseOrigin', '租赁物来源', [
    ['lease', '租赁项目', 'Leasing projects'],
    ['Manufacturer', '厂商项目', "Manufacturers' projects"],
  ]),
];
