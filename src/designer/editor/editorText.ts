/*
 * Holds the editor's labels as pairs of Chinese and English, and picks one by the editor's
 * language. The order within a pair matters, because the lookup hands both texts to `inLang` by
 * position.
 */
import { inLang } from './schemaEditorUtils';

/** The editor's own texts: Chinese and English. */
const TEXTS = {
  import_json: ['导入 json', 'Import JSON'],
  ui_config: ['ui设置', 'Ui Config'],
  showExpression: ['联动关系', 'ShowExpression'],
  base_setting: ['通用设置', 'Base Setting'],
  all_setting: ['源代码', 'Sourec Code'],
  default: ['固定值', 'Default'],
  description: ['备注', 'Description'],
  adv_setting: ['高级设置', 'Advanced Settings'],
  widget_setting: ['组件设置', 'Widget Settings'],
  add_child_node: ['添加子节点', 'Add child node'],
  add_sibling_node: ['添加兄弟节点', 'Add sibling nodes'],
  add_node: ['添加兄弟/子节点', 'Add sibling/child nodes'],
  child_node: ['子节点', 'Child node'],
  sibling_node: ['兄弟节点', 'Sibling node'],
  ok: ['确定', 'OK'],
  cancel: ['取消', 'Cancel'],
  minLength: ['最小长度', 'Min.L'],
  maxLength: ['最大长度', 'Max.L'],
  pattern: ['用正则表达式约束字符串', 'MUST be a string and SHOULD be a valid regular expression.'],
  exclusiveMinimum: ['开启后，数据必须大于最小值', 'Value strictly less than'],
  exclusiveMaximum: ['开启后，数据必须小于最大值', 'Value strictly more than'],
  minimum: ['最小值', 'Min'],
  maximum: ['最大值', 'Max'],
  unique_items: ['开启后，每个元素都不相同', 'Unique Items'],
  min_items: ['最小元素个数', 'MinItems'],
  max_items: ['最大元素个数', 'MaxItems'],
  checked_all: ['全选', 'Checked All'],
  valid_json: ['不是合法的json字符串', 'Not valid json'],
  enum: ['枚举', 'Enum'],
  enum_msg: ['每行只能写一个值', 'One value per line'],
  enum_desc: ['备注', 'desc'],
  enum_desc_msg: ['备注描述信息', 'enum description'],
  required: ['是否必须', 'required'],
  mock: ['mock', 'mock'],
  mockLink: ['查看文档', 'Help'],
  widget: ['组件', 'Widget'],
  paramcode: ['组件参数名称', 'ParamCode'],
  group: ['分组', 'Group'],
} as const satisfies Record<string, readonly [string, string]>;

/**
 * Taken from the table itself, so a key without an entry doesn't compile, and a new text needs
 * only its row there.
 */
type EditorTextKey = keyof typeof TEXTS;

/**
 * Reads the language at each call: 'ok' gives 确定 under zh_CN and OK under en_US. Call it while
 * drawing; a result kept in a constant would stay in the old language after `setLang`, which
 * itself redraws nothing.
 */
export function editorText(key: EditorTextKey): string {
  const [chinese, english] = TEXTS[key];
  return inLang(chinese, english);
}
