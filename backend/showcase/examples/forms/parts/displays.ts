/** What read-only fields make of ids, codes and numbers, and data that a form has at hand: to try both by hand. */
import { type FieldRow, fields, form, together } from '@backend/exampleData/templates';

/**
 * Builds one read-only row. The options are spread last, so they can replace displayFun or the
 * default value. The cast switches off type checks for this object: a misspelt option isn't
 * reported when compiling.
 */
const shown = (
  displayFun: string,
  name: string,
  chinese: string,
  english: string,
  defaultValue: unknown,
  options: object = {},
): FieldRow => {
  // A list as default makes the field an array: ['0', '2'] for roles does, while the text '0,2'
  // for rolesText stays a plain value and gets no type here.
  const more = Array.isArray(defaultValue) ? { type: 'array' as const } : undefined;
  return [name, chinese, english, 'DisplayWidget', { displayFun, defaultValue, ...options } as never, more];
};
/** An expression over the data at hand. */
const found = (name: string, chinese: string, english: string, displayExpression: string): FieldRow =>
  shown('eval', name, chinese, english, '1', { displayExpression });

/**
 * Serves the lookup of one customer and of several; only the default value differs, one id against
 * a list of ids.
 */
const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info', displayFiledName: 'custName' };
const role = { paramCode: 'custRole' };

/**
 * Most rows pair one display function with a value that suits it. The keywords hold an empty text
 * in the middle, to see what joining makes of it. The otherField text of otherRole names the code
 * '9' and the field remark, which is why the last row is an ordinary input: rename it and that
 * text must follow.
 */
const VALUES: FieldRow[] = [
  shown('numberFormat', 'amount', '金额', 'Amount', 1234567.5, { precision: 2 }),
  shown('formatToYYYYMMDD', 'month', '月份', 'Month', '2024-03-05', { formatStr: 'YYYY-MM' }),
  shown('getUserNameByUserId', 'manager', '客户经理', 'Manager', 'user-zhangwei'),
  shown('getUserNamesByUsersId', 'team', '团队成员', 'Team', ['user-zhangwei', 'user-lina']),
  shown('getGroupNameByGroupId', 'department', '部门', 'Department', 'org-leasing'),
  shown('getParamName', 'role', '客户角色', 'Role', '0', role),
  shown('getParamNames', 'roles', '全部角色', 'All roles', ['0', '2'], role),
  shown('getParamsName', 'rolesText', '角色（中文）', 'Roles in Chinese', '0,2', role),
  shown('getParamRemarkName', 'otherRole', '其他角色', 'Other role', '9', {
    otherField: "['custRole', ['9'], 'remark']",
  }),
  shown('getArrayConvertString', 'words', '关键词', 'Keywords', ['CT', '', 'MR']),
  shown('getDocumentByUniqueId', 'customer', '客户', 'Customer', 'cust1001', CUSTOMERS),
  shown('getDocumentsByUniqueIds', 'customers', '相关客户', 'Related customers', ['cust1006', 'cust1008'], CUSTOMERS),
  ['remark', '备注', 'Remark', 'InputWidget', { defaultValue: '技术顾问' }],
];

/**
 * Each expression reads refData under a key that the schema below declares, so the two must be
 * changed together. The default '1' takes no part in these expressions. costs[3] is the fourth
 * entry, so the loaded list needs at least four; margin is used whole.
 */
const DATA: FieldRow[] = [
  found('period', '两个月', 'Two months', 'refData.dates.firstDay + " ~ " + refData.dates.lastDay'),
  found('thisMonth', '本月', 'This month', 'refData.debtorDates.firstDay + " ~ " + refData.debtorDates.lastDay'),
  found('limit', '该客户的额度', "The customer's limit", 'numFormat(refData.limit.totalLimitAmount, 2)'),
  found('cost', '一年期资金成本（%）', 'Cost of funds (%)', 'refData.costs[3].multipleFundCostRate'),
  found('margin', '下一最低利差（%）', 'Next lowest margin (%)', 'refData.margin'),
  found('contract', '最近合同', 'A contract', 'refData.contract.ContractCode'),
];

/**
 * Gives a MongoDB pipeline as JSON text: a match on { a: 1 } becomes
 * {"command":[{"$match":{"a":1}},{"$limit":1}]}. Matching has to come before the limit, or one
 * arbitrary document would be picked first and then perhaps dropped. Without a sort, which of
 * several matches comes back isn't fixed.
 */
const command = (match: object) => JSON.stringify({ command: [{ $match: match }, { $limit: 1 }] });

/**
 * The merged groups are spread after the empty form, so their keys win over its own. The limit and
 * the contract are looked up for the fixed id cust1001; choosing another default customer above
 * doesn't change them.
 */
export const displaySchema = {
  ...form([]),
  ...together(
    fields(VALUES, { group: ['显示值', 'Values as texts'] }),
    fields(DATA, { group: ['引用数据', 'Data at hand'] }),
  ),
  // An emptied remark is stored as "N/A".
  beforeSave: [{ function: 'credit/initRequestPageData' }],
  refData: {
    dates: { function: 'getDate' },
    debtorDates: { function: 'getDateByDebtor' },
    limit: {
      function: 'getDocumentByExampleFormData',
      params: { collectionName: 'limit_credit_info', condition: { custId: 'cust1001' } },
    },
    costs: {
      function: 'getPricingParameter',
      params: { serviceName: 'rent', collectionName: 'multiple_fund_cost_rate' },
    },
    margin: {
      function: 'getPricingParameter',
      params: { serviceName: 'rent', collectionName: 'price_reference_data' },
    },
    contract: {
      function: 'getDocumentByCommand',
      params: {
        serviceName: 'contract',
        collectionName: 'contract_main_info',
        command: command({ 'content.formData.custId': 'cust1001' }),
      },
    },
  },
};
