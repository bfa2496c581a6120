/** The lists of the template designer: the templates themselves, and what their fields refer to. */
import { apart, type FieldRow, fields, list, RESET, SEARCH, template } from '@backend/exampleData/templates';
import type { UiConfig } from '@/admin/templates/types';

/**
 * The same two buttons serve all three lists below.
 */
const searchButtons = [SEARCH, RESET];

/** A column that stands beside the fields of a document, or outside of `content`. */
const at = (fieldLocation: string, width: number, more?: UiConfig): UiConfig => ({
  fieldLocation,
  width,
  ...apart,
  ...more,
});

/**
 * Shared by the two category columns, so both read their choices from one code table.
 */
const CATEGORY = { paramCode: 'SchemaCategory' };

/**
 * `title` and `category` lie within `content`, `uniqueCode` and `alteredTime` beside it; the
 * location given to `at` must follow that.
 */
const TEMPLATES: FieldRow[] = [
  ['title', '模板名称', 'Title', 'InputWidget', at('content.title', 240, { isDefaultSearchLabel: true })],
  ['uniqueCode', '模板编码', 'Code', 'InputWidget', at('uniqueCode', 240)],
  ['category', '模板类别', 'Category', 'SelectParamWidget', at('content.category', 160, CATEGORY)],
  ['serviceName', '服务', 'Service', 'InputWidget', at('content.serviceName', 120)],
  ['collectionName', '集合', 'Collection', 'InputWidget', at('content.collectionName', 240)],
  ['alteredTime', '修改时间', 'Changed', 'InputWidget', at('alteredTime', 168)],
];
/**
 * Only `properties` is taken, because these two fields are added to a finished list below. Their
 * numbers 7 and 8 go on from the six rows of `TEMPLATES`.
 */
const { properties: days } = fields([
  ['alteredTimeFrom', '修改时间起', 'Changed from', 'DateWidget', {}, { orderNum: 7 }],
  ['alteredTimeTo', '修改时间止', 'Changed until', 'DateWidget', {}, { orderNum: 8 }],
]);
/**
 * Kept in a variable since its `properties` are needed again for the merge. `alteredTime` isn't
 * searched by itself; the two dates stand in for it.
 */
const found = list(TEMPLATES, { search: ['title', 'uniqueCode', 'category'], searchButtons });

/**
 * All three values lie at the top level of a row, not under `content`.
 */
const RELATIONS: FieldRow[] = [
  ['schemaCode', '模板编码', 'Template', 'InputWidget', at('schemaCode', 280)],
  ['keyPath', '字段', 'Field', 'InputWidget', at('keyPath', 320)],
  ['paramCode', '参数名称', 'Code table', 'InputWidget', at('paramCode', 240)],
];

/**
 * A constant only so that the rows can use the shorthand. It is set on the two columns that the
 * list of standards is searched by.
 */
const isNoCondition = true;
/**
 * The first three columns name no `fieldLocation`; those about the template do, as in `TEMPLATES`.
 */
const STANDARDS: FieldRow[] = [
  ['fieldName', '字段名称', 'Field', 'InputWidget', { width: 200, ...apart }],
  ['fieldCode', '字段编码', 'Field code', 'InputWidget', { width: 200, ...apart }],
  [
    'dataStandardType',
    '数据标准类型',
    'Standard',
    'SelectParamWidget',
    { paramCode: 'dataStandardType', width: 220, isNoCondition, ...apart },
  ],
  ['title', '模板名称', 'Template', 'InputWidget', at('content.title', 200)],
  ['uniqueCode', '模板编码', 'Template code', 'InputWidget', at('uniqueCode', 200)],
  [
    'schemaCategory',
    '模板类别',
    'Category',
    'SelectParamWidget',
    at('content.category', 160, { ...CATEGORY, isNoCondition }),
  ],
  ['collectionName', '集合', 'Collection', 'InputWidget', at('content.collectionName', 200)],
];

/**
 * In the first template `days` is spread after the list's own properties, so a field of the same
 * name would replace the list's.
 */
export const examples = [
  template(
    'rootSchemaQueryCondition',
    '表单模板',
    'sys_template',
    { ...found, properties: { ...found.properties, ...days } },
    'system',
  ),
  template(
    'SchemaParamRelationQuery',
    '参数引用',
    'sys_template',
    list(RELATIONS, { search: ['schemaCode', 'keyPath', 'paramCode'], searchButtons }),
    'system',
  ),
  template(
    'dataStandardQuery',
    '数据标准',
    'sys_template',
    // The rows are computed from all templates, and paged afterwards.
    list(STANDARDS, {
      search: ['schemaCategory', 'dataStandardType'],
      searchButtons,
      isFrontendPagination: true,
      command: '[]',
    }),
    'system',
  ),
];
