/** What a schema says outside of the settings of widgets. The keys are paths in the schema, or in the record of a field. */
import type { Setting, Settings } from './settings';

/**
 * Each key is a path that starts at the field's own record, not at its uiConfig, which is why the
 * rules stand under 'uiSchema.rules': the same place that isAskedByRule reads as
 * schema.uiSchema.rules. The record is typed as plain Settings, whose keys are any strings, so the
 * compiler does not notice a misspelt path as it would with WidgetSettings. The family
 * 'validators' is the one in which check in rules.ts looks up a named validator, so the two have
 * to agree. In each label and hint the Chinese words come first and the English ones second, as
 * Words demands.
 */
export const fieldSettings: Settings = {
  description: { kind: 'text', label: ['名称', 'Label'] },
  enName: { kind: 'text', label: ['英文名称', 'English label'] },
  'uiSchema.uiWidget.widgetName': { kind: 'widget', label: ['组件', 'Widget'] },
  group: { kind: 'group', label: ['分组', 'Group'], hint: ['同组字段在一个折叠面板中', 'Its fields share a panel'] },
  section: { kind: 'section', label: ['页签', 'Tab'], hint: ['留空则在第一页', 'The first one if empty'] },
  'uiSchema.rules': { kind: 'rules', family: 'validators', label: ['校验规则', 'Rules for its value'] },
};

/**
 * Shared by the string and the number settings below, and declared before them because their
 * object reads it at once when the module loads. Strings take this very object. Numbers spread a
 * copy and replace its kind and hint, so a new label here reaches both, while a new kind or hint
 * reaches strings only. The kind has to differ for numbers: 'texts' holds a list of texts, so 1
 * would be kept as "1", whereas 'json' keeps [1, 2, 3] as numbers. The annotation as Setting also
 * leaves the kind of the string's enum typed as any SettingKind, in spite of the `as const` around
 * it.
 */
const enumValues: Setting = {
  kind: 'texts',
  label: ['枚举', 'Enum'],
  hint: ['列举可选的值，供枚举组件选择', 'What there is to choose from, for the widgets of listed values'],
};

/** What only the values of a type have. */
export const valueSettings = {
  string: {
    default: { kind: 'text', label: ['固定值', 'Default'] },
    minLength: { kind: 'number', label: ['最小长度', 'Min.L'] },
    maxLength: { kind: 'number', label: ['最大长度', 'Max.L'] },
    enum: enumValues,
    enumNames: { kind: 'texts', label: ['枚举名称', 'Names'], hint: ['与枚举顺序一致', 'In the same order'] },
  },
  number: {
    minimum: { kind: 'number', label: ['最小值', 'Min'] },
    maximum: { kind: 'number', label: ['最大值', 'Max'] },
    multipleOf: { kind: 'number', label: ['步长', 'Step'] },
    enum: { ...enumValues, kind: 'json', hint: ['例如 [1, 2, 3]', 'Such as [1, 2, 3]'] },
  },
  boolean: {
    default: {
      kind: 'choice',
      label: ['固定值', 'Default'],
      choices: [
        [true, 'true', 'true'],
        [false, 'false', 'false'],
      ],
    },
  },
  array: {
    minItems: { kind: 'number', label: ['最小元素个数', 'MinItems'] },
    maxItems: { kind: 'number', label: ['最大元素个数', 'MaxItems'] },
  },
} as const satisfies Record<string, Settings>;

/** Of the whole page. */
export const pageSettings: Settings = {
  'ui:groupOrder': { kind: 'groups', label: ['分组顺序', 'Group order'] },
  previewSchemaCode: { kind: 'form', label: ['预览表单', 'Preview form'] },
  beforeCreate: {
    kind: 'rules',
    family: 'beforeCreate',
    label: ['编号生成', 'Numbering'],
    hint: ['首次保存前执行', 'Run before a document is stored for the first time'],
  },
  initFormData: {
    kind: 'rules',
    family: 'initFormData',
    label: ['新单据的数据', 'First data'],
    hint: ['打开新单据时执行', 'Run when a new document is opened'],
  },
  beforeSave: {
    kind: 'rules',
    family: 'beforeSave',
    label: ['保存前检查', 'Save checks'],
    hint: ['每次保存前执行，可阻止保存', 'Run before each save, which they may refuse'],
  },
  refData: {
    kind: 'refDataGetters',
    family: 'refData',
    label: ['引用数据', 'Reference data'],
    hint: ['打开页面时读取，供字段引用', 'Read when the page opens, for its fields'],
  },
};

/**
 * Both keys are plain names without a dot, so each setting stands directly on the record that it
 * describes. Their kinds cover a whole collection at once: what a single entry of `buttons` can
 * hold is described apart, in buttonSettings, with keys such as onClick and showExpression that
 * start at that one button. Neither setting is marked isComputed, so neither is declared to take
 * an expression in place of its value, and neither has a default that would count where it is
 * missing. Settings that tune how a list behaves, such as hidePagination, belong in
 * furtherListSettings instead.
 */
export const listSettings: Settings = {
  displayColumns: { kind: 'columns', label: ['列表Title', 'Columns'] },
  buttons: { kind: 'buttons', label: ['列表Button', 'Buttons of the list'] },
};

/** What else lists can be told, whether they are screens or stand in forms. */
export const furtherListSettings: Settings = {
  noAddButton: { kind: 'switch', label: ['不可新增', 'No new rows'] },
  noAddButtonAdv: { kind: 'expression', label: ['不可新增的条件', 'No new rows if'] },
  noRemoveButton: { kind: 'switch', label: ['不可删除', 'Rows stay'] },
  noRemoveButtonAdv: { kind: 'expression', label: ['不可删除的条件', 'Rows stay if'] },
  getModifySchemaCode: { kind: 'form', label: ['编辑行的表单', 'Form of a row'], isComputed: true },
  totalUpFields: { kind: 'fields', label: ['合计的列', 'Totals'] },
  hidePagination: { kind: 'switch', label: ['不分页', 'No pages'] },
  hideOperationColumn: { kind: 'switch', label: ['隐藏操作列', 'No operations'] },
};

/** Of a list screen, which asks the server for its rows. */
export const screenListSettings: Settings = {
  isCloseModalOnSave: { kind: 'switch', label: ['保存后关闭窗口', 'Saving closes rows'], isComputed: true },
  isQueryOnInit: { kind: 'switch', label: ['打开时查询', 'Asks when opened'], default: true, isComputed: true },
  isUseUserDefineQuery: { kind: 'switch', label: ['灵活查询', 'Flexible query'], isComputed: true },
  'userDefineQuery.freeQueryFields': {
    kind: 'fields',
    label: ['灵活查询的字段', 'Fields of it'],
    hint: ['留空则为全部字段', 'All if empty'],
  },
  component: {
    kind: 'text',
    label: ['列表上方的看板', 'Above the rows'],
    hint: ['BizChartsDashboard 显示图表', 'BizChartsDashboard shows a chart'],
    choices: [['BizChartsDashboard', '图表', 'Chart']],
  },
  'componentConfig.schemaCode': {
    kind: 'text',
    label: ['看板的图表Code', 'Its template'],
    hint: ['图表按列表的查询条件统计', 'A chart follows the search of the list'],
  },
  'exportExcelConfig.fileName': { kind: 'text', label: ['导出文件名', 'Exported file'] },
  afterQuery: { kind: 'rules', family: 'afterQuery', label: ['查询后处理', 'Then with rows'] },
};

/** Of a list in a form, whose rows can be picked from another list. */
export const pickedRowSettings: Settings = {
  'queryList.queryCode': {
    kind: 'list',
    label: ['可选记录的列表', 'List to pick from'],
    hint: ['设置后可从该列表选择记录作为行', 'Its records can be picked as rows'],
  },
  single: { kind: 'switch', label: ['每次只选一条', 'One at a time'], default: true },
  mapValues: { kind: 'fieldPairs', label: ['取值对应关系', 'Fields and where their values stand'] },
  excludeKeys: { kind: 'texts', label: ['不带入的字段', 'Values left out'] },
  keyMapping: { kind: 'fieldPairs', label: ['字段改名', 'Values that go to other fields'] },
  defaultHasOneRow: { kind: 'switch', label: ['打开时有一空行', 'Begins with an empty row'] },
};

/** Of one button. */
export const buttonSettings: Settings = {
  btnName: { kind: 'text', label: ['名称', 'Name'] },
  enName: { kind: 'text', label: ['英文名称', 'English name'] },
  type: {
    kind: 'choice',
    label: ['类型', 'Kind'],
    default: 'default',
    choices: [
      ['default', '普通', 'Plain'],
      ['primary', '主要', 'Main'],
      ['danger', '危险', 'Dangerous'],
      ['dashed', '虚线', 'Dashed'],
      ['link', '链接', 'Link'],
      ['text', '文字', 'Text'],
    ],
  },
  onClick: {
    kind: 'text',
    label: ['onClick', 'onClick'],
    hint: ['页面或列表的操作名称，例如 saveHandler', 'Name of an operation of the page or list, such as saveHandler'],
  },
  showExpression: { kind: 'expression', label: ['显示隐藏', 'Shown if'], hint: ['留空则总是显示', 'Always if empty'] },
};
