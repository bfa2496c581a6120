/** Letters to customers who are late. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SEARCH,
  START,
  template,
} from '@backend/exampleData/templates';
import { CHARGES, COLLECTOR, CUSTOMER, date, LATE, NUMBER } from '../parts/columns';

const fixed = { disabled: true };
const amount = { ...fixed, precision: 2 };

const RECIPIENTS: FieldRow[] = [
  ['Select', '发函', 'Gets a letter', 'CheckboxWidget', { width: 90, editableInList: true, ...apart }],
  ['custName2', '收函人', 'Recipient', 'InputWidget', { ...fixed, width: 240, isDefaultSearchLabel: true, ...apart }],
  ['role', '身份', 'As', 'SelectParamWidget', { ...fixed, paramCode: 'letterRecipient', width: 90, ...apart }],
  ['address', '寄送地址', 'Address', 'InputWidget', { editableInList: true, width: 280, ...apart }],
  ['cellNum', '联系电话', 'Telephone', 'InputWidget', { editableInList: true, width: 130, ...apart }],
];

const LETTER: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', fixed],
  ['singleFactorProtocolCode', '合同编号', 'Contract no.', 'InputWidget', fixed],
  ['overduedays', '逾期天数', 'Days late', 'InputNumberWidget', { ...fixed, precision: 0 }],
  ['overdueAmount', '逾期金额', 'Late', 'InputNumberWidget', amount],
  ['unpaidLPCSum', '未收违约金', 'Late charges', 'InputNumberWidget', amount],
  ['allCollection', '催收总额', 'To be collected', 'InputNumberWidget', amount],
  ['CollectionManager', '催收员', 'Collector', 'RbacUserSelectWidget', fixed],
  ['salesManager', '客户经理', 'Manager', 'RbacUserSelectWidget', fixed],
  ['applyDate', '申请日期', 'Asked for on', 'DateWidget', fixed],
  innerList('info', '收函人', 'Recipients', RECIPIENTS, {}, { noAddButton: true, noRemoveButton: true }),
  ['remark', '申请说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

export const examples = [
  template('vorbCsglHjsqApply', ['催收函申请', 'Letters to customers'], 'vorb_csgl_hjsq', form(LETTER), {
    serviceName: 'contract',
    category: 'payment',
  }),
  template(
    'overdueCustomers',
    ['逾期客户', 'Customers who are late'],
    'customer_basic_info_res',
    list([CUSTOMER, NUMBER, ...LATE, CHARGES, date('lastPaymentDate', '最近还款日', 'Last paid'), COLLECTOR], {
      search: ['custName', 'collector'],
      searchButtons: [START, SEARCH, RESET],
      command: JSON.stringify({ of: '$$:props.refData.custId' }),
    }),
    'payment',
  ),
];
