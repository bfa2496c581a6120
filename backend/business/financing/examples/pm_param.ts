/*
 * Lists the choices behind the select fields of financing, each as a code with a Chinese and an
 * English name. Records hold the code, and templates find a list by its name. Some expressions in
 * sys_template.ts test codes such as 6 and 8, so renumbering means changing those too.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('融资管理');

export const examples = [
  type('financingAlgTemplate', '还本方式', [
    ['01', '到期一次还本', 'At the end'],
    ['02', '按还本计划', 'By a plan'],
    ['03', '按资方还款表', "By the lender's schedule"],
    ['6', '等额本金', 'Equal principal'],
    ['7', '导入还款表', 'Imported schedule'],
    ['8', '按期付息、到期还本', 'Interest, principal at the end'],
  ]),
  type('financingCustType', '资方类型', [
    ['1', '银行', 'Bank'],
    ['2', '其他金融机构', 'Other financial institution'],
    ['3', '同业', 'Interbank'],
    ['10', '集团内', 'Within the group'],
  ]),
  type('withdrawalStatus', '提款状态', [
    ['1', '未还款', 'Open'],
    ['2', '还款中', 'Being repaid'],
    ['3', '已结清', 'Repaid'],
  ]),
  type('financingRepaymentState', '还款状态', [
    ['0', '未还款', 'Open'],
    ['1', '已还款', 'Repaid'],
    ['2', '待付款', 'To be paid'],
  ]),
  type('financingRepaymentType', '还款类型', [
    ['1', '还本', 'Principal'],
    ['2', '付息', 'Interest'],
    ['3', '还本付息', 'Principal and interest'],
  ]),
];
