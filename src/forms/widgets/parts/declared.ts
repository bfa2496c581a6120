/** Settings that several widgets have. */
import { mapKeys } from 'lodash-es';
import type { Setting, Settings, WidgetSettings } from '@/engine/settings';

/**
 * May be an expression, in which case the type is not fixed in the settings. Labels and hints here
 * give the Chinese text first and the English second.
 */
export const paramCode: Setting = { kind: 'paramType', label: ['参数代码', 'Parameter type'], isComputed: true };

/** How the names of parameter items are written. */
const itemNames: WidgetSettings = {
  isAlwaysEn: { kind: 'switch', label: ['总显示英文名称', 'Always named in English'], isComputed: true },
  iconConfig: { kind: 'json', label: ['选项图标', 'Icons of options'], isComputed: true },
  optionFormat: { kind: 'text', label: ['选项格式', 'Format of options'] },
};

/** A value that reads as the name of its parameter item. */
export const paramName: WidgetSettings = { paramCode, ...itemNames };

/**
 * Holds several types where paramCode holds one. It belongs to paramChoice and not to paramName,
 * so a widget that merely shows a name doesn't get it.
 */
export const moreParamCodes: Setting = {
  kind: 'paramTypes',
  label: ['更多参数', 'Further parameter types'],
  hint: ['参数代码为表达式时可能用到的类型', 'What a computed parameter type may come to be'],
};

/**
 * Has all that paramName has, so an entry added to itemNames reaches both. The two functions at
 * the end concern the offered options and therefore stand only here.
 */
export const paramChoice: WidgetSettings = {
  paramCode,
  moreParamCodes,
  ...itemNames,
  optionFilter: { kind: 'function', label: ['选项过滤', 'Which options are offered'] },
  optionProps: { kind: 'function', label: ['选项属性', 'Properties of options'] },
};

/** Options on lines of their own. */
export const optionLines: WidgetSettings = {
  singleLine: { kind: 'switch', label: ['每行一个选项', 'One option a line'] },
  isAPPSpace: { kind: 'switch', label: ['选项缩进', 'Moves options in'], isComputed: true },
};

/**
 * The default is declared once, so changing it changes it for each widget that takes this setting,
 * alone or through documents.
 */
export const serviceName: Setting = { kind: 'service', label: ['模块名称', 'Service'], default: 'archive' };
/**
 * Not exported: other modules get it through documents. Unlike the service it has no default.
 */
const collectionName: Setting = { kind: 'collection', label: ['集合名称', 'Collection'] };
/**
 * The shorthand in documents makes the constant's name the key of the setting. Renaming the
 * constant renames the setting, and whatever reads it by the old key would find nothing.
 */
export const displayFiledName: Setting = { kind: 'foreignField', label: ['展示字段', 'Field that is shown'] };

/** The documents that a field offers. */
export const documents: WidgetSettings = { displayFiledName, serviceName, collectionName };

/**
 * Not part of documents, so a widget that narrows its documents has to declare it besides.
 */
export const condition: Setting = {
  kind: 'pairs',
  label: ['查询条件', 'Condition'],
  isComputed: true,
  hint: ['字段和值；值可以是 $ 开头的表达式', 'Fields with values, which may be expressions after "$"'],
};

/** The fields that a picked record fills. */
export const filledFields: WidgetSettings = {
  mapValues: {
    kind: 'fieldPairs',
    label: ['取值对应关系', 'Fields and where their values stand'],
    hint: ['选择后带入：本表单字段 → 所选记录中的字段', 'Filled by the choice: field here, its field there'],
  },
  excludeKeys: { kind: 'texts', label: ['不带入的字段', 'Values left out'] },
  keyMapping: { kind: 'fieldPairs', label: ['字段改名', 'Values that go to other fields'] },
  refreshFormKey: { kind: 'switch', label: ['选择后刷新表单', 'Draws the form anew'] },
};

/** What a field that holds a document starts with, and how it keeps to the newest. */
export const pickedDocument: WidgetSettings = {
  ...filledFields,
  defaultRecord: { kind: 'expression', label: ['默认记录', 'Record to start with'] },
  defaultRecordFormData: { kind: 'json', label: ['默认记录的数据', 'Data to start with'], isComputed: true },
  refreshDataFlag: { kind: 'switch', label: ['打开时更新数据', 'Reads the newest data'] },
  'refreshDataConfig.tableName': { kind: 'collection', label: ['更新来源集合', 'Collection of the newest data'] },
  'refreshDataConfig.conditionKeyName': { kind: 'text', label: ['更新条件字段', 'Field that must match'] },
  'refreshDataConfig.valueFieldName': { kind: 'field', label: ['更新条件取值', 'Field with its value'] },
  command: { kind: 'json', label: ['查询语句', 'Stored query'] },
};

/**
 * The keys match the members that askDataSource reads, and GET is the default in both places, so a
 * change here needs one there. That function throws without an address or parameters; a request
 * that needs none still takes an empty object. Under the name "source", dataSource turns url into
 * "source.url".
 */
const SOURCE: Settings = {
  url: { kind: 'text', label: ['数据源地址', 'Address of the data'], isComputed: true },
  method: {
    kind: 'choice',
    label: ['请求方式', 'Method'],
    default: 'GET',
    choices: [
      ['GET', 'GET', 'GET'],
      ['POST', 'POST', 'POST'],
    ],
  },
  params: { kind: 'json', label: ['请求参数', 'Parameters'], isComputed: true },
  dataSourceLocation: { kind: 'text', label: ['数据在结果中的位置', 'Path of the records in the reply'] },
};

/** A service that is asked for records, under the name of its setting. */
export const dataSource = (name: string): WidgetSettings => mapKeys(SOURCE, (_, key) => `${name}.${key}`);

/**
 * Pairs like those of condition, but they describe how tree nodes are made up and not what is
 * searched for.
 */
export const treeRecordMap: Setting = {
  kind: 'pairs',
  label: ['树节点对应关系', 'Members of the nodes'],
  isComputed: true,
};

/**
 * Declares neither a default nor bounds, so a widget that takes it has to cope with an absent
 * number.
 */
export const precision: Setting = { kind: 'number', label: ['小数位数', 'Decimals'] };

/**
 * Runs from coarse to fine. The first member of each choice is the value itself, the other two are
 * its Chinese and English titles: picking "Hour" gives "hour". The default has to be one of these
 * first members.
 */
export const timeType: Setting = {
  kind: 'choice',
  label: ['时间精度', 'Exactness'],
  default: 'day',
  choices: [
    ['year', '年', 'Year'],
    ['month', '月', 'Month'],
    ['day', '日', 'Day'],
    ['hour', '时', 'Hour'],
    ['minute', '分', 'Minute'],
    ['second', '秒', 'Second'],
  ],
};
