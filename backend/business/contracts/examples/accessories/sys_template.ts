/** The contracts that secure a limit, with the texts that are signed. */
import {
  apart,
  at,
  type FieldRow,
  list,
  officeTemplate,
  RESET,
  SEARCH,
  START,
  sublist,
  template,
} from '@backend/exampleData/templates';
import { contractsIn } from './parts/rows';
import { TEXTS } from './parts/texts';

const amount = { precision: 2, ...apart };
const kind = { paramCode: 'contractKind', width: 100, ...apart };
/**
 * Gives the condition as text, to be evaluated later against the whole form: onlyFor('2') becomes
 * rootFormData.contractType == '2'. The kind is therefore compared as a string.
 */
const onlyFor = (type: string) => ({ showExpression: `rootFormData.contractType == '${type}'` });
/**
 * Mortgages ('2') and pledges ('3') are the kinds that rest on a thing.
 */
const ofThings = { showExpression: "['2', '3'].includes(rootFormData.contractType)" };
/** Other agreements with a party secure nothing, and have no standard text. */
const secures = { showExpression: "rootFormData.contractType != '8'" };
/**
 * Takes the last place in a row, after the widget's options, and not a place among them.
 */
const SHOWN = { readonly: 'true' };

/**
 * Used twice: these rows open the form of a contract, and their names are the columns of its list.
 * A field added here appears in both.
 */
const COLUMNS: FieldRow[] = [
  ['traderDisplay', '交易对手', 'Counterparty', 'DisplayWidget', { width: 260, isDefaultSearchLabel: true, ...apart }],
  ['contractType', '合同类型', 'Kind', 'SelectParamWidget', kind, SHOWN],
  ['accessoryCode', '合同编号', 'Contract no.', 'DisplayWidget', { width: 130, ...apart }],
  ['guaranteeAmount', '担保金额', 'Secures', 'InputNumberWidget', { must: true, width: 150, ...amount, ...secures }],
  [
    'isFormContract',
    '合同文本',
    'Text',
    'RadioParamWidget',
    { must: true, paramCode: 'isFormContract', width: 110, ...apart, ...secures },
  ],
];

/**
 * What is asked for depends on contractType: '2' shows the mortgaged thing with its term, '3' the
 * pledged thing without a term, and other kinds neither. The names assetsName, assetsNo,
 * assetsPlace and assetsValue are also placeholders in the texts of mortgages and pledges, so a
 * new name has to be given in both places.
 */
const CONTRACT: FieldRow[] = [
  ...COLUMNS,
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  ['signDate', '签订日期', 'Signed on', 'DateWidget'],
  ['signContractAddress', '合同签订地', 'Place of signing', 'InputWidget'],
  ['mortgageType', '抵押物', 'Mortgaged', 'SelectParamWidget', { paramCode: 'mortgageType', ...onlyFor('2') }],
  ['pledgeType', '质押物', 'Pledged', 'SelectParamWidget', { paramCode: 'repledgeType', ...onlyFor('3') }],
  ['assetsName', '担保物名称', 'Thing', 'InputWidget', { must: true, ...ofThings }],
  ['assetsNo', '权属证明', 'Title', 'InputWidget', ofThings],
  ['assetsPlace', '所在地', 'Place', 'InputWidget', ofThings],
  ['assetsValue', '评估价值', 'Value', 'InputNumberWidget', { precision: 2, ...ofThings }],
  ['mortgageTimeLimit', '抵押期限', 'Mortgaged for', 'InputNumberWidget', { precision: 0, ...onlyFor('2') }],
  [
    'mortgageTimeLimitUnit',
    '期限单位',
    'Unit',
    'SelectParamWidget',
    { paramCode: 'mortgageTimeLimitUnit', ...onlyFor('2') },
  ],
  ['mortgageEndDate', '抵押到期日', 'Mortgaged until', 'DateWidget', onlyFor('2'), SHOWN],
  [
    'files',
    '合同文件',
    'Text',
    'FileUploadWidget',
    {
      fileListProps: { condition: '$:context.props.refData.text' },
      showExpression: "rootFormData.isFormContract == '0'",
    },
  ],
];

/**
 * A smaller view of contract_accessory_info, which also stands behind the form accessoryContract.
 */
const DECISION: FieldRow[] = [
  ['traderDisplay', '担保人', 'Guarantor', 'DisplayWidget', { width: 260, isDefaultSearchLabel: true, ...apart }],
  ['enterpriseGuaranteeList', '决议方式', 'Resolved by', 'InputWidget', { width: 260, ...apart }],
];

/**
 * The options of at come after those of amount, so they win where both set the same one. The
 * search below names custName and limitCode, which must therefore stay among the rows.
 */
const LIMITS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', at('limitCode', 110)],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { ...amount, ...at('totalLimitAmount', 150) }],
  ['reportApproveDate', '批准日期', 'Approved on', 'DateWidget', at('reportApproveDate', 120)],
];

const contract = { serviceName: 'contract', category: 'credit' };

/**
 * Shows the contracts of a limit where LIMITS has its total and its date, since the contracts are
 * what gets renewed.
 */
const LISTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', at('limitCode', 110)],
  ['contractCode', '担保合同', 'Contracts', 'InputWidget', at('contractCode', 320)],
];

/**
 * The first two are lists to start from, so they have START among their buttons; the start of
 * contractAccessoryProcess refers to limitsToSecure by that name. The next three show
 * contract_accessory_list with the columns that each step needs, and only the list for signing has
 * a tick box and a function before saving. In accessoryContract the listSchema comes after the
 * spread and replaces the one from sublist, if there is any. The texts come last and all name
 * accessoryContract as their form.
 */
export const examples = [
  template(
    'limitsToSecure',
    ['有担保的额度', 'Limits that are secured'],
    'limit_credit_info_res',
    list(LIMITS, { search: ['custName', 'limitCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template(
    'guaranteeContractRenewalStart',
    ['可续签的担保合同', 'Contracts to be renewed'],
    'contract_accessory_list_res',
    list(LISTS, { search: ['custName', 'limitCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template(
    'contractAccessoryList',
    ['担保合同清单', 'List of guarantees'],
    'contract_accessory_list',
    {
      ...contractsIn('chosen', 'code', 'kind', 'trader', 'missing', 'amount'),
      beforeSave: [{ function: 'removeAccessoryOfDeletedRows' }],
    },
    contract,
  ),
  template(
    'accessoryContractFiles',
    ['担保合同文件', 'Texts of guarantees'],
    'contract_accessory_list',
    { ...contractsIn('code', 'kind', 'trader', 'missing', 'amount'), buttons: [] },
    contract,
  ),
  template(
    'accessorySealing',
    ['担保合同用印', 'Sealing of guarantees'],
    'contract_accessory_list',
    contractsIn('code', 'kind', 'trader', 'missing', 'day'),
    contract,
  ),
  template(
    'accessoryContract',
    '担保合同',
    'contract_accessory_info',
    {
      ...sublist(CONTRACT),
      listSchema: { displayColumns: Object.fromEntries(COLUMNS.map(([name]) => [name, {}])), isCloseModalOnSave: true },
    },
    contract,
  ),
  template('guaranteeDecision', ['担保决议', 'Resolutions'], 'contract_accessory_info', sublist(DECISION), contract),
  ...TEXTS.map(([code, title, text]) => officeTemplate(code, title, text, { form: 'accessoryContract' })),
];
