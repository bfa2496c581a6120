/** Lists that show what the list engine does, and the forms that open their rows. */
import type { ButtonRecord, FieldSchema, ListSchema, UiConfig } from '@/admin/templates/types';

/**
 * One description serves the form, the search form and the columns of a list. What is left out
 * falls back to a plain text input.
 */
interface Field {
  text: string;
  en: string;
  widget?: string;
  type?: FieldSchema['type'];
  /**
   * Goes to the form, the search and the column alike; `search` and `column` lay their own
   * settings over it.
   */
  config?: UiConfig;
  /** Stands in the search form. */
  search?: boolean | Partial<Field>;
  /** Stands in the list, with these settings beside the field's own. */
  column?: false | UiConfig;
  /**
   * Read by `form` alone. `list` ignores it, so a search never demands a value.
   */
  required?: boolean;
}

/**
 * The order of the keys matters: a field's position becomes its `orderNum`.
 */
type Fields = Record<string, Field>;

/**
 * `at` counts from 0 and `orderNum` from 1. `search`, `column` and `required` are left out on
 * purpose of the result, since `form` and `list` deal with them.
 */
const schemaOf = (
  { text, en, widget = 'InputWidget', type = 'string', config = {} }: Field,
  at: number,
): FieldSchema => ({
  type,
  description: text,
  enName: en,
  orderNum: at + 1,
  uiSchema: { uiWidget: { widgetName: widget, uiConfig: config } },
});

/**
 * The names of required fields are gathered into one list on the schema: `CUSTOMER` yields
 * `custNo` and `custName`. The field's own schema says nothing of it.
 */
const form = (uniqueCode: string, title: string, collectionName: string, fields: Fields) => ({
  uniqueCode,
  content: {
    title,
    serviceName: 'archive',
    collectionName,
    category: 'customer',
    schema: {
      type: 'object',
      required: Object.keys(fields).filter((name) => fields[name]?.required),
      properties: Object.fromEntries(Object.entries(fields).map(([name, field], at) => [name, schemaOf(field, at)])),
      buttons: [{ btnName: '保存', enName: 'Save', type: 'primary', onClick: 'saveHandler' }],
    },
  },
});

/** A list template holds the search form and the columns. Fields that only one of them shows are hidden in the other. */
const list = (
  uniqueCode: string,
  title: string,
  collectionName: string,
  fields: Fields,
  listSchema: ListSchema,
  buttons: ButtonRecord[] = [SEARCH, RESET, EXPORT],
) => ({
  uniqueCode,
  content: {
    title,
    serviceName: 'archive',
    collectionName,
    category: 'customer',
    schema: {
      type: 'object',
      properties: Object.fromEntries(
        Object.entries(fields).map(([name, field], at) => {
          // The search variant replaces whole keys. `foundedDate` turns into a date range but
          // keeps its width of 110, because `period` brings no `config`. A plain `true` changes
          // nothing.
          const searched: Field = { ...field, ...(typeof field.search === 'object' && field.search) };
          // A field without `search` stays among the properties and is hidden by an expression,
          // which is the text 'false' and not the boolean. Being spread last, it wins over any
          // other `showExpression`.
          const config = { ...searched.config, ...(!field.search && { showExpression: 'false' }) };
          return [name, schemaOf({ ...searched, config }, at)];
        }),
      ),
      buttons,
      listSchema: {
        displayColumns: Object.fromEntries(
          Object.entries(fields).flatMap(([name, { column, widget, config }]) => {
            // Only an explicit `false` removes a column; a field that doesn't mention `column` is
            // shown.
            if (column === false) return [];
            // The order decides: 'true' overrides a `showExpression` from the shared config, and
            // the column's own settings override both. The widget is the field's own, so a date
            // searched by range still shows as a single date.
            const uiConfig = { ...config, showExpression: 'true', ...column };
            return [[name, { uiSchema: { uiWidget: { widgetName: widget ?? 'InputWidget', uiConfig } } }]];
          }),
        ),
        ...listSchema,
      },
    },
  },
});

/**
 * `list` names these buttons as defaults although they are declared below it. That works because
 * defaults are evaluated at the call, so `list` must not be called above these constants.
 */
const SEARCH: ButtonRecord = { btnName: '查询', enName: 'Search', type: 'primary', onClick: 'onQuery' };
const RESET: ButtonRecord = { btnName: '重置', enName: 'Reset', onClick: 'onReset' };
const EXPORT: ButtonRecord = { btnName: '导出', enName: 'Export', onClick: 'onExport' };
/**
 * `custNo` exists in `CUSTOMER` but not in the other field sets, so this button belongs to the
 * customer list and isn't among the defaults.
 */
const IMPORT: ButtonRecord = { btnName: '导入', enName: 'Import', onClick: 'doImportExcel', notRepeat: ['custNo'] };

/** Neighbours with the same value stay cells of their own. */
const apart: UiConfig = { mergePrediction: '$:false' };
/**
 * To be spread into a field beside its texts. It brings a whole `config`, so one written before
 * the spread would be lost.
 */
const param = (paramCode: string): Pick<Field, 'widget' | 'config'> => ({
  widget: 'SelectParamWidget',
  config: { paramCode, ...apart },
});
/**
 * All fields that spread this share the same `config` object. Changing it in place would change
 * every one of them.
 */
const amount: Pick<Field, 'type' | 'widget' | 'config'> = {
  type: 'number',
  widget: 'InputNumberWidget',
  config: { precision: 2, width: 130, needTotal: true, ...apart },
};
const date: Pick<Field, 'widget' | 'config'> = { widget: 'DateWidget', config: { width: 110, ...apart } };
/**
 * Names the widget alone, so that a field searched this way keeps the rest of its settings.
 */
const period: Partial<Field> = { widget: 'DateRangeWidget' };

/**
 * Feeds both the customer form and the customer list. `registeredCapital` and `telephone` have no
 * `search`, so they appear as columns but not in the search form.
 */
const CUSTOMER: Fields = {
  custNo: { text: '客户编号', en: 'Customer no.', config: { width: 110 }, required: true, search: true },
  custName: {
    text: '客户名称',
    en: 'Customer',
    config: { width: 240, isDefaultSearchLabel: true, ...apart },
    required: true,
    search: true,
  },
  industry: { text: '行业', en: 'Industry', ...param('CustomerIndustr'), search: true },
  nature: { text: '企业性质', en: 'Nature', ...param('GlobalGroupCode'), search: true },
  rating: { text: '评级', en: 'Rating', ...param('obligorRating'), search: true },
  registeredCapital: { text: '注册资本', en: 'Registered capital', ...amount },
  foundedDate: { text: '成立日期', en: 'Founded', ...date, search: period },
  contact: { text: '联系人', en: 'Contact', config: { width: 90, ...apart }, search: true },
  telephone: { text: '联系电话', en: 'Telephone', config: { width: 120, ...apart } },
};

/**
 * Shared by one form and three lists. `state` is free text, and the lists below compare it with
 * literal values such as 草拟 and 生效, so those words have to match the stored records exactly.
 */
const CONTRACT: Fields = {
  contractNo: { text: '合同编号', en: 'Contract no.', config: { width: 120 }, required: true, search: true },
  custName: { text: '客户名称', en: 'Customer', config: { width: 240, ...apart }, required: true, search: true },
  leaseType: { text: '租赁方式', en: 'Lease type', ...param('leaseType'), search: true },
  collateral: { text: '担保方式', en: 'Collateral', ...param('CollateralWay'), search: true },
  amount: { text: '融资金额', en: 'Financed', ...amount },
  deposit: { text: '保证金', en: 'Deposit', ...amount },
  fee: { text: '手续费', en: 'Fee', ...amount },
  signedDate: { text: '签约日期', en: 'Signed', ...date, search: period },
  endDate: { text: '到期日期', en: 'Ends', ...date },
  state: { text: '合同状态', en: 'State', config: { width: 90, ...apart }, search: true },
};

/** All fields can be searched by, each with the input of its kind. */
const flexible = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, search: true }]));

/**
 * Used by a list only, hence no required fields. `contractNo` and `custName` go without `apart`,
 * so equal neighbours may merge, which suits rows that stand together by contract.
 */
const RECEIVABLE: Fields = {
  contractNo: { text: '合同编号', en: 'Contract no.', config: { width: 120 }, search: true },
  custName: { text: '客户名称', en: 'Customer', config: { width: 240 }, search: true },
  period: { text: '期次', en: 'Period', type: 'number', widget: 'InputNumberWidget', config: { width: 60 } },
  dueDate: { text: '应收日期', en: 'Due', ...date, search: period },
  principal: { text: '本金', en: 'Principal', ...amount },
  interest: { text: '利息', en: 'Interest', ...amount },
  received: { text: '已收金额', en: 'Received', ...amount },
  verificationStatus: { text: '核销状态', en: 'Verification', ...param('verificationStatus'), search: true },
};

/** The sets of conditions that users keep for the flexible query: how they are edited, and how their values are entered. */
const conditionSet = (uniqueCode: string, isEditable: boolean) => {
  // Spreading `false` adds nothing. An editable set has `name` as field 1 and `conditionList` as
  // field 2; otherwise `conditionList` stands alone as field 1.
  const fields: Fields = {
    ...(isEditable && { name: { text: '名称', en: 'Name', required: true } }),
    conditionList: {
      text: '查询条件',
      en: 'Conditions',
      type: 'array',
      widget: 'UserDefineConditionsWidget',
      config: { isEditable, colspan: 12 },
    },
  };
  // `form` returns a fresh object at each call, so replacing its buttons below affects this
  // template alone.
  const template = form(uniqueCode, '查询条件', 'user_define_query_condition', fields);
  const save: ButtonRecord = { btnName: isEditable ? '保存' : '保存条件', enName: 'Save', onClick: 'saveHandler' };
  // The cast is needed because the type inferred from `form` requires `type` on a button, and the
  // button of the set that isn't editable has none.
  template.content.schema.buttons = [
    { ...save, ...(isEditable && { type: 'primary' }) } as (typeof template.content.schema.buttons)[0],
  ];
  // Copied instead of assigned to, since the schema type inferred from `form` has no `listSchema`.
  return {
    ...template,
    content: {
      ...template.content,
      schema: { ...template.content.schema, listSchema: { displayColumns: { name: {} }, isCloseModalOnSave: true } },
    },
  };
};

/**
 * A form and its lists meet through the collection name: three lists read `example_contract` with
 * the same fields and differ in their settings, one of them through `flexible`. The receivables
 * have a list but no form here, and that list hides adding, removing and the operation column.
 * Conditions on rows and buttons are texts evaluated later, so the type checker doesn't see a
 * misspelt field in them.
 */
export const examples = [
  conditionSet('userDefineQueryConditionQuery', true),
  conditionSet('userDefineQueryConditionForm', false),
  form('exampleCustomer', '客户', 'example_customer', CUSTOMER),
  list(
    'exampleCustomerQuery',
    '客户查询',
    'example_customer',
    CUSTOMER,
    {
      appHasTopButton: true,
      isCloseModalOnSave: true,
      operationColumnConfig: { delete: { showExpression: 'true' } },
    },
    [SEARCH, RESET, EXPORT, IMPORT],
  ),
  form('exampleContract', '合同', 'example_contract', CONTRACT),
  // Common headers, totals of the whole search, columns that stay at the side, three pages with each query.
  list('exampleContractQuery', '合同台账', 'example_contract', CONTRACT, {
    preloadPageCount: 3,
    totalUpFields: ['amount', 'deposit', 'fee'],
    mergeColumns: [
      'contractNo',
      'custName',
      { title: '金额', enTitle: 'Amounts', children: ['amount', 'deposit', 'fee'] },
    ],
    tableConfig: { fixColumn: true, left: 2, isAutoTableWidth: true, defaultWidth: 110 },
  }),
  // Searched by conditions that each user chooses; the state always stands among them.
  list('exampleContractSearch', '合同灵活查询', 'example_contract', flexible(CONTRACT), {
    isUseUserDefineQuery: true,
    userDefineQuery: { fixedQueryFields: [['state', { operator: 'equal', operationValue: '生效' }]] as never },
  }),
  // What a user may do shows in the rows: only drafts can be changed, and only by who administers users removed.
  list('exampleContractWork', '合同处理', 'example_contract', CONTRACT, {
    noRemoveButton: true,
    operationColumnConfig: {
      edit: { showExpression: "$:context.row.content.formData.state == '草拟'" },
      delete: {
        showExpression: "$:hasPermission('user:edit') && context.row.content.formData.state == '草拟' ? true : false",
      },
      emptyContent: '—',
    },
    buttons: [
      { btnName: '导出PDF', enName: 'PDF', onClick: 'onExportPdf', showExpression: "hasPermission('user:query')" },
    ],
  }),
  // All rows come at once; the pager moves within them. The rents of a contract stand together.
  list('exampleReceivableQuery', '应收租金', 'example_receivable', RECEIVABLE, {
    isFrontendPagination: true,
    noAddButton: true,
    noRemoveButton: true,
    hideOperationColumn: true,
    mergeConfig: { colorKey: 'contractNo' },
  }),
];
