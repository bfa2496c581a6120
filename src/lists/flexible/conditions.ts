/** What the flexible query offers for each kind of field, and the rows that a list template fixes. */
import { groupBy } from 'lodash-es';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { configOf, fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema, TemplateRecord } from '@/admin/templates/types';
import { type BusinessDocument, strict } from '@/core/documents';
import { getFunction, getValue, orElse } from '@/core/expressions';
import { generateId } from '@/core/ids';
import { trField, trStr } from '@/core/utilsI18n';
import { isTyped } from '../query/conditions';
import type { ConditionRow } from '../query/search';

export interface Operator {
  value: string;
  label: string;
}

const COMPARISONS = [
  ['equal', '等于', '='],
  ['!=', '不等于', '≠'],
  ['<', '小于', '<'],
  ['<=', '小于等于', '≤'],
  ['>', '大于', '>'],
  ['>=', '大于等于', '≥'],
] as const;

const TYPES = {
  text: {
    name: ['文字', 'Text'],
    operators: [
      ['like', '模糊匹配', 'contains'],
      ['equal', '精确匹配', 'is exactly'],
    ],
  },
  number: { name: ['数字', 'Number'], operators: COMPARISONS },
  date: { name: ['日期', 'Date'], operators: COMPARISONS },
  unknown: { name: ['', ''], operators: [] },
} as const;

function typeOf(field: FieldSchema | undefined): keyof typeof TYPES {
  if (!field) return 'unknown';
  if (field.type === 'number') return 'number';
  return field.type === 'string' && widgetNameOf(field) === 'DateWidget' ? 'date' : 'text';
}

export function getUserDefineDataType(field: FieldSchema | undefined): string {
  const [chinese, english] = TYPES[typeOf(field)].name;
  return trStr(chinese, english);
}

/** The operators of a field; its settings may add to them, "jieyu" for a range with two bounds among others. */
export function getUserDefineOperations(field: FieldSchema | undefined): Operator[] {
  const own = TYPES[typeOf(field)].operators.map(([value, zh, en]) => ({ value, label: trStr(zh, en) }));
  const wrap = getFunction(configOf(field).wrapUserDefineOperations, {});
  return (wrap?.(own) as Operator[] | undefined) ?? own;
}

/** What a new condition begins with: "contains" would find other codes than the one that was picked. */
export function firstOperator(field: FieldSchema | undefined): string | undefined {
  const operators = getUserDefineOperations(field).map(({ value }) => value);
  return !isTyped(field) && operators.includes('equal') ? 'equal' : operators[0];
}

/** The fields that a condition can name. */
export function searchableFields(schema: DocumentSchema): { value: string; label: string }[] {
  const { freeQueryFields } = schema.listSchema?.userDefineQuery ?? {};
  return fieldsInOrder(schema).flatMap(([value, field]) => {
    const isOffered =
      field.description &&
      configOf(field).showExpression !== 'false' &&
      (!freeQueryFields || freeQueryFields.includes(value));
    return isOffered ? [{ value, label: trField(field.description ?? '', field) }] : [];
  });
}

/** Stored rows say who made them and when. Those of the template were made by nobody, once and for all. */
const MADE_BY_NOBODY = {
  createdUserId: '0',
  alteredUserId: '0',
  createdOrgId: '0',
  alteredOgrId: '0',
  createdTime: '2021-05-18 20:40:23',
  alteredTime: '2021-05-18 20:40:33',
};

/** The conditions that the list template sets; they come first and keep their field and operator. */
export function fixedRows({ listSchema }: DocumentSchema): ConditionRow[] {
  const { fixedQueryFields = [] } = listSchema?.userDefineQuery ?? {};
  return fixedQueryFields.map(([fieldName, { operator, operationValue }], at) => {
    const id = generateId('fixed', fieldName, at);
    const value = orElse<unknown>(undefined, () => getValue(operationValue, {}));
    return { ...MADE_BY_NOBODY, __isFixed: true, id, uniqueId: id, fieldName, operator, operationValue: value };
  });
}

/** However the server's template shows the condition rows, they are drawn by the widget that knows the list's fields. */
export function withConditions(template: TemplateRecord, isEditable: boolean): TemplateRecord {
  const field = template.content.schema.properties?.conditionList;
  if (!field) return template;
  const { uiConfig } = field.uiSchema?.uiWidget ?? {};
  field.items = undefined;
  field.uiSchema = {
    ...field.uiSchema,
    uiWidget: { widgetName: 'UserDefineConditionsWidget', uiConfig: { colspan: 12, ...uiConfig, isEditable } },
  };
  return template;
}

/** Rows on the same field stand together, since they are alternatives. */
export const inGroups = (rows: readonly ConditionRow[]): ConditionRow[] =>
  Object.values(groupBy(rows, ({ fieldName }) => `field ${fieldName}`)).flat();

/** The fixed rows come first, then the set's own, field by field. */
export const rowsOfSet = (set: BusinessDocument | undefined, fixed: readonly ConditionRow[]): ConditionRow[] => {
  const rows = (set?.content.formData.conditionList ?? []) as ConditionRow[];
  return [...fixed, ...inGroups(rows.filter(({ __isFixed }) => !__isFixed))];
};

const SETS = 'userDefineQueryConditionQuery';

/** The sets that a user keeps for a list. */
export const ofUser = ({ currentUser, queryCode }: { currentUser?: { id?: string }; queryCode: string }) => ({
  userId: currentUser?.id,
  queryCode,
});

/** The one with which the list opens. */
export async function firstSet(condition: ReturnType<typeof ofUser>): Promise<BusinessDocument | undefined> {
  const template = await getTemplateByCode(SETS);
  if (!isTemplate(template)) return undefined;
  const { collectionName = '' } = template.content;
  const [first] = await strict.getDocuments({ serviceName: 'archive', collectionName, condition });
  return first;
}

/** Lays over a row what takes its value away. */
export const WITHOUT_VALUE = {
  operationValue: undefined,
  operationValueEnDisplay: undefined,
  operationValue_from: undefined,
  operationValue_to: undefined,
};

/** The rows without what the user typed; fixed ones get their first values back. */
export const emptied = (rows: readonly ConditionRow[], fixed: readonly ConditionRow[]): ConditionRow[] =>
  rows.map((row) => ({
    ...row,
    ...WITHOUT_VALUE,
    operationValue: fixed.find(({ id }) => id === row.id)?.operationValue,
  }));
