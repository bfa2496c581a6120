/** What an application on existing limits asks for: whom it concerns, and who hands in documents. */
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  SAVE,
  template,
  titledLists,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

/**
 * Every template below is registered with these same settings.
 */
const credit = { serviceName: 'credit', category: 'credit' };
/**
 * Locks a whole inner list, whatever widgets its columns have.
 */
const read = { disabled: true };
/**
 * Without an argument the width stays undefined, as for mainCustName. `apart` is spread last, so
 * its settings win over the width.
 */
const column = (width?: number) => ({ width, ...apart });
/**
 * A column that shows the name belonging to a stored code.
 */
const code = (paramCode: string, width = 150) => ({ paramCode, ...column(width) });

/**
 * These columns are shared by several tables, so a change of width or label shows in each of them.
 */
const NUMBER: FieldRow = ['custCode', '客户编号', 'Customer no.', 'DisplayWidget', column(140)];
/**
 * Stands for the customer's number where a row is about a limit and not about a customer.
 */
const LIMIT_NUMBER: FieldRow = ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget', column(140)];
/**
 * The guarantors' table doesn't use this one: there custName is labelled as the guarantor.
 */
const NAME: FieldRow = ['custName', '客户名称', 'Customer', 'DisplayWidget', column(300)];
/**
 * The code is a limitParty: '1' shows as the holder of the limit, '3' as a guarantor.
 */
const ROLE: FieldRow = ['custRole', '授信关系', 'Part in the limit', 'DisplayWidget', code('limitParty')];
/**
 * Limits and their security both end with these two columns, so that the rows can be read side by
 * side.
 */
const DECISION: FieldRow[] = [
  ['approvalStatus', '审批情况', 'Approval', 'DisplayWidget', code('limitDecision')],
  ['isCurrFlow', '本流程', 'This process', 'DisplayWidget', code('custYesNo', 110)],
];

/** All that a row says stands in its columns. */
const whole = { hideOperationColumn: true };

/**
 * Everything here is for reading only; the rows are gathered, not typed. Customers, their limits
 * and the security are three lists of their own, and the keys customerList, customerListMain and
 * customerListGua1 are what the record has to hold.
 */
const APPLICATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['limitType', '额度类型', 'Kind of limit', 'DisplayWidget', { paramCode: 'limitType' }],
  innerList('customerList', '涉及客户', 'Customers concerned', [NUMBER, NAME, ROLE], read, whole),
  innerList(
    'customerListMain',
    '客户的额度',
    'Their limits',
    [
      LIMIT_NUMBER,
      NAME,
      ['totalLimitAmount', '额度总额', 'Total', 'DisplayWidget', { precision: 2, ...column(160) }, { type: 'number' }],
      ...DECISION,
    ],
    read,
    whole,
  ),
  innerList(
    'customerListGua1',
    '额度的担保',
    'Security of these limits',
    [
      LIMIT_NUMBER,
      ['mainCustName', '授信客户', 'Has the limit', 'DisplayWidget', column()],
      ['custName', '担保人', 'Guarantor', 'DisplayWidget', column(300)],
      ['guaranteeType', '担保方式', 'Kind', 'DisplayWidget', code('guaranteeType', 110)],
      ...DECISION,
    ],
    read,
    whole,
  ),
];

/** Who hands in documents. The button that exports the rows lets them be ticked, too. */
const CHOICE: FieldRow[] = [
  NUMBER,
  NAME,
  ROLE,
  [
    'annualProvideInfo',
    '是否提供资料',
    'Documents',
    'SelectParamWidget',
    { must: true, paramCode: 'handsInDocuments', isState: { 0: 'good', 1: 'over' }, width: 170, ...apart },
  ],
  [
    'provideInfoType',
    '提供方式',
    'Way',
    'SelectParamWidget',
    {
      paramCode: 'wayOfDocuments',
      width: 220,
      isMust: "formData.annualProvideInfo == '0'",
      disabled: "$formData.annualProvideInfo == '1'",
      ...apart,
    },
  ],
  [
    'custAccount',
    '客户账户',
    'Account',
    'QueryListPopupWidget',
    {
      serviceName: 'credit',
      queryCode: 'accountChoice',
      queryListProps: {
        getDocumentsBySqlCodeParamObject: '$:context.props.refData.creditorAccountQuery',
        wrapColumns: '$:context.props.refData.wrapColumnsRealControl',
        rowEditable: "$func:arg0.content.formData.accountStatus == '1'",
      },
      mapValues: { custAccount: 'content.formData.account', accountUserId: 'content.formData.userId' },
      disabled: "$formData.annualProvideInfo != '0' || formData.provideInfoType != '0'",
      width: 180,
      ...apart,
    },
  ],
];

/** The accounts through which a customer hands in documents. */
const ACCOUNTS: FieldRow[] = [
  ['account', '账户名', 'Account', 'DisplayWidget', column(160)],
  ['name', '姓名', 'Name', 'DisplayWidget', column(120)],
  ['telno', '手机号', 'Telephone', 'DisplayWidget', column(140)],
  ['accountStatus', '状态', 'State', 'DisplayWidget', code('accountStatus', 100)],
];
/**
 * The rows are fixed: a user can change their fields but neither add nor remove one.
 */
const kept = { noAddButton: true, noRemoveButton: true };
/**
 * onRemove is bound to "Hand in nothing" and onDefined to "Hand in documents"; the page has to
 * offer handlers of exactly these names.
 */
const MARKS = [
  { btnName: '不提供资料', enName: 'Hand in nothing', onClick: 'onRemove', showExpression: '!props.readonlyPage' },
  { btnName: '提供资料', enName: 'Hand in documents', onClick: 'onDefined', showExpression: '!props.readonlyPage' },
];
/**
 * Both choices keep their records in limit_annual_choose and differ in their code, titles and the
 * field that holds the rows. Inside, the parameter `code` hides the helper of that name. The
 * fields of a row depend on each other from left to right: with annualProvideInfo '1' the way and
 * the account are locked; with '0' the way is required, and the account opens only when the way is
 * '0' too. So the example row of limit1 ('0', '0') may take an account, and that of limit2 ('0',
 * '1') may not.
 */
const choice = (code: string, title: readonly [string, string], field: string) =>
  template(
    code,
    title,
    'limit_annual_choose',
    {
      type: 'object',
      ...titledLists(innerList(field, ...title, CHOICE, kept, { buttons: [EXPORT] })),
      buttons: [...MARKS, SAVE],
    },
    credit,
  );

/**
 * Only the tick can be changed. Approvers are stored as user ids, hence `type: 'user'`, and the
 * post is stored by its name.
 */
const POSTS: FieldRow[] = [
  ['post', '岗位', 'Post', 'DisplayWidget', code('approvalPost', 260)],
  ['approver', '审批人', 'Approver', 'DisplayWidget', { type: 'user', ...column(200) }],
  ['joinApprover', '联合审批人', 'Joint approver', 'DisplayWidget', { type: 'user', ...column(200) }],
  ['choosed', '选择', 'Chosen', 'CheckboxWidget', { width: 90, ...apart }],
];

/**
 * Shared by both ends of a range of amounts, so that they have the same precision and width.
 */
const border = { precision: 2, ...column(180) };
/**
 * The upper end has to be strictly greater. Equal ends would leave nothing between them: above
 * 1000 and up to 1000 fits no amount, while above 1000 and up to 5000 does.
 */
const moreThanAbove = {
  validator: 'compareNumber',
  compare: 'upTo',
  operator: '>',
  compareTo: 'above',
  message: text(['上限必须大于下限', 'No amount is above the one and up to the other']),
};

/**
 * A row says who approves which amounts at a post. The lower end is excluded and the upper one
 * included, so neighbouring ranges can share a border: 5000 belongs to the row up to 5000, not to
 * the one above 5000. Both the form and the query list are built from these fields, and the query
 * searches by `role` and `approver`, so those names have to stay.
 */
const AUTHORITY: FieldRow[] = [
  ['role', '岗位', 'Post', 'SelectParamWidget', { must: true, paramCode: 'approvalPost', width: 240, ...apart }],
  ['approver', '审批人', 'Approver', 'RbacUserSelectWidget', { must: true, width: 160, ...apart }],
  ['joinApprover', '联合审批人', 'Joint approver', 'RbacUserSelectWidget', { width: 160, ...apart }],
  ['above', '申请金额高于', 'Amounts above', 'InputNumberWidget', { ...border, rules: [{ min: 0 }] }],
  ['upTo', '申请金额不超过', 'Amounts up to', 'InputNumberWidget', { ...border, rules: [moreThanAbove] }],
];

/**
 * New and amended limits share these columns; only the number is required.
 */
const CONTRACTS: FieldRow[] = [
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { must: true, width: 220, ...apart }],
  ['contractName', '合同名称', 'Contract', 'InputWidget', apart],
  ['signDate', '签署日期', 'Signed on', 'DateWidget', { width: 180, ...apart }],
];
/**
 * Carries no condition on readonlyPage, since it only opens something to read.
 */
const REPORT = { btnName: '查看授信报告', enName: 'Credit report', onClick: 'showContract' };

/** They stand beside the analyst's opinion, and all of them are seen there. */
const RATINGS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget', column(190)],
  ['totalAmount', '额度合计', 'Limits', 'DisplayWidget', { precision: 2, ...column(120) }, { type: 'number' }],
  [
    'RatingReview',
    'Rating Review',
    'Rating review',
    'SelectParamWidget',
    { must: true, paramCode: 'ratingReview', isState: { 0: 'good', 1: 'over' }, width: 124, ...apart },
  ],
  [
    'ratingTemplate',
    '评级类型',
    'Kind of rating',
    'SelectDataTreeWidget',
    {
      getDataSource: '$refData.getRatingReportDataSource',
      treeRecordMap: { key: 'value', id: 'value', value: 'value', title: 'label' },
      isRefreshDataSourceWhenRootFormDataChange: true,
      isHideSwitcher: true,
      disabled: "$formData.RatingReview == '1'",
      width: 160,
      ...apart,
    },
  ],
  ['ratingResult', '评级', 'Rating', 'DisplayWidget', code('obligorRating', 95)],
  ['ratingDate', '评级日期', 'Rated on', 'DisplayWidget', column(100)],
];

/**
 * Has no condition of its own; the form that uses it adds one.
 */
const GATHER = { btnName: '重新取值', enName: 'Gather again', onClick: 'limitApplyRevalue' };
/**
 * Gathering again would replace what the form holds, so it is offered only while the page can be
 * edited.
 */
const whileOpen = '!props.readonlyPage';

/**
 * Codes and fields here are used elsewhere: `accountChoice` is the queryCode of the account column
 * in CHOICE, and example records name AnnualCreditCustomerInfo and annualApprovePost as their
 * schema. Authorities have two templates on one collection, a form for a single record and a list
 * for the search. The two contract templates differ only in code and title. In the list of
 * ratings, isSelectableReadonly stands beside `kept`, and the kind of rating is locked once
 * RatingReview is '1', which means no review.
 */
export const examples = [
  template(
    'limitApply',
    ['涉及客户', 'Customers concerned'],
    'limit_credit_apply',
    form(APPLICATION, [{ ...GATHER, showExpression: whileOpen }, SAVE]),
    credit,
  ),
  template(
    'accountChoice',
    ['选择客户账户', 'Choose an account'],
    'customer_systemAccount_info',
    list(ACCOUNTS, { search: [], searchButtons: [] }),
    credit,
  ),
  choice('AnnualCreditCustomerInfo', ['年审客户资料选择', 'Documents for the review'], 'annualCustomerChooseList'),
  choice('AddCreditCustomerInfo', ['增额客户资料选择', 'Documents for the addition'], 'addCustomerChooseList'),
  template(
    'annualApprovePost',
    ['指定审批岗位', 'Approval posts'],
    'limit_annual_approvePost',
    {
      type: 'object',
      ...titledLists(innerList('approvePosts', '指定审批岗位', 'Approval posts', POSTS, kept)),
      buttons: [SAVE],
    },
    credit,
  ),
  template('creditAuthority', ['审批权限', 'Approval authority'], 'limit_credit_authority', form(AUTHORITY), credit),
  template(
    'creditAuthorityQuery',
    ['审批权限', 'Approval authority'],
    'limit_credit_authority',
    list(AUTHORITY, { search: ['role', 'approver'] }),
    credit,
  ),
  ...(['limitOPContractNo', 'limitAmendOPContractNo'] as const).map((uniqueCode) =>
    template(
      uniqueCode,
      uniqueCode === 'limitOPContractNo' ? ['合同编号', 'Contract numbers'] : ['修正合同编号', 'Amended contracts'],
      'limit_op_contract',
      {
        type: 'object',
        // A new limit has no contracts yet.
        ...titledLists(innerList('contractNoInfo', '合同编号', 'Contract numbers', CONTRACTS)),
        buttons: [REPORT, SAVE],
      },
      credit,
    ),
  ),
  template(
    'ratingReviewCustomerChoose',
    ['选择Rating Review客户', 'Customers to be rated'],
    'limit_rating_choose',
    {
      type: 'object',
      ...titledLists(
        innerList(
          'ratingCustomerChooseList',
          '选择Rating Review客户',
          'Customers to be rated',
          RATINGS,
          { ...kept, isSelectableReadonly: true },
          { buttons: [EXPORT] },
        ),
      ),
      buttons: [
        { btnName: '操作页面', enName: 'Rating page', onClick: 'openRating' },
        { btnName: 'Rating Report报告', enName: 'Rating report', onClick: 'openReport' },
        SAVE,
      ],
    },
    credit,
  ),
];
