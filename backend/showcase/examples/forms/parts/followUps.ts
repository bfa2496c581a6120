/** A visit that is stored with what it changes elsewhere: the customer's state, its rating and its bills. */
import { amount, type FieldRow, form } from '@backend/exampleData/templates';

/**
 * Ids and names in enum and enumNames belong together by position, so both lists must grow in
 * step. The invoice name starts as that of the default customer, but no row links it to
 * customerId: choosing the other customer leaves it standing. Both amounts start at 726604.23, so
 * the application covers all that is not invoiced yet. shareMG is typed as an array because it
 * holds several user ids, and billStatusApply takes its texts from the same code list as
 * billStatus.
 */
const VISIT: FieldRow[] = [
  [
    'customerId',
    '客户',
    'Customer',
    'SelectWidget',
    { must: true, defaultValue: 'cust1001' },
    { enum: ['cust1001', 'cust1010'], enumNames: ['江宁安和医院有限公司', '南京市云溪医院'] },
  ],
  ['visitDate', '拜访日期', 'Visited on', 'DateWidget', { must: true }],
  [
    'advanceOpinions',
    '推进意见',
    'Recommendation',
    'RadioWidget',
    { defaultValue: '1' },
    { enum: ['1', '2'], enumNames: ['继续推进', '暂缓'] },
  ],
  ['primaryMG', '客户经理', 'Manager', 'RbacUserSelectWidget'],
  ['shareMG', '协办人员', 'Shared with', 'DisplayWidget', { displayFun: 'getUserNamesByUsersId' }, { type: 'array' }],
  ['ratingResult', '评级结果', 'Rating', 'SelectParamWidget', { paramCode: 'obligorRating' }],
  ['ratingDate', '评级日期', 'Rated on', 'DateWidget'],
  ['custName', '开票名称', 'Name on the invoice', 'InputWidget', { defaultValue: '江宁安和医院有限公司' }],
  ['taxIdentNum', '纳税人识别号', 'Tax number', 'InputWidget', { defaultValue: '91320115MA1K7R2D8K' }],
  ['UnInvoiceMoney', '未开票金额', 'Not invoiced yet', 'InputNumberWidget', { ...amount, defaultValue: 726604.23 }],
  ['applyInvoiceMoney', '申请开票金额', 'To be invoiced', 'InputNumberWidget', { ...amount, defaultValue: 726604.23 }],
  ['billStatus', '票据状态', 'State of the bills', 'SelectParamWidget', { paramCode: 'billStatus', defaultValue: '3' }],
  [
    'billStatusApply',
    '申请状态',
    'State of the application',
    'DisplayWidget',
    { displayFun: 'getParamName', paramCode: 'billStatus' },
  ],
  ['receiptNo', '收据号', 'Receipt no.', 'DisplayWidget'],
  ['telephoneRecord', '电话记录', 'Notes of the call', 'TextAreaWidget', { colspan: 12 }],
];

/**
 * Tells two of the rules before saving which collection they work on; both get this same object.
 */
const CUSTOMER = { serviceName: 'customer', collectionName: 'customer_basic_info' };
/** The receivable that the bills belong to. */
const DEBT: FieldRow[] = [
  ['debtId', '应收账款', 'Receivable', 'InputWidget', { defaultValue: 'receivable1term1' }],
  ['paymentType', '款项类型', 'Kind of payment', 'InputWidget', { defaultValue: '00' }],
  ['contractId', '合同', 'Contract', 'InputWidget', { defaultValue: 'contract1' }],
];

/**
 * Visit and receivable form one flat list of fields, without groups, so their names must not
 * clash. Three of the rules get no params, hence no field names from here: renaming a field means
 * looking into those rules too. ratingResult is the name of a rule here and of a field above.
 */
export const followUpSchema = {
  ...form([...VISIT, ...DEBT]),
  beforeSave: [
    { function: 'custOP' },
    { function: 'receiptApply' },
    { function: 'updataInformation', params: CUSTOMER },
    { function: 'ratingResult', params: CUSTOMER },
    { function: 'invoiceApply' },
  ],
};
