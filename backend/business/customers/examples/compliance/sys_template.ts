import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SEARCH,
  template,
} from '@backend/exampleData/templates';
import { results } from './parts/results';

const customer = { serviceName: 'customer' };
/**
 * Spread into the options of long texts.
 */
const wide = { colspan: 12 };
/** One valid entry for each company. */
const unique = { rules: [{ validator: 'checkBlackCreditCode' }] };

/**
 * Serves the form and, through searched(), both lists. The rule against a second valid entry
 * stands on the credit code and on the status, as a change to either can bring one about: a new
 * code, or a lapsed entry set back to in. The query list takes the first six rows by position,
 * down to the reasons, and so leaves out who added the entry and how it came; a row put in before
 * them would shift that.
 */
const ENTRY: FieldRow[] = [
  ['custName', '企业名称', 'Company', 'InputWidget', { must: true, isDefaultSearchLabel: true, ...apart }],
  ['unifiedCreditCode', '统一社会信用代码', 'Credit code', 'InputWidget', { must: true, width: 190, ...unique }],
  [
    'nationality',
    '国家和地区',
    'Country',
    'SelectParamWidget',
    { paramCode: 'CountryCitizen', defaultValue: 'CHN', width: 110, ...apart },
  ],
  [
    'blackStatus',
    '状态',
    'Status',
    'SelectParamWidget',
    {
      must: true,
      paramCode: 'blackStatus',
      defaultValue: 'in',
      isState: { in: 'bad', out: 'over' },
      width: 90,
      ...unique,
      ...apart,
    },
  ],
  ['identificationDate', '认定日期', 'Identified on', 'DateWidget', { defaultDate: '$:dayjs()', width: 110, ...apart }],
  ['reasons', '列入原因', 'Reason', 'TextAreaWidget', { width: 300, ...wide, ...apart }],
  [
    'userOfAdd',
    '新增人',
    'Added by',
    'RbacUserSelectWidget',
    { defaultValue: 'currentUser', displayFun: 'getUserNameByUserId', disabled: true, width: 100, ...apart },
  ],
  [
    'newMethod',
    '新增方式',
    'Came by',
    'SelectParamWidget',
    { paramCode: 'blackMethod', defaultValue: 'AddManually', disabled: true, width: 100, ...apart },
  ],
];
/**
 * Both blacklist lists search by these, so they have to stay among the first six rows of ENTRY.
 */
const SEARCHED = ['custName', 'unifiedCreditCode', 'blackStatus'];

/** What a new entry begins with would narrow a search. */
const searched = (rows: readonly FieldRow[]): FieldRow[] =>
  rows.map(([name, chinese, english, widget, options = {}]) => {
    // Names the options only to leave them out of others. For blackStatus this drops must, rules
    // and the default in, which would hide lapsed entries from a search, and keeps paramCode,
    // isState and width. A field that is disabled in the form must be open in a search. The rows
    // of ENTRY themselves stay as they are, since others is a new object.
    const { defaultValue, defaultDate, disabled, rules, must, ...others } = options;
    return [name, chinese, english, widget, others];
  });

/** The column that tells companies apart may hold spaces, and a company several times. */
const IMPORT = {
  btnName: '导入',
  enName: 'Import',
  onClick: 'doImportExcel',
  notSpace: 'unifiedCreditCode',
  notRepeat: ['unifiedCreditCode'],
};

/**
 * Disabled, as these come from the screening and aren't typed in; searched() lifts that for the
 * list, where they are searched by.
 */
const SCREENED: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, disabled: true, ...apart }],
  ['screenedOn', '筛查日期', 'Screened on', 'DateWidget', { disabled: true, width: 110, ...apart }],
  [
    'screenResult',
    '筛查结果',
    'Result',
    'SelectParamWidget',
    {
      paramCode: 'screenResult',
      isState: { change: 'waiting', same: 'good' },
      disabled: true,
      width: 190,
      ...apart,
    },
  ],
];
/**
 * Only the list shows these. They stay empty until somebody has assessed the screening, as with
 * the example screen2.
 */
const ASSESSMENT: FieldRow[] = [
  ['result', '处理状态', 'State', 'SelectParamWidget', { paramCode: 'screenState', width: 100, ...apart }],
  ['screenDate', '评估日期', 'Assessed on', 'DateWidget', { width: 110, ...apart }],
];
/**
 * The names are those that itemsOf gives each compared detail: the item's code, what was found
 * before and what was found now. The whole inner list is disabled, so an assessment can't alter
 * the findings.
 */
const FOUND = innerList(
  'items',
  '筛查项目',
  'What was compared',
  [
    ['item', '项目', 'Item', 'SelectParamWidget', { paramCode: 'screenItem', width: 150, ...apart }],
    ['before', '上次筛查', 'Last time', 'InputWidget', apart],
    ['now', '本次筛查', 'This time', 'InputWidget', apart],
  ],
  { disabled: true },
);

/**
 * The names match the fields of the example alerts. The position of the first two rows matters to
 * BY_CONTRACT.
 */
const TRANSACTION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', { width: 110, ...apart }],
  ['payer', '付款人', 'Payer', 'InputWidget', { width: 230, ...apart }],
  ['transactionDate', '交易日期', 'Date', 'DateWidget', { width: 110, ...apart }],
  ['amount', '交易金额', 'Amount', 'InputNumberWidget', { precision: 2, width: 140, ...apart }],
  ['suspicion', '可疑特征', 'Why', 'SelectParamWidget', { paramCode: 'suspicion', width: 170, ...apart }],
];
/**
 * The same columns with the contract number ahead of the customer. The cast is for the rows taken
 * by index, which the compiler may hold to be undefined.
 */
const BY_CONTRACT = [TRANSACTION[1], TRANSACTION[0], ...TRANSACTION.slice(2)] as FieldRow[];

/**
 * Several templates share a collection and differ in code: the blacklist has a form, a list to
 * manage it and a list to look it up. Screening records name cusomertInformation as their
 * schemaUniqueCode, so its spelling has to stay the same in both places. The form screenDatil adds
 * to the same fields the opinion, which must be filled in. The two lists of alerts read the same
 * records, but the one by contract offers no buttons to add or remove.
 */
export const examples = [
  ...results,
  template('blacklistManagementAdd', ['黑名单', 'Entry of the blacklist'], 'black_customer', form(ENTRY), customer),
  template(
    'blacklistManagement',
    ['黑名单管理', 'Blacklist'],
    'black_customer',
    list(searched(ENTRY), {
      search: SEARCHED,
      searchButtons: [SEARCH, RESET, EXPORT, IMPORT],
      appHasTopButton: true,
      isCloseModalOnSave: true,
    }),
    customer,
  ),
  template(
    'blacklistManagementQuery\t',
    ['黑名单查询', 'Blacklist query'],
    'black_customer',
    list(searched(ENTRY.slice(0, 6)), { search: SEARCHED }),
    customer,
  ),
  template(
    'cusomertInformation',
    ['客户筛查', 'Customer screening'],
    'customer_screen_info',
    form([...SCREENED, FOUND], []),
    customer,
  ),
  template(
    'customerScreen',
    ['客户筛查', 'Customer screening'],
    'customer_screen_info',
    list(searched([...SCREENED, ...ASSESSMENT]), {
      search: ['custName', 'screenedOn', 'screenResult', 'result'],
      appHasTopButton: true,
      buttons: [{ btnName: '重新筛查', enName: 'Screen again', onClick: 'onSelectFinish' }],
    }),
    customer,
  ),
  template(
    'screenDatil',
    ['筛查明细', 'Result of the screening'],
    'customer_screen_info',
    form([...SCREENED, FOUND, ['opinion', '评估意见', 'Assessment', 'TextAreaWidget', { must: true, ...wide }]]),
    customer,
  ),
  template(
    'suspiciousTransactionsSelection',
    ['可疑交易筛选', 'Payment alerts'],
    'suspicious_transaction_info',
    list(TRANSACTION, { search: ['custName', 'payer', 'transactionDate', 'suspicion'] }),
    customer,
  ),
  template(
    'suspiciousTransactionsContarct',
    ['合同可疑交易', 'Contract alerts'],
    'suspicious_transaction_info',
    list(BY_CONTRACT, {
      search: ['contractNo', 'custName', 'transactionDate'],
      noAddButton: true,
      noRemoveButton: true,
    }),
    customer,
  ),
];
