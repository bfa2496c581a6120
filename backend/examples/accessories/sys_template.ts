/** The contracts that secure a limit, with the texts that are signed. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  officeTemplate,
  RESET,
  SEARCH,
  START,
  sublist,
  template,
} from '../../exampleTemplates';
import { TEXTS } from './parts/texts';

const amount = { precision: 2, ...apart };
const kind = { paramCode: 'guaranteeType', width: 90, ...apart };
/**
 * The condition is read from the root of the form: onlyFor('2') gives "rootFormData.contractType
 * == '2'", which shows the mortgaged kind and hides it for other contracts.
 */
const onlyFor = (type: string) => ({ showExpression: `rootFormData.contractType == '${type}'` });
/**
 * Covers the same two types that onlyFor is called with below, so a further type with a thing
 * behind it has to be added here too.
 */
const ofThings = { showExpression: "['2', '3'].includes(rootFormData.contractType)" };
/**
 * Goes into a row's sixth place, so it lands on the field itself and not in the widget's uiConfig.
 */
const SHOWN = { readonly: 'true' };

/**
 * Used twice: as the first fields of the contract's form and as the columns of its list. A row
 * added here shows up in both.
 */
const COLUMNS: FieldRow[] = [
  ['traderDisplay', '担保人', 'Guarantor', 'DisplayWidget', { width: 260, isDefaultSearchLabel: true, ...apart }],
  ['contractType', '担保方式', 'Kind', 'SelectParamWidget', kind, SHOWN],
  ['accessoryCode', '合同编号', 'Contract no.', 'DisplayWidget', { width: 130, ...apart }],
  ['guaranteeAmount', '担保金额', 'Secures', 'InputNumberWidget', { must: true, width: 150, ...amount }],
  [
    'isFormContract',
    '合同文本',
    'Text',
    'RadioParamWidget',
    { must: true, paramCode: 'isFormContract', width: 110, ...apart },
  ],
];

/**
 * The files appear only while isFormContract is '0', so that answer in COLUMNS decides whether
 * there is anything to upload or look at here.
 */
const CONTRACT: FieldRow[] = [
  ...COLUMNS,
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  ['signDate', '签订日期', 'Signed on', 'DateWidget'],
  ['mortgageType', '抵押物', 'Mortgaged', 'SelectParamWidget', { paramCode: 'mortgageType', ...onlyFor('2') }],
  ['pledgeType', '质押物', 'Pledged', 'SelectParamWidget', { paramCode: 'repledgeType', ...onlyFor('3') }],
  ['assetsName', '担保物名称', 'Thing', 'InputWidget', ofThings],
  ['assetsNo', '权属证明', 'Title', 'InputWidget', ofThings],
  ['assetsPlace', '所在地', 'Place', 'InputWidget', ofThings],
  ['assetsValue', '评估价值', 'Value', 'InputNumberWidget', { precision: 2, ...ofThings }],
  [
    'files',
    '文件',
    'Files',
    'ShowFileListWidget',
    { colspan: 12, showExpression: "rootFormData.isFormContract == '0'" },
  ],
];

const DECISION: FieldRow[] = [
  ['traderDisplay', '担保人', 'Guarantor', 'DisplayWidget', { width: 260, isDefaultSearchLabel: true, ...apart }],
  ['enterpriseGuaranteeList', '决议方式', 'Resolved by', 'InputWidget', { width: 260, ...apart }],
];

/**
 * The inner rows hold the contract's number as contractCode, while the contracts themselves have
 * it as accessoryCode.
 */
const LIST: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  innerList('contractList', '担保合同', 'Contracts', [
    ['traderDisplay', '担保人', 'Guarantor'],
    ['contractType', '担保方式', 'Kind', 'SelectParamWidget', kind],
    ['contractCode', '合同编号', 'Contract no.'],
    ['guaranteeAmount', '担保金额', 'Secures', 'InputNumberWidget', amount],
  ]),
];

/**
 * Without a width the key is still there, as undefined, and would wipe out a width spread before
 * it. In LIMITS it follows amount, which has none, so precision 2 and width 150 both stay.
 */
const at = (fieldLocation: string, width?: number) => ({ fieldLocation, width, ...apart });
const LIMITS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', at('limitCode', 110)],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { ...amount, ...at('totalLimitAmount', 150) }],
  ['reportApproveDate', '批准日期', 'Approved on', 'DateWidget', at('reportApproveDate', 120)],
];

const contract = { serviceName: 'contract', category: 'credit' };

/**
 * The code 'limitsToSecure' is also the queryCode in flow_data_config.ts, so the two change
 * together. Both names in its search must be rows of LIMITS, or list throws; START is given in
 * searchButtons because the default buttons don't include it. For 'accessoryContract', sublist
 * would make a column of every CONTRACT row. The listSchema after it cuts that down to COLUMNS and
 * replaces the whole object, which is why isCloseModalOnSave is repeated. The office texts name
 * the same code as their form, so they are filled from that template's records.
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
    'contractAccessoryList',
    ['担保合同清单', 'List of guarantees'],
    'contract_accessory_list',
    form(LIST),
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
