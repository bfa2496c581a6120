/** Lists around credit: applications as contracts keep them, and what is reported to the credit bureau. */
import {
  apart,
  type FieldRow,
  form,
  list,
  RESET,
  SEARCH,
  START,
  sublist,
  template,
} from '@backend/exampleData/templates';

/**
 * The category is the same throughout; only the service differs, such as "archive", "credit" or
 * "contract".
 */
const credit = (serviceName: string) => ({ serviceName, category: 'credit' });
/**
 * Options of this file's own for amounts in lists: two decimals and a fixed width.
 */
const amount = { precision: 2, width: 150, ...apart };

/**
 * Both lists that start a post-loan amendment use these columns and search by name and number.
 */
const DEBTORS: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 120, ...apart }],
  ['custName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['custEnglishName', '英文名称', 'English name', 'InputWidget', { width: 320, ...apart }],
];

/**
 * The customer has to stay first: the lists cut that row off by position, with slice(0, 1), and
 * the query puts the columns of APPLIED right behind it.
 */
const APPLICATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', apart],
  ['limitType', '额度类型', 'Kind of limit', 'SelectParamWidget', { paramCode: 'limitType', width: 110, ...apart }],
  ['term', '期限（月）', 'Months', 'InputNumberWidget', { width: 110, ...apart }],
  ['purpose', '资金用途', 'Purpose', 'InputWidget', { width: 320, ...apart }],
];
/** What the application itself doesn't hold. */
const APPLIED: FieldRow[] = [
  ['applyAmount', '申请金额', 'Applied for', 'InputNumberWidget', amount],
  ['applyDate', '申请日期', 'Applied on', 'DateWidget', { width: 130, ...apart }],
  ['stateName', '流程状态', 'State', 'InputWidget', { width: 110, isState: { 已完成: 'over' }, ...apart }],
];
/** Rows of the server's own query hold their values at the top. */
const atTop = ([name, chinese, english, widget, options]: FieldRow): FieldRow => {
  // The location is set last and so wins over one in the options. A row with custName gets
  // fieldLocation "custName". Only five elements are passed on, so a sixth, with a schema type,
  // would be lost here.
  return [name, chinese, english, widget, { ...options, fieldLocation: name }];
};

/**
 * The two parties and their relation must be given; the date from which it holds may stay empty.
 */
const RELATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, ...apart }],
  ['relatedName', '关联方名称', 'Related party', 'InputWidget', { must: true, ...apart }],
  ['relation', '关联关系', 'Relation', 'InputWidget', { must: true, width: 180, ...apart }],
  ['startDate', '生效日期', 'From', 'DateWidget', { width: 130, ...apart }],
];

/**
 * Number, customer and opening date identify the account and are musts, whereas both amounts may
 * be left empty.
 */
const ACCOUNT: FieldRow[] = [
  ['accountNo', '账户编号', 'Account no.', 'InputWidget', { must: true, width: 200, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, ...apart }],
  ['openDate', '开户日期', 'Opened on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['amount', '授信金额', 'Granted', 'InputNumberWidget', amount],
  ['balance', '余额', 'Balance', 'InputNumberWidget', amount],
];

/**
 * Makes two templates over one collection from the same rows: the first code gives the list with
 * its search, the second the sublist. A column added to the rows thus reaches both. The result is
 * an array, so callers spread it.
 */
const kept = (
  codes: readonly [list: string, form: string],
  title: string,
  collection: string,
  rows: FieldRow[],
  search: string[],
  service = 'archive',
) => [
  template(codes[0], title, collection, list(rows, { search }), credit(service)),
  template(codes[1], title, collection, sublist(rows), credit(service)),
];

/** The documents of applications and ratings; the last column opens one. */
const documentList = (
  code: string,
  title: readonly [string, string],
  collection: string,
  rows: FieldRow[],
  search: string[],
) =>
  template(
    code,
    title,
    collection,
    list(rows.map(atTop), { search, searchButtons: [SEARCH, RESET], hideTitle: true }),
    credit('credit'),
  );
/**
 * The name tells which document the column stands for. The lists of requests and of reports read
 * the same collection with the same columns and differ in this one alone.
 */
const details = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { width: 120, ...apart },
];
/**
 * A slice rather than the row itself, so that it can be spread into other lists of columns.
 */
const name = APPLICATION.slice(0, 1);
/**
 * Ratings have a date of their own and take none of the columns about the state of an application.
 */
const rated: FieldRow[] = [...name, ['ratingDate', '评级日期', 'Rated on', 'DateWidget', { width: 130, ...apart }]];

/**
 * Document lists and the query of applications pass their rows through atTop. The lists of debtors
 * and those made by kept use them as they are. The form creditApplication takes APPLICATION alone,
 * without amount, date and state, which only the lists add. Both codes for amendments get the same
 * list with a button to start; helpers that return several templates are spread to keep the array
 * flat.
 */
export const registers = [
  documentList(
    'docManageRequestList',
    ['授信申请书', 'Credit request'],
    'limit_credit_apply',
    [...name, ...APPLIED, details('creditRequest', '申请书', 'Request')],
    ['custName'],
  ),
  documentList(
    'docManageReportList',
    ['授信报告', 'Credit report'],
    'limit_credit_apply',
    [...name, ...APPLIED, details('creditReport', '授信报告', 'Report')],
    ['custName'],
  ),
  documentList(
    'docManageRatingList',
    ['评级报告', 'Rating report'],
    'customer_rating_info_res',
    [...rated, details('ratingReport', '评级报告', 'Report')],
    ['custName'],
  ),
  documentList(
    'docManageRatingCusts',
    ['评级客户', 'Customers rated'],
    'customer_rating_info_res',
    [
      ...rated,
      ['ratingResult', '评级结果', 'Rating', 'SelectParamWidget', { paramCode: 'obligorRating', width: 120, ...apart }],
      details('ratingReport', '评级报告', 'Report'),
    ],
    ['custName'],
  ),
  ...['PostLoanAmendmentStart', 'PostLoanAmendmentSalesStart'].map((code) =>
    template(
      code,
      '发起贷后变更',
      'customer_basic_info_res',
      list(DEBTORS, { search: ['custName', 'custId'], searchButtons: [SEARCH, RESET], buttons: [START] }),
      credit('archive'),
    ),
  ),
  template(
    'creditApplicationQuery',
    '授信申请查询',
    'limit_credit_apply',
    // Whose, how much, and how it stands come first, on cards too.
    list([...APPLICATION.slice(0, 1), ...APPLIED, ...APPLICATION.slice(1)].map(atTop), {
      search: ['custName', 'limitType', 'applyDate'],
    }),
    credit('contract'),
  ),
  template('creditApplication', '授信申请', 'limit_credit_apply', form(APPLICATION), credit('contract')),
  ...kept(['zx_dcRelationQuery', 'zx_dcRelationModify'], '征信关联关系', 'zx_dcRelation', RELATION, ['custName']),
  ...kept(['zx_dcAccountQuery', 'zx_dcAccountModify'], '征信账户', 'zx_dcAccount', ACCOUNT, ['accountNo', 'custName']),
];
