/** Lists that show what the list engine does, and the form that opens their contracts. */
import {
  apart,
  chart,
  EXPORT,
  type FieldRow,
  fields,
  form,
  list,
  RESET,
  SAVE,
  SEARCH,
  template,
  together,
} from '@backend/exampleData/templates';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';

/**
 * `notRepeat` names the column `custCode`, the number that tells customers apart. The customer
 * list is where this button stands.
 */
const IMPORT: ButtonRecord = { btnName: '导入', enName: 'Import', onClick: 'doImportExcel', notRepeat: ['custCode'] };

/**
 * For columns of money: two decimals, a fixed width and a total. It is declared here and not
 * imported, unlike the `amount` of the example forms.
 */
const amount = { precision: 2, width: 145, needTotal: true };
/**
 * Options for a column that shows a parameter. `apart` is spread last, so its keys would win over
 * `paramCode` and `width`; a row that needs something else adds it after the call, as
 * `verificationStatus` does with `isState`.
 */
const param = (paramCode: string, width = 100) => ({ paramCode, width, ...apart });

/**
 * The names are keys of the example customers, and the search fields of the list are picked from
 * them by name. The customer data holds more than is shown here, such as `department` and
 * `licenseNum`.
 */
const CUSTOMER: FieldRow[] = [
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', { width: 100 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240, isDefaultSearchLabel: true, ...apart }],
  ['industry', '客户行业', 'Industry', 'SelectParamWidget', param('CustomerIndustr', 110)],
  ['groupCode', '企业性质', 'Ownership', 'SelectParamWidget', param('GlobalGroupCode')],
  ['obligorRating', '评级', 'Rating', 'SelectParamWidget', param('obligorRating', 70)],
  ['registeredCapital', '注册资本', 'Registered capital', 'InputNumberWidget', amount],
  ['foundedOn', '成立日期', 'Founded on', 'DateWidget', { width: 110, ...apart }],
  ['legalRepresentative', '法定代表人', 'Legal representative', 'InputWidget', { width: 100, ...apart }],
  ['telephone', '联系电话', 'Telephone', 'InputWidget', { width: 120, ...apart }],
];

/**
 * One set of rows for the contract form and for the three contract lists, so a change here shows
 * in all four. `must` matters to the form and `width` to the columns. The names are also written
 * out as text elsewhere: in the searches, the merged headers, the totals, the expressions on
 * `state` and the pipeline of the chart.
 */
const CONTRACT: FieldRow[] = [
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { must: true, width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true, width: 240, ...apart }],
  ['leaseType', '租赁方式', 'Lease type', 'SelectParamWidget', param('leaseType')],
  ['collateral', '担保方式', 'Collateral', 'SelectParamWidget', param('CollateralWay')],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { must: true, ...amount }],
  ['deposit', '保证金', 'Deposit', 'InputNumberWidget', amount],
  ['fee', '手续费', 'Fee', 'InputNumberWidget', amount],
  ['signedDate', '签约日期', 'Signed on', 'DateWidget', { width: 110, ...apart }],
  ['endDate', '到期日期', 'Ends on', 'DateWidget', { width: 110, ...apart }],
  ['state', '合同状态', 'State', 'InputWidget', { width: 90, isState: true, ...apart }],
];

/**
 * `contractNo` is the key by which the list groups its rows, so it has to stay a column with the
 * value that the rents of one contract share. The rents copy number and customer from the contract
 * and do not look them up.
 */
const RECEIVABLE: FieldRow[] = [
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
  ['period', '期次', 'Period', 'InputNumberWidget', { width: 60 }],
  ['dueDate', '应收日期', 'Due on', 'DateWidget', { width: 110 }],
  ['principal', '本金', 'Principal', 'InputNumberWidget', amount],
  ['interest', '利息', 'Interest', 'InputNumberWidget', amount],
  ['received', '已收金额', 'Received', 'InputNumberWidget', amount],
  [
    'verificationStatus',
    '核销状态',
    'Verification',
    'SelectParamWidget',
    { ...param('verificationStatus'), isState: true },
  ],
];

/**
 * Used by the list of things to do and by its form. `editableInList` lets the kind be changed in
 * the row without opening the form.
 */
const NOTE: FieldRow[] = [
  ['title', '事项', 'Matter', 'InputWidget', { must: true, width: 260 }],
  ['kind', '类别', 'Kind', 'InputWidget', { width: 120, editableInList: true, ...apart }],
  ['dueDate', '截止日期', 'Due on', 'DateWidget', { width: 120, ...apart }],
];

/** The sets of conditions that users keep: as the list of sets edits them, and as the search form takes their values. */
const conditions = (isEditable: boolean): DocumentSchema => {
  // Belongs to the version that edits a set, since a set needs a name to be found again; the
  // search form leaves it out.
  const name: FieldRow = ['name', '名称', 'Name', 'InputWidget', { must: true }];
  // The sixth entry sets the schema of the field: its value is an array of conditions, not a text.
  // The widget gets the same flag as the schema, so both change together.
  const rows: FieldRow = [
    'conditionList',
    '查询条件',
    'Conditions',
    'UserDefineConditionsWidget',
    { isEditable, colspan: 12 },
    { type: 'array' },
  ];
  // With `true` the form has the name, the conditions and the common save button. With `false` it
  // has the conditions alone, and its button calls `saveHandler` to keep the values. Both versions
  // are registered on the same collection, so the field has to keep the name `conditionList` in
  // both.
  return {
    type: 'object',
    ...together(fields(isEditable ? [name, rows] : [rows])),
    buttons: [isEditable ? SAVE : { btnName: '保存条件', enName: 'Keep values', onClick: 'saveHandler' }],
    listSchema: { displayColumns: { name: {} }, isCloseModalOnSave: true },
  };
};

/**
 * The path of the signing date inside a stored document, with the `$` that makes an aggregation
 * read the field and not the text. The date is text in the form YYYY-MM-DD, which is why the
 * stages below cut it by position.
 */
const SIGNED = '$content.formData.signedDate';
/**
 * Turns the month into an index from 0 to 3. For 2021-08-14 the two characters from position 5 are
 * `08`, then (8 - 1) / 3 is 2.33 and its floor 2, the third quarter. Without taking 1 off, March
 * would land in the second quarter, and December would give 4, past the end of the four names.
 */
const QUARTER = { $floor: { $divide: [{ $subtract: [{ $toInt: { $substr: [SIGNED, 5, 2] } }, 1] }, 3] } };
/**
 * Sums the amounts for each pair of quarter and lease type, then lifts both parts out of `_id` so
 * that the chart gets flat rows of `name`, `groupName` and `value`. A contract signed on
 * 2021-08-14 counts under `2021三季度`. `groupName` keeps the stored code, such as `0`, and the chart
 * names the parameter `leaseType` to show a text for it. The conditions of the list have to come
 * before these stages, because afterwards the single contracts are gone.
 */
const BY_QUARTERS = [
  {
    $group: {
      _id: {
        name: {
          $concat: [{ $substr: [SIGNED, 0, 4] }, { $arrayElemAt: [['一季度', '二季度', '三季度', '四季度'], QUARTER] }],
        },
        groupName: '$content.formData.leaseType',
      },
      value: { $sum: '$content.formData.amount' },
    },
  },
  { $project: { _id: 0, name: '$_id.name', groupName: '$_id.groupName', value: 1 } },
];

/**
 * The templates find each other by code: the search by own conditions names `exampleContractChart`
 * as its component, and the menus name the lists. The years of the chart, 2019 to 2025, are those
 * that the example contracts are drawn from, so both have to move together. The state is compared
 * as text, so `生效` and `草拟` must match the stored values exactly. Expressions in the rows reach a
 * value through `content.formData`, the same path the pipeline uses.
 */
export const examples = [
  template(
    'userDefineQueryConditionQuery',
    ['查询条件', 'Conditions'],
    'user_define_query_condition',
    conditions(true),
  ),
  template('userDefineQueryConditionForm', '查询条件', 'user_define_query_condition', conditions(false)),

  template(
    'exampleCustomerQuery',
    '客户查询',
    'example_customer',
    list(CUSTOMER, {
      search: ['custCode', 'custName', 'industry', 'groupCode', 'obligorRating', 'foundedOn', 'telephone'],
      searchButtons: [SEARCH, RESET, EXPORT, IMPORT],
      appHasTopButton: true,
      operationColumnConfig: { delete: { showExpression: 'true' } },
    }),
  ),

  // Short enough to do without pages.
  template(
    'zhengxinQueryListDemo',
    ['待办事项', 'Things to do'],
    'example_note',
    list(NOTE, { search: ['title'], hidePagination: true, isCloseModalOnSave: true }),
  ),
  template('zhengxinEditDemo', '待办事项', 'example_note', form(NOTE)),

  template('exampleContract', ['合同', 'Contract'], 'example_contract', form(CONTRACT)),
  // Common headers, totals of the whole search, columns that stay at the side, three pages with each query.
  template(
    'exampleContractQuery',
    '合同台账',
    'example_contract',
    list(CONTRACT, {
      search: ['contractNo', 'custName', 'leaseType', 'collateral', 'signedDate', 'state'],
      preloadPageCount: 3,
      totalUpFields: ['amount', 'deposit', 'fee'],
      mergeColumns: ['contractNo', 'custName', { title: '金额', children: ['amount', 'deposit', 'fee'] }],
      tableConfig: { fixColumn: true, left: 2, isAutoTableWidth: true, defaultWidth: 110 },
      isCloseModalOnSave: true,
    }),
  ),
  // Its query stands here, and takes the conditions of the list below as a stage of its own.
  chart(
    'exampleContractChart',
    ['各季度融资金额', 'Financed by quarters'],
    { collectionName: 'example_contract', command: ['$$:whereCondition', ...BY_QUARTERS] },
    {
      type: 'GroupLineChart',
      transform: { type: 'changeData', dateUnit: 'quarter', startYear: 2019, endYear: 2025, endQuarter: 'D' },
      props: { transformConfig: { groupName: ['param', 'leaseType'] } },
    },
  ),
  // Searched by conditions that each user chooses; the state always stands among them.
  template(
    'exampleContractSearch',
    '合同灵活查询',
    'example_contract',
    list(CONTRACT, {
      search: CONTRACT.map(([name]) => name),
      isUseUserDefineQuery: true,
      component: 'BizChartsDashboard',
      componentConfig: { schemaCode: 'exampleContractChart' },
      appHasTopButton: true,
      // The conditions that the user kept count from the first query on.
      isQueryOnInit: false,
      userDefineQuery: {
        fixedQueryFields: [['state', { operator: 'equal', operationValue: '生效' }]],
        autoQueryOnDimMount: true,
      },
    }),
  ),
  // What a user may do shows in the rows: only drafts change, and only who administers users removes them.
  template(
    'exampleContractWork',
    '合同处理',
    'example_contract',
    list(CONTRACT, {
      search: ['contractNo', 'custName', 'state'],
      noRemoveButton: true,
      operationColumnConfig: {
        edit: { showExpression: "$:context.row.content.formData.state == '草拟'" },
        delete: { showExpression: "$:hasPermission('user:edit') && context.row.content.formData.state == '草拟'" },
        emptyContent: '–',
      },
      exportPdfConfig: { width: 900 },
      buttons: [
        { btnName: '导出PDF', enName: 'PDF', onClick: 'onExportPdf', showExpression: "hasPermission('user:query')" },
      ],
    }),
  ),
  // All rows come at once and the pager moves within them; the rents of a contract stand together.
  template(
    'exampleReceivableQuery',
    '应收租金',
    'example_receivable',
    list(RECEIVABLE, {
      search: ['contractNo', 'custName', 'dueDate', 'verificationStatus'],
      isFrontendPagination: true,
      noAddButton: true,
      noRemoveButton: true,
      hideOperationColumn: true,
      mergeConfig: { colorKey: 'contractNo' },
    }),
  ),
];
