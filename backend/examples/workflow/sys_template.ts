/** The forms that the steps of the example processes fill in. */
import { type FieldRow, form, template } from '../../exampleTemplates';

/**
 * Some rows spread this and others, such as business, pass the object itself as their options.
 * Nothing may write into it, or the rows that share it would change together.
 */
const wide = { colspan: 12, maxLength: 1000 };
/**
 * Two decimals, for percentages such as xirr and roe as well as for money.
 */
const amount = { precision: 2 };

/**
 * A row gives the field's name, its Chinese and English label, the widget and the options. The
 * labels can be reworded freely, but the name is the key of the field.
 */
const REVIEW: FieldRow[] = [
  ['reviewDate', '年审日期', 'Reviewed on', 'DateWidget', { must: true }],
  ['paidTerms', '已还期数', 'Terms paid', 'InputNumberWidget', { must: true }],
  ['repayment', '还款情况', 'Repayment', 'TextAreaWidget', { must: true, ...wide }],
  ['business', '经营情况', 'Business', 'TextAreaWidget', wide],
  ['proposal', '年审建议', 'Proposal', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * The row for the upload ends after its widget, as a row may leave out its options.
 */
const REVIEW_DOCUMENTS: FieldRow[] = [
  ['reportYear', '报表年度', 'Year of the report', 'InputNumberWidget', { must: true }],
  ['financialReport', '财务报表', 'Financial report', 'FileUploadWidget'],
  ['note', '说明', 'Note', 'TextAreaWidget', wide],
];

/**
 * The interest rate keeps four decimals, so 4.3525 can be entered in full; with the shared amount
 * options it would have only two.
 */
const SPECIAL_PRICE: FieldRow[] = [
  ['startDate', '起息日', 'Value date', 'DateWidget', { must: true }],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, precision: 4 }],
  ['xirr', 'XIRR（%）', 'XIRR (%)', 'InputNumberWidget', amount],
  ['roe', 'ROE（%）', 'ROE (%)', 'InputNumberWidget', amount],
  ['selledReceivables', '转让应收账款', 'Receivables sold', 'InputNumberWidget', { must: true, ...amount }],
  ['forfaitingAmount', '保理额度', 'Factoring limit', 'InputNumberWidget', amount],
  ['reason', '申请理由', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Three templates use these rows, for deposit refunds, other refunds and legal fees. A field added
 * or made required here changes all three forms.
 */
const PAYMENT: FieldRow[] = [
  ['payee', '收款人', 'Payee', 'InputWidget', { must: true }],
  ['amount', '付款金额', 'Amount', 'InputNumberWidget', { must: true, ...amount }],
  ['openingBank', '开户行', 'Bank', 'InputWidget', { must: true }],
  ['bankAccountNo', '银行账号', 'Account no.', 'InputWidget', { must: true }],
  ['paymentDate', '付款日期', 'Paid on', 'DateWidget', { must: true }],
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
];

const CREDIT_APPLICATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['applyAmount', '申请额度', 'Limit applied for', 'InputNumberWidget', { must: true, ...amount }],
  ['term', '期限（月）', 'Months', 'InputNumberWidget', { must: true }],
  ['purpose', '资金用途', 'Purpose', 'TextAreaWidget', { must: true, ...wide }],
  ['security', '担保方式', 'Security', 'TextAreaWidget', wide],
];

/**
 * The start page settings in flow_data_config.ts read custName, projectName and amount by the same
 * names when a process starts from a project, so a field renamed here must be renamed there too.
 */
const PROJECT: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { must: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['leaseType', '租赁方式', 'Lease type', 'SelectParamWidget', { paramCode: 'leaseType' }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { must: true, ...amount }],
  ['subject', '租赁物', 'Leased assets', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * The charge and the part to be waived are separate required amounts, so a request shows both
 * figures side by side.
 */
const WAIVER: FieldRow[] = [
  ['overdueAmount', '逾期费', 'Late charge', 'InputNumberWidget', { must: true, ...amount }],
  ['applyWaiveAmount', '申请减免金额', 'Waiver applied for', 'InputNumberWidget', { must: true, ...amount }],
  ['reason', '减免原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Each entry joins a code, a title, a collection and a form; the last word is the service: credit,
 * lease or payment. The three payment templates write to the same collection, paymentApply_Info,
 * so there the code tells their records apart. The titles are in Chinese only, while the labels of
 * the fields come in both languages.
 */
export const examples = [
  template('annualReview', '年审报告', 'limit_annual_review', form(REVIEW), 'credit'),
  template('annualReviewDocuments', '客户资料', 'limit_annual_documents', form(REVIEW_DOCUMENTS), 'credit'),
  template('specialPriceApply', '特殊价格申请', 'pricing_special_apply', form(SPECIAL_PRICE), 'credit'),
  template('newCreditApproval', '授信申请', 'limit_credit_apply', form(CREDIT_APPLICATION), 'credit'),
  template('LeasingProjectBasic', '项目信息', 'project_basic_info', form(PROJECT), 'lease'),
  template('waiveApplication', '减免申请', 'lpc_waive_info', form(WAIVER), 'payment'),
  template('marginRefundRequest', '保证金退还', 'paymentApply_Info', form(PAYMENT), 'payment'),
  template('otherRefundRequest', '其他退款', 'paymentApply_Info', form(PAYMENT), 'payment'),
  template('LawFeePaymentRequest', '法律付款', 'paymentApply_Info', form(PAYMENT), 'payment'),
];
