/** The forms of the steps that lead to a payment of a factoring contract, and short views of its records. */
import { amount, type FieldRow, form, list, sublist, template, wide, YES_OR_NO } from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';

/**
 * Options of a required choice of a user or department. Without an argument the key defaultValue
 * is left out altogether: user('currentUser') gives { must: true, defaultValue: 'currentUser' },
 * user() gives just { must: true }.
 */
const user = (defaultValue?: string) => ({ must: true, ...(defaultValue && { defaultValue }) });

/**
 * Every entry becomes a form on the collection factor_payment_info, where paymentRequests.ts looks
 * up the papers of a process. The field names matter there: settleRequest reads payDate from the
 * arrangement and prefers it to the date in the request, and demandAmount compares an amount
 * entered in such a paper with the one asked for.
 */
const STEPS: [code: string, title: Title, rows: FieldRow[]][] = [
  [
    'paymentOffice',
    ['经办信息', 'Handled by'],
    [
      ['handler', '经办人', 'Handled by', 'RbacUserSelectWidget', user('currentUser')],
      ['department', '经办部门', 'Department', 'RbacGroupSelectWidget', user('currentUserGroup')],
      ['telephone', '联系电话', 'Telephone', 'InputWidget', { must: true }],
    ],
  ],
  [
    'paymentReviewers',
    ['审查人员', 'Reviewers'],
    [
      ['riskInitialReview', '风险初审人', 'Risk review', 'SelectUserFromRoleWidget', { ...user(), roleCode: 'CA' }],
      [
        'riskAuthorityHolder',
        '风险审批人',
        'Risk approval',
        'SelectUserFromRoleWidget',
        { ...user(), roleCode: 'CRO' },
      ],
    ],
  ],
  [
    'paymentDecision',
    ['核定付款', 'Agreed payment'],
    [
      ['approvedAmount', '核定金额', 'Agreed amount', 'InputNumberWidget', { must: true, ...amount }],
      ['condition', '付款条件', 'Conditions', 'TextAreaWidget', wide],
    ],
  ],
  [
    'paymentApproval',
    ['审批结论', 'Decision'],
    [['validUntil', '有效期至', 'Valid until', 'DateWidget', { must: true }]],
  ],
  [
    'paymentArrangement',
    ['放款安排', 'Arrangement of the payment'],
    [
      ['approvedAt', '批准日期', 'Approved', 'DateWidget', { must: true }],
      ['payDate', '付款日期', 'Paid on', 'DateWidget', { must: true }],
      ['payAmount', '付款金额', 'Amount', 'InputNumberWidget', { must: true, ...amount }],
    ],
  ],
];

/** Written when it is saved. */
const signed = (name: string) => ({ disabled: true, showExpression: `!!rootFormData.${name}` });
/**
 * The explanation appears once hasChanged is '1'. Each date depends on the person beside it and
 * not on itself, so 'time' shows as soon as evaluator is set, and reTime as soon as reEvaluator
 * is. These four are disabled, because nobody types them in.
 */
const CHANGE: FieldRow[] = [
  ['hasChanged', '是否有变动', 'Anything changed', 'RadioWidget', { must: true }, YES_OR_NO],
  [
    'description',
    '变动说明',
    'What has changed',
    'TextAreaWidget',
    { ...wide, showExpression: "rootFormData.hasChanged == '1'", must: true },
  ],
  ['evaluator', '评估人', 'Judged by', 'RbacUserSelectWidget', signed('evaluator')],
  ['time', '评估日期', 'Judged on', 'DateWidget', signed('evaluator')],
  ['reEvaluator', '复核人', 'Checked by', 'RbacUserSelectWidget', signed('reEvaluator')],
  ['reTime', '复核日期', 'Checked on', 'DateWidget', signed('reEvaluator')],
];

/** Short views of the records that a process is about. */
const VIEWS: [code: string, title: Title, collection: string, service: string, rows: FieldRow[]][] = [
  [
    'caseContract',
    ['合同', 'Contract'],
    'contract_main_info',
    'contract',
    [
      ['ContractCode', '合同编号', 'Contract no.', 'InputWidget'],
      ['custName', '客户名称', 'Customer', 'InputWidget'],
      ['sellerName', '卖方', 'Seller', 'InputWidget'],
      ['principal', '合同金额', 'Amount', 'InputNumberWidget', amount],
      ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', amount],
      ['signDate', '签订日期', 'Signed on', 'DateWidget'],
    ],
  ],
  [
    'caseLimit',
    ['额度', 'Limits'],
    'limit_credit_info',
    'credit',
    [
      ['limitCode', '额度编号', 'Limit no.', 'InputWidget'],
      ['totalLimitAmount', '总额度', 'Total limit', 'InputNumberWidget', amount],
      ['usedAmount', '已用额度', 'Used', 'InputNumberWidget', amount],
      ['availableAmount', '可用额度', 'Available', 'InputNumberWidget', amount],
      ['limitEndDate', '额度到期日', 'Ends on', 'DateWidget'],
    ],
  ],
  [
    'caseLoan',
    ['借据', 'Loan'],
    'contract_loan_info',
    'contract',
    [
      ['loanNum', '借据编号', 'Loan no.', 'InputWidget'],
      ['loanAmount', '放款金额', 'Amount', 'InputNumberWidget', amount],
      ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', amount],
      ['actualLoanDate', '放款日期', 'Paid out on', 'DateWidget'],
    ],
  ],
];

/** Chosen among the companies of one role. */
const company = (role: string, name: string) => ({
  must: true,
  code: 'custBasicInfoQuery',
  serviceName: 'customer',
  condition: { custRole: role },
  mapValues: { [name]: 'custName', [name.replace('Name', 'Id')]: 'id' },
});

/** Which supplier sells to which customer. */
const SUPPLIERS: Title = ['供应商与客户', 'Suppliers and customers'];
/**
 * Serves both as the form and as the columns of the list. Choosing a company fills two fields,
 * since company derives the second name from the first: 'supplierName' takes custName, and
 * 'supplierId' takes the id. A field passed to it must therefore contain 'Name', or both keys
 * would be the same and the name would be lost. In the last row the width stands after the spread,
 * so that 300 wins over any width in it.
 */
const SUPPLIER: FieldRow[] = [
  ['supplierName', '供应商', 'Supplier', 'SelectSchemaWidget', company('1', 'supplierName')],
  ['customerName', '客户', 'Customer', 'SelectSchemaWidget', company('0', 'customerName')],
  ['since', '合作起始日', 'Since', 'DateWidget', { must: true, width: 120 }],
  ['goods', '主要商品', 'Goods', 'TextAreaWidget', { ...wide, width: 300 }],
];

/**
 * The two supplier templates share a collection and their rows and differ in layout: one edits a
 * record, the other lists and searches them. The code supplierCustomer is also the
 * schemaUniqueCode of the example records, so both must change together. The forms of the steps
 * are filed under the category payment like the request itself; the views pass an empty list as
 * the second argument of form, where the steps rely on its default.
 */
export const examples = [
  template('supplierCustomer', SUPPLIERS, 'supplier_customer_info', sublist(SUPPLIER), { serviceName: 'customer' }),
  template(
    'supplierCustomerQuery',
    SUPPLIERS,
    'supplier_customer_info',
    list(SUPPLIER, { search: ['supplierName', 'customerName'] }),
    { serviceName: 'customer' },
  ),
  ...STEPS.map(([code, title, rows]) =>
    template(code, title, 'factor_payment_info', form(rows), { serviceName: 'contract', category: 'payment' }),
  ),
  template('customerChange', ['客户变动', 'Changes of the customer'], 'customer_change_info', form(CHANGE), {
    serviceName: 'customer',
  }),
  ...VIEWS.map(([code, title, collection, serviceName, rows]) =>
    template(code, title, collection, form(rows, []), { serviceName }),
  ),
];
