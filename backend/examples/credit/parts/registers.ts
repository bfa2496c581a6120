/** Lists around credit: applications as contracts keep them, and what is reported to the credit bureau. */
import { apart, type FieldRow, form, list, RESET, SEARCH, START, template } from '../../../exampleTemplates';

/**
 * Every template below is in the category 'credit'; only the service differs.
 */
const credit = (serviceName: string) => ({ serviceName, category: 'credit' });
/**
 * Options for columns of money. They are used as they stand or spread beside must.
 */
const amount = { precision: 2, width: 150, ...apart };

/**
 * Columns for choosing a debtor from the customers; they have no form of their own.
 */
const DEBTORS: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 120, ...apart }],
  ['custName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['custEnglishName', '英文名称', 'English name', 'InputWidget', { width: 320, ...apart }],
];

/**
 * The field names are those that credit_application.ts writes, so a renamed field has to change in
 * both places.
 */
const APPLICATION: FieldRow[] = [
  ['applyCode', '申请编号', 'Application no.', 'InputWidget', { must: true, width: 140, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, ...apart }],
  ['applyAmount', '申请金额', 'Applied for', 'InputNumberWidget', { must: true, ...amount }],
  ['applyDate', '申请日期', 'Applied on', 'DateWidget', { width: 130, ...apart }],
  ['remark', '备注', 'Remark', 'InputWidget', { width: 240, ...apart }],
];

/**
 * startDate may stay empty; the two parties and their relation are marked must.
 */
const RELATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, ...apart }],
  ['relatedName', '关联方名称', 'Related party', 'InputWidget', { must: true, ...apart }],
  ['relation', '关联关系', 'Relation', 'InputWidget', { must: true, width: 180, ...apart }],
  ['startDate', '生效日期', 'From', 'DateWidget', { width: 130, ...apart }],
];

/**
 * Both sums take the shared options as they are, so neither is marked must, unlike the amount
 * applied for.
 */
const ACCOUNT: FieldRow[] = [
  ['accountNo', '账户编号', 'Account no.', 'InputWidget', { must: true, width: 200, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, ...apart }],
  ['openDate', '开户日期', 'Opened on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['amount', '授信金额', 'Granted', 'InputNumberWidget', amount],
  ['balance', '余额', 'Balance', 'InputNumberWidget', amount],
];

/**
 * Makes a pair of templates from the same rows and collection: codes[0] is the list with its
 * search, codes[1] the form for one record. A column added to the rows thus appears in both. The
 * names in search should be fields of the rows. The service is 'archive' unless another is given.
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
  template(codes[1], title, collection, form(rows), credit(service)),
];

/**
 * Eight templates: two lists that start an amendment, then three pairs of list and form. The first
 * two differ only in their code and offer the start button on customers. Each pair is spread,
 * because kept returns an array. Only the applications name a service, 'contract'; the other pairs
 * keep the default.
 */
export const registers = [
  ...['PostLoanAmendmentStart', 'PostLoanAmendmentSalesStart'].map((code) =>
    template(
      code,
      '发起贷后变更',
      'customer_basic_info_res',
      list(DEBTORS, { search: ['custName', 'custId'], searchButtons: [SEARCH, RESET], buttons: [START] }),
      credit('archive'),
    ),
  ),
  ...kept(
    ['creditApplicationQuery', 'creditApplication'],
    '授信申请查询',
    'credit_application',
    APPLICATION,
    ['applyCode', 'custName', 'applyDate'],
    'contract',
  ),
  ...kept(['zx_dcRelationQuery', 'zx_dcRelationModify'], '征信关联关系', 'zx_dcRelation', RELATION, ['custName']),
  ...kept(['zx_dcAccountQuery', 'zx_dcAccountModify'], '征信账户', 'zx_dcAccount', ACCOUNT, ['accountNo', 'custName']),
];
