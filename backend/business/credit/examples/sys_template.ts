/** Applications for credit and their limits. */
import {
  amount,
  apart,
  type FieldRow,
  fields,
  form,
  innerList,
  list,
  SAVE,
  template,
  together,
  wide,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';
import { amendmentSchema } from './parts/amendments';
import { analysisSchema } from './parts/analysis';
import { guarantees, importOfGuarantees } from './parts/guarantees';
import { borrowSchema, exactly, part, readOnly, splitSchema, totalOf } from './parts/moves';
import { registers } from './parts/registers';
import { reports } from './parts/reports';
import { reportTexts } from './parts/reportTexts';
import { REQUESTS } from './parts/requests';
import { requestTexts } from './parts/requestTexts';

/**
 * Spread first into the options of each customer picker in these forms, so that keys written after
 * it win. The account picker names the service by itself and does not take over onlyRelease.
 */
const customer = { serviceName: 'customer', onlyRelease: true };

/**
 * The first two fields are hidden and hold ids that the pickers fill in. Choosing a customer sets
 * custUniqueId, which enables the account picker and narrows it to that customer's accounts with
 * status '1'; choosing an account sets userId. A new customer clears userId and accountName, since
 * otherwise a row could keep the account of the customer chosen before.
 */
const ACCOUNTS: FieldRow[] = [
  ['custUniqueId', '客户标识', 'Customer id', 'InputWidget', { showExpression: 'false' }],
  ['userId', '用户标识', 'User id', 'InputWidget', { showExpression: 'false' }],
  [
    'custName',
    '客户',
    'Customer',
    'SelectSchemaWidget',
    {
      ...customer,
      must: true,
      code: 'custBasicInfo',
      mapValues: { custUniqueId: 'uniqueId', custName: 'content.formData.custName' },
      // Accounts belong to one customer.
      linkCalc: [{ function: 'clearValueProcessor', target: 'userId,accountName' }],
    },
  ],
  [
    'accountName',
    '客户账户',
    'Account',
    'SelectSchemaWidget',
    {
      serviceName: 'customer',
      must: true,
      width: 240,
      code: 'SystemAccount',
      disabled: '$!formData.custUniqueId',
      condition: { custId: '$formData.custUniqueId', accountStatus: '1' },
      mapValues: { userId: 'content.formData.userId', accountName: 'content.formData.account' },
    },
  ],
];

/**
 * The list of accounts appears once onlineDocument is '1'. It starts as '0', so a fresh
 * application shows no list. The comparison is with a text, so the stored value must stay a text
 * and not become a number or a boolean. The list shows the two names as columns and leaves out the
 * hidden ids.
 */
const APPLICATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  [
    'limitType',
    '额度类型',
    'Kind of limit',
    'SelectParamWidget',
    { must: true, paramCode: 'limitType', defaultValue: '0' },
  ],
  ['term', '期限（月）', 'Months', 'InputNumberWidget'],
  ['purpose', '资金用途', 'Purpose', 'TextAreaWidget', wide],
  ['security', '担保说明', 'Security', 'TextAreaWidget', wide],
  [
    'onlineDocument',
    '客户在线提交资料',
    'Customers hand in online',
    'RadioParamWidget',
    { must: true, paramCode: 'custYesNo', defaultValue: '0' },
  ],
  innerList(
    'BPlist',
    '提交资料的客户账户',
    'Accounts that hand in',
    ACCOUNTS,
    { showExpression: "rootFormData.onlineDocument == '1'" },
    { displayColumns: { custName: {}, accountName: {} } },
  ),
];

/**
 * One choice fills three values: the id and both names of the customer. Only custName has a field
 * of its own; the other two are kept in the row without being shown. The limit form and the
 * amendment form share these rows, so a change here reaches both.
 */
const SHARED: FieldRow[] = [
  [
    'custName',
    '共用客户',
    'Shared with',
    'SelectSchemaWidget',
    {
      ...customer,
      must: true,
      code: 'custBasicInfo',
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
    },
  ],
];

/**
 * This is the text of an expression over the form's data, not a value worked out here, which is
 * why it can be joined with other conditions further down. Limits of a kind other than '0' show
 * neither quotation, value date and XIRR nor rating and ROE.
 */
const isPriced = "rootFormData.limitType == '0'";

/** What is asked for: a new limit as a whole, else what is added to the limit before. A review asks for nothing. */
const added = (total: string) => {
  // `total` is itself the text of an expression and is put into this one unchanged. The plus turns
  // the former total into a number, and a missing one becomes NaN and then 0. With a total of 500
  // and 300 before, the result is 200; with nothing before, it is the whole 500.
  const more = `numeral(${total}).subtract(+formData.totalLimitAmountLast || 0).value()`;
  // A limit under review has an approval date but no former total. An addition has the former
  // total, and a new limit has no approval date, so neither of them matches. The text needs no
  // brackets where it is used below, because && binds more tightly than the question mark.
  const isReviewed = 'formData.reportApproveDate && !formData.totalLimitAmountLast';
  // Both steps start from the given total and not from each other's result, so neither depends on
  // the other having run. If the total becomes 600, a new limit applies for 600 and an addition to
  // 500 applies for 100, while a review keeps the applyLimitAmount it had.
  return [
    { function: 'expressionProcessor', params: more, target: 'applyLimitAmountAdd' },
    {
      function: 'expressionProcessor',
      params: `${isReviewed} ? formData.applyLimitAmount : ${more}`,
      target: 'applyLimitAmount',
    },
  ];
};
/**
 * Kept apart because limitPart needs only the linkCalc of this result, to which it adds steps of
 * its own. The amendment form spreads the whole result instead.
 */
const parts = totalOf('totalLimitAmount', 'leasingAmount', 'forfaitingAmount');
/**
 * The two lists of steps are joined by hand, since spreading two objects that both have a linkCalc
 * would keep only the later list. The amount applied for is worked out from the two parts and not
 * read from totalLimitAmount, so it does not depend on that field being up to date. With parts of
 * 300 and 200 and a former total of 400, the addition is 100.
 */
const limitPart = {
  ...amount,
  linkCalc: [...parts.linkCalc, ...added(exactly('leasingAmount', 'add', 'forfaitingAmount'))],
};
/** What is free changes with the factoring part. */
const factoringPart = {
  ...limitPart,
  linkCalc: [
    ...limitPart.linkCalc,
    {
      function: 'expressionProcessor',
      params: exactly('forfaitingAmount', 'subtract', 'forfaitingUsedAmount'),
      target: 'forfaitingAvailableAmount',
    },
  ],
};

/** A limit that has never been approved has nothing in use. */
const inForce = { showExpression: 'rootFormData.reportApproveDate' };
/**
 * An empty or zero former total hides the fields that use this. applyLimitAmount carries the
 * opposite condition, so the form shows either what is added or what is applied for, and not both.
 */
const isAddition = { showExpression: 'rootFormData.totalLimitAmountLast' };
const creditors = (more?: object): FieldRow => [
  'creditor',
  '债权人',
  'Creditors',
  'SelectMultiSchemaWidget',
  { ...customer, code: 'custBasicInfo', displayFiledName: 'custName', ...more },
  { type: 'array' },
];
/**
 * An approval date changes this form in two ways: it locks the customer and brings up the fields
 * with inForce, such as state, use and validity. Typing a total runs only the steps of added(), so
 * the two parts stay as they were; changing a part runs the steps for the total too. The kind of
 * limit is read only here, and is chosen in the limitAddition form.
 */
const LIMIT: FieldRow[] = [
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      ...customer,
      must: true,
      code: 'custBasicInfo',
      // Contracts were drawn on it for this customer.
      disabled: '$:context.rootFormData.reportApproveDate',
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
    },
  ],
  ['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', disabled: true }],
  [
    'businessType',
    '业务种类',
    'Good for',
    'CheckboxesParamWidget',
    { must: true, paramCode: 'limitBusiness', colspan: 12 },
  ],
  [
    'totalLimitAmount',
    '额度总额',
    'Total',
    'InputNumberWidget',
    { must: true, ...amount, rules: [{ min: 0.01 }], linkCalc: added('+formData.totalLimitAmount || 0') },
  ],
  readOnly('totalLimitAmountLast', '增额前额度总额', 'Total before', isAddition),
  readOnly('applyLimitAmountAdd', '本次增额', 'Added', isAddition),
  [
    'applyLimitAmount',
    '本次申请额度',
    'Applied for',
    'InputNumberWidget',
    // An addition asks for what it adds.
    { must: true, ...amount, showExpression: '!rootFormData.totalLimitAmountLast' },
  ],
  ['leasingAmount', '短融额度', 'Short-term part', 'InputNumberWidget', limitPart],
  ['forfaitingAmount', '保理额度', 'Factoring part', 'InputNumberWidget', factoringPart],
  [
    'limitStatus',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'limitStatus', isState: true, disabled: true, ...inForce },
  ],
  readOnly('forfaitingUsedAmount', '保理已用额', 'Used for factoring', inForce),
  readOnly('forfaitingAvailableAmount', '保理可用', 'Free for factoring', inForce),
  readOnly('borrowAmount', '借调净额', 'Borrowed', inForce),
  ['reportApproveDate', '批准日期', 'Approved on', 'DateWidget', { disabled: true, ...inForce }],
  ['limitEndDate', '额度到期日', 'Valid until', 'DateWidget', { disabled: true, ...inForce }],
  ['applyDate', '申请日期', 'Applied on', 'DateWidget'],
  creditors(),
  [
    'introducerName',
    '介绍人',
    'Introducer',
    'SelectSchemaWidget',
    {
      ...customer,
      code: 'custBasicInfo',
      mapValues: {
        introducerId: 'uniqueId',
        introducerName: 'content.formData.custName',
        introducerEnglishName: 'content.formData.custEnglishName',
      },
    },
  ],
  [
    'relationWithQuorlen',
    '与集团关系',
    'Relation with the group',
    'CheckboxesParamWidget',
    { paramCode: 'relationWithQuorlen', colspan: 12 },
  ],
  innerList('shareCustomers', '共用客户', 'Shared with', SHARED),
  guarantees('guarantees', '担保信息', 'Security'),
];

/** What a limit takes over from its quotation. */
const QUOTATION = {
  code: 'limitQuotation',
  serviceName: 'rent',
  onlyRelease: true,
  mapValues: {
    pricingCode: 'content.formData.quotationCode',
    pricingUniqueId: 'uniqueId',
    pricingUniqueCommitId: 'commitId',
    startDateRent: 'content.formData.startDate',
    annualInterestRate: 'content.formData.annualInterestRate',
    xirr: 'content.formData.xirr',
    selledReceivables: 'content.formData.selledReceivables',
  },
};

/**
 * Choosing a quotation fills the date, the rate and the XIRR through the mapValues of QUOTATION,
 * so the names there and here must agree. The ids of the quotation and selledReceivables are
 * copied as well but have no field in this list. The rate has no condition and so stays visible
 * for every kind of limit.
 */
const PRICE: FieldRow[] = [
  ['pricingCode', '报价编号', 'Quotation', 'LimitQuotationWidget', { ...QUOTATION, showExpression: isPriced }],
  ['startDateRent', '起息日', 'Value date', 'DateWidget', { showExpression: isPriced }],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { precision: 4 }],
  ['xirr', 'XIRR（%）', 'XIRR (%)', 'InputNumberWidget', { ...amount, showExpression: isPriced }],
];

/** What the price earns, for a rating that is expected. */
const earnings = (suffix: string, showExpression: string): FieldRow[] => [
  [
    `estimateRating${suffix}`,
    '预估评级',
    'Estimated rating',
    'SelectParamWidget',
    { paramCode: 'obligorRating', showExpression },
  ],
  [`roe${suffix}`, 'ROE（%）', 'ROE (%)', 'InputNumberWidget', { ...amount, disabled: true, showExpression }],
];
/**
 * An empty choice counts as not raised. The amendment form uses this condition for one rating and
 * ROE and its negation for the pair ending in 0, so at most one pair is on show. The negation
 * needs its brackets, because ! would otherwise apply to the length alone and not to the
 * comparison.
 */
const isRaised = 'rootFormData.limitIncrease.length > 0';

/**
 * The name matters beyond this row: detail() tests the length of the value stored under it, and
 * names() looks for single codes in it. Renaming a kind therefore means changing the conditions
 * that mention it too.
 */
const kinds = (name: string, chinese: string, english: string, paramCode: string): FieldRow => [
  name,
  chinese,
  english,
  'CheckboxesParamWidget',
  { paramCode, colspan: 12 },
];

/** Some kinds are told closer; `paramCode` is that of the kind, with "Detail" behind it. */
const detail = (
  kind: string,
  chinese: string,
  english: string,
  paramCode: string,
  widget = 'CheckboxesParamWidget',
): FieldRow => [
  `${kind}Detail`,
  chinese,
  english,
  widget,
  {
    paramCode: `${paramCode}Detail`,
    colspan: 12,
    showExpression: `rootFormData.${kind} && rootFormData.${kind}.length > 0`,
  },
];

/** What an application changes in existing limits. */
const CORRECTION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  kinds('limitIncrease', '额度变动', 'Amount', 'amendIncrease'),
  detail('limitIncrease', '额度变动明细', 'Amount, in detail', 'amendIncrease', 'SelectParamWidget'),
  kinds('creditConditionChanges', '授信条件变更', 'Conditions', 'amendConditions'),
  kinds('counterPartyChanges', '交易对手变更', 'Counterparties', 'amendParties'),
  detail('counterPartyChanges', '交易对手明细', 'Counterparties, in detail', 'amendParties'),
  kinds('TransactionDetailChanges', '交易要素变更', 'Transaction', 'amendTransaction'),
  detail('TransactionDetailChanges', '交易要素明细', 'Transaction, in detail', 'amendTransaction'),
  kinds('ExtensionChanges', '展期', 'Extension', 'amendExtension'),
  kinds('postChanges', '岗位变更', 'Posts', 'amendPosts'),
  kinds('otherChanges', '其他变更', 'Others', 'amendOthers'),
  detail('otherChanges', '其他变更明细', 'Others, in detail', 'amendOthers'),
  ['adjustRemark', '修正说明', 'Explanation', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Half of the 12 columns that the full rows of the amendment take. The old and the new value stand
 * side by side only because their rows follow each other, so a single half row put between them
 * would break up the pairs after it.
 */
const half = { colspan: 6 };
/**
 * Both new parts use this same object, so a change in either one runs the same steps. The new
 * total is read only: it follows from the parts and cannot be typed in.
 */
const amendedPart = {
  ...half,
  ...totalOf('totalLimitAmountAfter', 'forfaitingAmountAfter', 'leasingAmountAfter'),
};
/** Only what the application names changes. */
const names = (kind: string, code: string) => ({
  showExpression: `(rootFormData.${kind} || []).includes('${code}')`,
});
/**
 * Both dates of validity share this condition and so appear together, which matters because the
 * later one is compared with the earlier. A list holding '1' shows them; an empty or missing list
 * hides them. The code is a text, and includes() would not match the number 1. The comparison is
 * strict, so the same day is refused.
 */
const isLonger = names('ExtensionChanges', '1');
/** Each amount beside what it was. */
const AMENDMENT: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true, colspan: 12 }],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget', half],
  ['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', disabled: true, ...half }],
  ['limitIncrease', '额度变动', 'Amount', 'DisplayWidget', { paramCode: 'amendIncrease', colspan: 12 }],
  ['counterPartyChanges', '交易对手变更', 'Counterparties', 'DisplayWidget', { paramCode: 'amendParties', ...half }],
  ['ExtensionChanges', '展期', 'Extension', 'DisplayWidget', { paramCode: 'amendExtension', ...half }],
  readOnly('forfaitingAmount', '修正前保理额度', 'Factoring part before', half),
  part('forfaitingAmountAfter', '修正后保理额度', 'Factoring part after', amendedPart),
  readOnly('leasingAmount', '修正前短融额度', 'Short-term part before', half),
  part('leasingAmountAfter', '修正后短融额度', 'Short-term part after', amendedPart),
  readOnly('totalLimitAmountBefore', '修正前额度总额', 'Total before', half),
  readOnly('totalLimitAmountAfter', '修正后额度总额', 'Total after', { rules: [{ min: 0.01 }], ...half }),
  ['limitEndDateBefore', '修正前到期日', 'Valid until, before', 'DateWidget', { disabled: true, ...half, ...isLonger }],
  [
    'limitEndDate',
    '修正后到期日',
    'Valid until, after',
    'DateWidget',
    {
      must: true,
      rules: [
        {
          validator: 'compare',
          compareTo: 'limitEndDateBefore',
          operator: '>',
          isDateCompare: true,
          type: 'date',
          message: text(['到期日必须晚于修正前', 'Choose a later day than before']),
        },
      ],
      ...half,
      ...isLonger,
    },
  ],
  creditors({ colspan: 12, ...names('counterPartyChanges', '1') }),
  innerList('shareCustomers', '共用客户', 'Shared with', SHARED, names('counterPartyChanges', '2')),
  guarantees('guaranteesAfter', '修正后担保信息', 'Security after'),
  importOfGuarantees('guaranteesAfter', '!props.readonlyPage'),
];

/** The limits that are in force, to be found and chosen. */
const LIMITS: FieldRow[] = [
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', { width: 110, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', width: 110, ...apart }],
  [
    'businessType',
    '业务种类',
    'Good for',
    'CheckboxesParamWidget',
    { paramCode: 'limitBusiness', width: 180, ...apart },
  ],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { ...amount, width: 150, ...apart }],
  [
    'forfaitingAvailableAmount',
    '保理可用',
    'Free for factoring',
    'InputNumberWidget',
    { ...amount, width: 150, ...apart },
  ],
  ['reportApproveDate', '批准日期', 'Approved on', 'DateWidget', { width: 120, ...apart }],
  [
    'limitStatus',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'limitStatus', width: 100, isState: true, ...apart },
  ],
];

/**
 * Only the creditLimitQuery list is given these buttons. The lists made from OPENED pass none, as
 * they serve to find a limit and open it.
 */
const STARTS: ButtonRecord[] = [
  { btnName: '增额', enName: 'Add to limits', onClick: 'startAddition' },
  { btnName: '年审', enName: 'Annual review', onClick: 'startReview' },
  { btnName: '修正', enName: 'Amend', onClick: 'startAmendment' },
  { btnName: '特殊价格', enName: 'Special price', onClick: 'startSpecialPrice' },
  { btnName: '新授信', enName: 'New credit', onClick: 'startNewCredit', type: 'primary' },
];

/** Lists that open one limit each. */
const OPENED = LIMITS.filter(([name]) => !['limitType', 'reportApproveDate'].includes(name));
/**
 * Two templates below, onlineDocument and postLoanAmendment, pass the plain text 'credit' in its
 * place, so a setting added to this object does not reach them.
 */
const credit = { serviceName: 'credit', category: 'credit' };

/**
 * Two templates use this form: limitBasicInfos takes it as it is, and limitBasicInfo adds a step
 * before saving. A field changed here changes in both, and both name the same table. The rating
 * and ROE depend on isPriced alone, whereas the amendment also asks whether the amount is raised.
 */
const LIMIT_FORM: DocumentSchema = {
  type: 'object',
  ...together(fields(LIMIT), fields([...PRICE, ...earnings('', isPriced)], { group: ['价格', 'Price'] })),
  buttons: [SAVE],
  uiSchema: { facts: ['limitCode', 'custName', 'totalLimitAmount'] },
};

/**
 * Many entries share a table or a form and differ in little but their code. The four lists of
 * OPENED limits have the same columns and differ in code and title; they search by customer and
 * number only, as the kind of limit is not among their columns. The two codes for corrections get
 * the same form, and each key of REQUESTS becomes a template under one common title. The imported
 * lists are spread in at the end, so what they export must already be finished templates.
 */
export const examples = [
  template('creditSplit', '额度拆分', 'limit_split_info', splitSchema, credit),
  template('creditBorrow', '额度借调', 'limit_borrow_info', borrowSchema, credit),
  ...Object.entries({
    creditSplitQuery: '额度拆分',
    creditBorrowQuery: '额度借调',
    limitCorrectionQuery: '修正额度',
    documentInquiryQuery: '客户资料查询',
  }).map(([code, title]) =>
    template(code, title, 'limit_credit_info_res', list(OPENED, { search: ['custName', 'limitCode'] }), credit),
  ),
  template('analysisApplication', ['授信分析', 'Credit analysis'], 'limit_analysis_info', analysisSchema, credit),
  template('onlineDocument', ['授信申请', 'Credit application'], 'limit_credit_apply', form(APPLICATION), 'credit'),
  template('postLoanAmendment', ['贷后变更申请', 'Change after funding'], 'post_loan_amend', amendmentSchema, 'credit'),
  // To be read only.
  template('limitBasicInfos', '额度信息', 'limit_credit_info', LIMIT_FORM, credit),
  template(
    'limitBasicInfo',
    ['额度信息', 'Limits'],
    'limit_credit_info',
    {
      ...LIMIT_FORM,
      beforeSave: [
        {
          function: 'checkLimitCode',
          limitType0: 'L',
          limitType1: 'L',
          url: '/api/param/serialNumber?moduleCode=limit&pattern=0000',
        },
      ],
    },
    credit,
  ),
  ...['limitCorrectApplyForApp', 'limitCorrectApplyShowForApp'].map((code) =>
    template(code, '修正申请', 'limit_credit_apply', form(CORRECTION), credit),
  ),
  template(
    'limitAmendInfo',
    ['额度修正', 'Amendment'],
    'limit_amend_info',
    {
      type: 'object',
      ...together(
        fields(AMENDMENT),
        fields(
          [...PRICE, ...earnings('', `${isPriced} && ${isRaised}`), ...earnings('0', `${isPriced} && !(${isRaised})`)],
          {
            group: '价格',
          },
        ),
      ),
      buttons: [SAVE],
    },
    credit,
  ),
  template(
    'limitAddition',
    ['流程发起', 'Start the process'],
    'limit_credit_info',
    form(
      [['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', must: true }]],
      [{ ...SAVE, btnName: '发起流程', enName: 'Start the process' }],
    ),
    credit,
  ),
  template(
    'creditLimitQuery',
    ['额度', 'Limits'],
    'limit_credit_info_res',
    list(LIMITS, {
      search: ['custName', 'limitCode', 'limitType', 'limitStatus'],
      buttons: STARTS,
    }),
    credit,
  ),
  ...Object.entries(REQUESTS).map(([code, schema]) =>
    template(code, ['授信申请书', 'Credit request'], 'limit_credit_request', schema, credit),
  ),
  ...requestTexts,
  ...reportTexts,
  ...registers,
  ...reports,
];
