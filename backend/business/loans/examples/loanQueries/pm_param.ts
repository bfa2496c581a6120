import { typesOf } from '@backend/exampleData/params';

const type = typesOf('融资管理');

export const examples = [
  type('loanBusiness', '借据业务', [
    ['lease', '融资租赁', 'Leases'],
    ['Manufacturer', '厂商租赁', 'Manufacturers'],
  ]),
  type('otherDue', '其他应收款', [
    ['-3', '费用', 'Charges'],
    ['-4', '保证金', 'Deposit'],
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
