/**
 * What every field can be told, whatever its widget: as part of a form, as a column of a list, and as a search field. The
 * frequent ones come first.
 */
import type { WidgetSettings, Words } from './settings';

/**
 * `isTypedInCells` in columns.tsx compares two of these settings literally: a field counts as
 * having nothing to fill in only if `disabled` is exactly `true` or `showExpression` is the text
 * `false`. Any other expression, even one that never holds, keeps the edit icon of the row in the
 * tab order unless the field is typed in its cell.
 */
const entering: WidgetSettings = {
  colspan: {
    kind: 'number',
    label: ['宽度（十二分之几）', 'Twelfths of a row'],
    default: 4,
    hint: ['4 为三分之一行，12 为整行', '4 is a third of the row, 12 all of it'],
  },
  placeholder: { kind: 'text', label: ['输入提示', 'Placeholder'] },
  defaultValue: {
    kind: 'text',
    label: ['初始值', 'Initial value'],
    isComputed: true,
    hint: ['新单据以此开始', 'What new documents start with'],
  },
  disabled: { kind: 'switch', label: ['禁用', 'Disabled'], isComputed: true },
  showExpression: {
    kind: 'expression',
    label: ['显示条件', 'Shown if'],
    hint: ['例如 rootFormData.amount > 100；留空则总是显示', 'Such as rootFormData.amount > 100; always if empty'],
  },
  isMust: {
    kind: 'expression',
    label: ['必填条件', 'Required if'],
    hint: ['留空则按字段的“必须”勾选', 'If empty, the tick of the field decides'],
  },
  requiresRoles: {
    kind: 'roles',
    label: ['可见角色', 'Shown to roles'],
    hint: ['留空则所有人可见', 'To everybody if empty'],
  },
  canCollapsed: { kind: 'switch', label: ['折叠时隐藏', 'Hidden if folded'] },
};

const following: WidgetSettings = {
  linkCalc: {
    kind: 'linkCalc',
    label: ['联动', 'When it changes'],
    hint: ['字段变化时依次执行，结果写入目标字段', 'Run one after the other; results go to their targets'],
  },
  linkProperties: {
    kind: 'fields',
    label: ['一起校验的字段', 'Fields checked with it'],
    hint: ['本字段变化时重新校验', 'Checked anew when this one changes'],
  },
};

/**
 * A key with a dot is a path into the field's settings: `linkConfig.url` stands for `url` inside
 * `linkConfig`, which is how the columns read it. As soon as `showLinkExpression` has a text,
 * clicks in the cell stay there and don't reach the row, whether or not the condition holds for
 * that row.
 */
const reading: WidgetSettings = {
  displayFun: { kind: 'displayFun', label: ['显示函数', 'Display getter'] },
  isState: { kind: 'switch', label: ['显示为状态', 'Reads as a state'] },
  lateBy: {
    kind: 'field',
    label: ['逾期天数字段', 'Field with the days late'],
    hint: ['大于 0 时显示为红色', 'Red while that is above 0'],
  },
  isShowDifference: { kind: 'switch', label: ['标出版本差异', 'Marks differences of versions'], default: true },
  'linkConfig.showLinkExpression': { kind: 'expression', label: ['显示为链接的条件', 'Reads as a link if'] },
  'linkConfig.onClick': { kind: 'text', label: ['链接调用的操作', 'Operation of the link'] },
  'linkConfig.url': { kind: 'text', label: ['链接地址', 'Address of the link'] },
};

const marks: WidgetSettings = {
  zhengxinFlag: { kind: 'switch', label: ['征信字段', 'For credit reporting'] },
  fengkongFlag: { kind: 'switch', label: ['风控字段', 'For risk control'] },
};

/**
 * Without `enWidth` a column gets at least its `width`, or else 130 for numbers with a precision,
 * 108 for dates and 100 for the rest. `editableInList` differs between unset, which follows the
 * table, and false, which closes the cell even in an editable table. `tdStyleConfig` is one flat
 * list of condition, style, condition, style; the last condition that holds wins. `isUpdateField`
 * writes the field without the merging of `storeRow`, and has no effect where rows live in a form.
 */
const column: WidgetSettings = {
  width: { kind: 'number', label: ['列宽', 'Column width'] },
  enWidth: { kind: 'number', label: ['英文列宽', 'Column width in English'] },
  align: {
    kind: 'choice',
    label: ['对齐', 'Alignment'],
    choices: [
      ['left', '左', 'Left'],
      ['center', '中', 'Centre'],
      ['right', '右', 'Right'],
    ],
  },
  fieldLocation: {
    kind: 'text',
    label: ['值在记录中的位置', 'Path of the value in a row'],
    hint: ['留空则为 content.formData 中的同名字段', 'The field of the same name if empty'],
  },
  editableInList: { kind: 'switch', label: ['可在列表中编辑', 'Edited in the list'], isComputed: true },
  mergePrediction: { kind: 'expression', label: ['合并单元格的条件', 'Cells are joined if'] },
  needTotal: { kind: 'switch', label: ['合计勾选行', 'Totals of ticked rows'] },
  tdStyleConfig: { kind: 'json', label: ['单元格样式', 'Styles of cells'] },
  isUpdateField: { kind: 'switch', label: ['只保存该字段', 'A changed cell is stored alone'] },
  'updateFieldConfig.uniqueIdLocation': { kind: 'text', label: ['记录编号的位置', 'Path of the id to store it under'] },
  'updateFieldConfig.collectionName': { kind: 'collection', label: ['保存到集合', 'Collection to store it in'] },
};

const search: WidgetSettings = {
  isDefaultSearchLabel: { kind: 'switch', label: ['默认查询字段', 'Searched first'] },
  isNoCondition: { kind: 'switch', label: ['不作为查询条件', 'No condition for the rows'] },
  wrapUserDefineOperations: { kind: 'function', label: ['灵活查询的比较方式', 'Comparisons of the flexible query'] },
};

/** In the groups under which a template designer shows them. */
export const commonGroups: readonly { title: Words; settings: WidgetSettings }[] = [
  { title: ['显示与填写', 'Showing and filling in'], settings: entering },
  { title: ['联动', 'When it changes'], settings: following },
  { title: ['只读时的样子', 'While it is only read'], settings: reading },
  { title: ['征信与风控', 'Credit reporting and risk control'], settings: marks },
  { title: ['作为列表的列', 'As a column of a list'], settings: column },
  { title: ['作为查询条件', 'As a search field'], settings: search },
];

/**
 * One flat lookup by key, without the groups. A key must be unique across all groups, since the
 * later group would silently replace the setting of the earlier one here while `commonGroups`
 * still lists both. The empty object takes the entries, so the groups themselves stay unchanged.
 */
export const commonSettings: WidgetSettings = Object.assign({}, ...commonGroups.map(({ settings }) => settings));
