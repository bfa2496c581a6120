/** The small registers that are drawn from templates, and the settings that are a single document each. */
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  template,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { DocumentSchema, ListSchema } from '@/admin/templates/types';

/**
 * Spread into the options of a field that has to be filled in.
 */
const must = { must: true };
/**
 * Four decimals, so a rate such as 3.4512 keeps all its digits. The VAT register writes out its
 * own options, with two.
 */
const percent = { precision: 4, width: 112 };
const amount = { precision: 2, width: 144 };
/**
 * The tax, VAT and SHIBOR registers share this row, so their first day is kept under the same
 * name. The stored SHIBOR queries filter and sort by `startDate`, so renaming it here would leave
 * them without results.
 */
const from: FieldRow = ['startDate', '启用日期', 'Start date', 'DateWidget', { ...must, width: 120, ...apart }];
/**
 * The remark is stored as `description`, not under the name of this constant.
 */
const remark: FieldRow = ['description', '说明', 'Remark', 'InputWidget', { width: 240, ...apart }];
/**
 * A new record starts with CNY. The default counts in the form only, since `withoutDefault` takes
 * it out of the list.
 */
const currency: FieldRow = [
  'currency',
  '币种',
  'Currency',
  'SelectParamWidget',
  { ...must, paramCode: 'Currency', width: 112, defaultValue: 'CNY', ...apart },
];
/**
 * Values and names belong together by position: '1' is 有效 and '0' is 无效. Reordering one array
 * alone would swap the meaning of stored records.
 */
const VALID = { enum: ['1', '0'], enumNames: ['有效', '无效'] };
/**
 * The keys 1 and 0 of `isState` are texts at run time, so they match the values of `VALID`. A
 * third state would need an entry in both.
 */
const state: FieldRow = [
  'state',
  '状态',
  'State',
  'SelectWidget',
  { defaultValue: '1', isState: { 1: 'good', 0: 'over' }, width: 96, ...apart },
  VALID,
];

/**
 * One register becomes two templates over the same collection: a form for a single record and a
 * list for finding them.
 */
interface Register {
  title: Title | string;
  /**
   * Each collection named in `REGISTERS` also has an entry in the admin rules, which says who may
   * write it. A new register needs one there too.
   */
  collection: string;
  /**
   * Handed to both templates as it is, so it arrives as undefined where a register names none.
   */
  serviceName?: string;
  /**
   * The order matters: without `search`, the first row gives the field that the list is searched
   * by.
   */
  fields: readonly FieldRow[];
  /** What it is searched by; the first field when absent. */
  search?: readonly string[];
  /**
   * Spread last into the options of the list, so whatever it names replaces the common setting,
   * the search buttons included.
   */
  listed?: ListSchema;
  /**
   * Spread over the finished form, so a key that the form already has is replaced and not merged.
   * It is used here for the checks before saving.
   */
  saving?: Partial<DocumentSchema>;
}

/**
 * The choice of the bank takes `name` both as its id and as the text shown. The record therefore
 * refers to a bank by name, and a bank that is renamed later no longer matches the records that
 * chose it before.
 */
const OPEN_BANK: FieldRow[] = [
  ['branchName', '网点名称', 'Branch', 'InputWidget', { ...must, width: 280, isDefaultSearchLabel: true, ...apart }],
  [
    'bank',
    '开户行名称',
    'Bank',
    'SelectDataWidget',
    {
      ...must,
      width: 176,
      apiConfig: {
        url: '/api/param/bank',
        params: {},
        dataSourceLocation: 'data',
        idLocation: 'name',
        displayFieldLocation: 'name',
      },
      ...apart,
    },
  ],
  ['branchNo', '联行号', 'Branch no.', 'InputWidget', { width: 144, ...apart }],
  ['city', '所在城市', 'City', 'InputWidget', { width: 112, ...apart }],
  ['landline', '联系电话', 'Telephone', 'InputWidget', { width: 144, ...apart }],
];

/**
 * `accountNo` is the field that the register's `checkExists` names, so the two have to be renamed
 * together. The opening bank is plain text here and not a choice from the register of opening
 * banks.
 */
const BANK_ACCOUNT: FieldRow[] = [
  ['accountName', '户名', 'Account name', 'InputWidget', { ...must, width: 240, ...apart }],
  ['accountNo', '账号', 'Account no.', 'InputWidget', { ...must, width: 200, ...apart }],
  ['branchName', '开户网点', 'Opening bank', 'InputWidget', { width: 240, ...apart }],
  currency,
  ['purpose', '用途', 'Used for', 'InputWidget', { width: 176, ...apart }],
  state,
];

/**
 * Each key is the code of the form's template, and the code of the list is derived from it. Where
 * `checkExists` is used, its `collectionName` repeats the register's own collection and has to
 * change with it. `taxRate` has no `search` and so is searched by `taxName`. In `ShiborRate`, the
 * level and the rate both name `calShiborRateChange`, whose targets `amplitude` and
 * `adjustmentRatio` are disabled for typing.
 */
const REGISTERS: Record<string, Register> = {
  openBank: {
    title: ['开户网点', 'Opening banks'],
    collection: 'open_bank',
    serviceName: 'param/account',
    fields: OPEN_BANK,
    search: ['branchName', 'bank', 'city'],
  },
  taxRate: {
    title: ['税率', 'Tax rates'],
    collection: 'tax_rate',
    serviceName: 'param/account',
    fields: [
      ['taxName', '税种', 'Tax', 'InputWidget', { ...must, width: 200, ...apart }],
      ['rate', '税率（%）', 'Rate (%)', 'InputNumberWidget', { ...must, ...percent }],
      from,
      remark,
    ],
  },
  bankAccount: {
    title: ['银行账户', 'Bank accounts'],
    collection: 'bank_account',
    serviceName: 'param/account',
    fields: BANK_ACCOUNT,
    search: ['accountName', 'accountNo', 'state'],
    saving: {
      beforeSave: [
        {
          function: 'checkExists',
          params: { serviceName: 'param/account', collectionName: 'bank_account', fieldNames: ['accountNo'] },
        },
      ],
    },
  },
  VATrateInfo: {
    title: ['增值税税率', 'VAT rates'],
    collection: 'vat_rate',
    serviceName: 'rent',
    fields: [
      ['rate', '税率（%）', 'Rate (%)', 'InputNumberWidget', { ...must, precision: 2, width: 112 }],
      from,
      ['endDate', '截止日期', 'Until', 'DateWidget', { width: 120, ...apart }],
      state,
      remark,
    ],
    search: ['state'],
  },
  subjectNumber: {
    title: ['总账科目', 'Ledger accounts'],
    collection: 'subject_number',
    fields: [
      ['subjectNumber', '总帐账号', 'Ledger account', 'InputWidget', { ...must, width: 144, ...apart }],
      ['subjectName', '科目名称', 'Name', 'InputWidget', { ...must, width: 240, ...apart }],
      [
        'thirdAndICC',
        '往来类别',
        'Kind of party',
        'SelectWidget',
        { width: 144, defaultValue: 'third', ...apart },
        { enum: ['third', 'ICC'], enumNames: ['第三方', '集团内'] },
      ],
      remark,
    ],
    search: ['subjectNumber', 'subjectName', 'thirdAndICC'],
    saving: { beforeSave: [{ function: 'subjectNumber' }] },
  },
  machineAccount: {
    title: ['设备台账', 'Machines'],
    collection: 'machine_account',
    fields: [
      ['machineNo', '设备编号', 'Machine no.', 'InputWidget', { width: 128, ...apart }],
      ['machineName', '设备名称', 'Machine', 'InputWidget', { width: 176, isDefaultSearchLabel: true, ...apart }],
      ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { width: 112, ...apart }],
      ['custName', '承租人', 'Lessee', 'InputWidget', { width: 280, ...apart }],
      ['price', '原值', 'Price', 'InputNumberWidget', { ...amount, needTotal: true }],
      ['startDate', '起租日期', 'Leased since', 'DateWidget', { width: 120, ...apart }],
    ],
    search: ['machineName', 'contractCode', 'custName'],
  },
  QuorlenUnitMappingInfo: {
    title: ['单位映射', 'Unit mapping'],
    collection: 'unit_mapping',
    serviceName: 'contract',
    fields: [
      ['department', '部门', 'Department', 'SelectParamWidget', { ...must, paramCode: 'departmentName', width: 200 }],
      ['unitCode', '核算单位编码', 'Accounting unit', 'InputWidget', { ...must, width: 160, ...apart }],
      ['unitName', '核算单位名称', 'Name of the unit', 'InputWidget', { width: 240, ...apart }],
    ],
    search: ['department', 'unitCode'],
  },
  ShiborRate: {
    title: ['SHIBOR利率', 'SHIBOR rates'],
    collection: 'pm_shibor_rate',
    serviceName: 'param/account',
    fields: [
      [
        'rateType',
        '利率种类',
        'Level',
        'SelectParamWidget',
        {
          ...must,
          paramCode: 'financingLiborRate',
          width: 144,
          linkCalc: [{ function: 'calShiborRateChange', target: 'amplitude,adjustmentRatio' }],
          ...apart,
        },
      ],
      [
        'rateValue',
        '利率值（%）',
        'Rate (%)',
        'InputNumberWidget',
        {
          ...must,
          ...percent,
          linkCalc: [{ function: 'calShiborRateChange', target: 'amplitude,adjustmentRatio' }],
        },
      ],
      from,
      ['amplitude', '幅度', 'Change', 'InputNumberWidget', { ...percent, disabled: true }],
      ['adjustmentRatio', '调整比例', 'Part changed', 'InputNumberWidget', { ...percent, disabled: true }],
      remark,
    ],
    search: ['rateType', 'startDate'],
  },
  businessRuleConfig: {
    title: ['业务规则配置', 'Business rules'],
    collection: 'business_rule_config',
    fields: [
      ['ruleName', '规则名称', 'Rule', 'InputWidget', { ...must, width: 320, ...apart }],
      [
        'workbook',
        '工作簿',
        'Workbook',
        'SheetImportLinkWidget',
        { linkName: '导入工作簿', doImportExcel: '$refData.doImportExcel', targetField: 'config' },
      ],
      ['config', '规则内容', 'Settings', 'SheetRowsWidget', { colspan: 12 }, { type: 'array' }],
    ],
    listed: { displayColumns: { ruleName: {} } },
    saving: {
      beforeSave: [
        {
          function: 'checkExists',
          params: { serviceName: 'archive', collectionName: 'business_rule_config', fieldNames: ['ruleName'] },
        },
      ],
    },
  },
};

/** What a new record begins with is no condition of the search. */
const withoutDefault = ([name, chinese, english, widget, options, more]: FieldRow): FieldRow => {
  // The undefined stands after the spread, so it wins over the field's own default. A new row with
  // new options is returned because the form uses the same rows and must keep its defaults:
  // `state` still starts as '1' in a new record, while the list begins with no state chosen.
  // Fields without options pass too, as spreading undefined adds nothing.
  return [name, chinese, english, widget, { ...options, defaultValue: undefined }, more];
};

/** The unit mapping's list has the plain name. */
const LISTS: Record<string, string> = { VATrateInfo: 'VATrateQuery', QuorlenUnitMappingInfo: 'QuorlenUnitMapping' };

/** Settings that are one document with a table of rows. */
const mapping = (rows: readonly FieldRow[]): DocumentSchema => ({
  ...form([innerList('rows', '映射', 'Mapping', rows)], [SAVE]),
});

/**
 * The nine registers give eighteen templates, a form and a list each, and the two mappings add one
 * each. `openBank` becomes `openBank` and `openBankQuery`, whereas `VATrateInfo` finds its list's
 * code in `LISTS` and becomes `VATrateInfo` and `VATrateQuery`. A new register needs an entry in
 * `LISTS` only if its list is known by another code than the derived one. The mappings have no
 * list because each is a single document with its entries in `rows`; the stored query for posting
 * instructions accordingly takes just one document.
 */
export const examples = [
  ...Object.entries(REGISTERS).flatMap(
    ([code, { title, collection, serviceName, fields, search = [fields[0]?.[0] ?? ''], listed, saving }]) => [
      template(code, title, collection, { ...form(fields), ...saving }, { serviceName, category: 'system' }),
      template(
        LISTS[code] ?? `${code}Query`,
        title,
        collection,
        list(fields.map(withoutDefault), {
          search,
          searchButtons: [SEARCH, RESET, EXPORT],
          isCloseModalOnSave: true,
          ...listed,
        }),
        { serviceName, category: 'system' },
      ),
    ],
  ),
  template(
    'EptAp1Mapping',
    ['凭证指令映射', 'Posting rules'],
    'eptAp1_Mapping',
    mapping([
      ['event', '业务事件', 'Event', 'InputWidget', { ...must, width: 200 }],
      ['debitAccount', '借方科目', 'Debit account', 'InputWidget', { ...must, width: 144 }],
      ['creditAccount', '贷方科目', 'Credit account', 'InputWidget', { ...must, width: 144 }],
      ['summary', '摘要', 'Text', 'InputWidget', { width: 240 }],
    ]),
    'system',
  ),
  template(
    'PrAppMapping',
    ['付款申请映射', 'Payment rules'],
    'prApp_Mapping',
    mapping([
      [
        'amountType',
        '款项类型',
        'Kind of payment',
        'SelectParamWidget',
        { ...must, paramCode: 'amountType', width: 160 },
      ],
      ['account', '科目', 'Account', 'InputWidget', { ...must, width: 144 }],
      ['costCenter', '成本中心', 'Cost centre', 'SelectParamWidget', { paramCode: 'costCenter', width: 160 }],
    ]),
    'system',
  ),
];
