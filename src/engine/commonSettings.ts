/** What every field can be told, whatever its widget: as part of a form, as a column of a list, and as a search field. */
import type { WidgetSettings } from './settings';

export const commonSettings: WidgetSettings = {
  showExpression: { kind: 'expression', label: ['显示条件', 'Shown if'] },
  isMust: { kind: 'expression', label: ['必填条件', 'Required if'] },
  disabled: { kind: 'switch', label: ['禁用', 'Disabled'], isComputed: true },
  requiresRoles: { kind: 'roles', label: ['可见角色', 'Shown to the roles'] },
  canCollapsed: { kind: 'switch', label: ['折叠时隐藏', 'Hidden in a folded page'] },
  colspan: { kind: 'number', label: ['宽度（十二分之几）', 'Width in twelfths of a row'], default: 4 },
  placeholder: { kind: 'text', label: ['输入提示', 'Placeholder'] },
  defaultValue: { kind: 'text', label: ['初始值', 'Initial value'], isComputed: true },
  linkCalc: { kind: 'linkCalc', label: ['联动', 'When it changes'] },
  linkProperties: { kind: 'fields', label: ['一起校验的字段', 'Fields checked with it'] },
  'linkConfig.showLinkExpression': { kind: 'expression', label: ['显示为链接的条件', 'Reads as a link if'] },
  'linkConfig.onClick': { kind: 'text', label: ['链接调用的操作', 'Operation of the link'] },
  'linkConfig.url': { kind: 'text', label: ['链接地址', 'Address of the link'] },
  displayFun: { kind: 'displayFun', label: ['显示函数', 'Display getter'] },
  isState: { kind: 'switch', label: ['显示为状态', 'Reads as a state'] },
  isShowDifference: { kind: 'switch', label: ['标出版本差异', 'Marks differences of versions'], default: true },
  zhengxinFlag: { kind: 'switch', label: ['征信字段', 'For credit reporting'] },
  fengkongFlag: { kind: 'switch', label: ['风控字段', 'For risk control'] },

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
  fieldLocation: { kind: 'text', label: ['值在记录中的位置', 'Path of the value in a row'] },
  editableInList: { kind: 'switch', label: ['可在列表中编辑', 'Edited in the list'], isComputed: true },
  mergePrediction: { kind: 'expression', label: ['合并单元格的条件', 'Cells are joined if'] },
  needTotal: { kind: 'switch', label: ['合计勾选行', 'Totals of ticked rows'] },
  tdStyleConfig: { kind: 'json', label: ['单元格样式', 'Styles of cells'] },
  isUpdateField: { kind: 'switch', label: ['只保存该字段', 'A changed cell is stored alone'] },
  'updateFieldConfig.uniqueIdLocation': { kind: 'text', label: ['记录编号的位置', 'Path of the id to store it under'] },
  'updateFieldConfig.collectionName': { kind: 'collection', label: ['保存到集合', 'Collection to store it in'] },

  isDefaultSearchLabel: { kind: 'switch', label: ['默认查询字段', 'Searched first'] },
  isNoCondition: { kind: 'switch', label: ['不作为查询条件', 'No condition for the rows'] },
  wrapUserDefineOperations: { kind: 'function', label: ['灵活查询的比较方式', 'Comparisons of the flexible query'] },
};
