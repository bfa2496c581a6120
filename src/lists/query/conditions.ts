/** Turns what the user searches for into the conditions of a query. */
import { escapeRegExp, groupBy } from 'lodash-es';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { chineseNamesFor } from '@/core/lookups';
import { isEmptyValue } from '@/core/values';
import { placeOf } from '@/engine/columns/columnFields';

export type Condition = Record<string, unknown>;
export type MatchStage = { $match: Condition };

/** The conditions of one query: its stages in order, and the condition of each field. */
export interface WhereCondition {
  arrayObj: MatchStage[];
  mapObj: Record<string, Condition>;
}

/** One value to search for. The match key names the group of stages that test the same thing. */
export type SearchEntry = readonly [field: string, value: unknown, operator: string, matchKey?: string];

export const conditionMap: Readonly<Record<string, string>> = {
  equal: '$eq',
  '!=': '$ne',
  '<': '$lt',
  '<=': '$lte',
  '>': '$gt',
  '>=': '$gte',
};

export const emptyWhere = (): WhereCondition => ({ arrayObj: [], mapObj: {} });

/** Inside an array every element is searched, so the place of the first one stands for all. */
const searchedPlace = (name: string, field: FieldSchema) => placeOf(name, field).replace('[0]', '');

/** One stage for each searched field, its only key the field's place, so that stages can be laid over one another. */
export async function getWhereCondition(values: FormValues, schema: DocumentSchema): Promise<WhereCondition> {
  const where = emptyWhere();
  for (const [name, value] of Object.entries(values)) {
    const field = schema.properties?.[name];
    // 0 asks for nothing here, as in the flexible query; as the end of a range it counts.
    if (!field || value === 0 || !isSearched(value) || configOf(field).isNoCondition) continue;
    const others = typeof value === 'string' && isTyped(field) ? await chineseNamesFor(name, value.trim()) : [];
    const condition = { [searchedPlace(name, field)]: testOf(value, field, others) };
    where.arrayObj.push({ $match: condition });
    where.mapObj[name] = condition;
  }
  return where;
}

const isSearched = (value: unknown): boolean => {
  if (Array.isArray(value)) return value.some(isSearched);
  return value === 0 || Boolean(typeof value === 'string' ? value.trim() : value);
};

const TEXT_WIDGETS = new Set([undefined, '', 'InputWidget', 'TextAreaWidget', 'TextWidget']);

/** Texts that users type may be parts of what they look for; codes and ids that they pick never are. */
export const isTyped = (field: FieldSchema | undefined): boolean =>
  field?.type !== 'number' && TEXT_WIDGETS.has(widgetNameOf(field));

/**
 * Typed texts, or others that mean the same, are looked for anywhere in the value, ranges include their ends, everything
 * else must be equal.
 */
function testOf(value: unknown, field: FieldSchema, others: readonly string[]): Condition {
  const widget = widgetNameOf(field);
  if (Array.isArray(value)) {
    if (!widget?.includes('Range')) return { $in: value };
    const [from, to] = value as unknown[];
    return { ...(isSearched(from) && { $gte: from }), ...(isSearched(to) && { $lte: endOf(to) }) };
  }
  if (typeof value === 'string' && isTyped(field)) return like(value.trim(), ...others);
  return { $eq: value };
}

const LAST = '9999-12-31T23:59:59';

/** A day, month or year as the end of a range covers its whole time, also where the documents note it closer. */
const endOf = (period: unknown) =>
  typeof period === 'string' && /^\d{4}(-\d{2}){0,2}$/.test(period) ? period + LAST.slice(period.length) : period;

const like = (...texts: unknown[]): Condition => ({
  $regex: texts.map((text) => escapeRegExp(String(text))).join('|'),
  $options: 'i',
});

interface FieldSearch {
  schema: DocumentSchema;
  searchKey: string;
  keyAndValues: readonly SearchEntry[];
  condition: WhereCondition;
  /** The fields that this query has already covered. */
  skipKeys: Record<string, boolean>;
  conditionMap?: Readonly<Record<string, string>>;
}

/** Adds the conditions of all entries for one field: any of them is enough. */
export function orHandler({ schema, searchKey, keyAndValues, condition, skipKeys, ...rest }: FieldSearch): void {
  if (skipKeys[searchKey]) return;
  skipKeys[searchKey] = true;
  const field = schema.properties?.[searchKey];
  if (!field?.uiSchema?.uiWidget?.uiConfig) {
    console.warn(`查询字段${searchKey}未配置uiConfig`);
    return;
  }
  const place = searchedPlace(searchKey, field);
  const comparisons = rest.conditionMap ?? conditionMap;
  const { '>=': from = '$gte', '<=': to = '$lte' } = comparisons;
  const anyOf: Condition[] = [];

  for (const [name, value, operator] of keyAndValues) {
    if (name !== searchKey || !value) continue;
    if (operator === 'between' && Array.isArray(value)) {
      if (value.length < 2) continue;
      const stage = { $match: { $and: [{ [place]: { [from]: value[0] } }, { [place]: { [to]: value[1] } }] } };
      condition.arrayObj.push(stage);
      condition.mapObj[searchKey] = stage;
    } else if (operator === 'jieyu') {
      const { operationValue_from: least, operationValue_to: most } = value as FormValues;
      const bounds = [
        ...(isEmptyValue(least) ? [] : [{ [place]: { [from]: least } }]),
        ...(isEmptyValue(most) ? [] : [{ [place]: { [to]: most } }]),
      ];
      if (bounds.length) anyOf.push({ $and: bounds });
    } else if (operator === 'like') {
      for (const text of [value].flat()) anyOf.push({ [place]: like(text) });
    } else anyOf.push({ [place]: { [comparisons[operator] ?? '$eq']: value } });
  }

  if (!anyOf.length) return;
  condition.arrayObj.push({ $match: { $or: anyOf } });
  condition.mapObj[searchKey] = { $or: anyOf };
}

interface MatchGroups {
  whereCondition: WhereCondition;
  /** Filled with the groups, by the match key of the last entry of each. */
  matches: Record<string, MatchStage[]>;
  /** One entry for each stage, in the same order, among entries without a value. */
  keyAndValues: readonly SearchEntry[];
}

/** Groups the stages whose conditions begin with the same key: laid over one another, only the last would count. */
export function setArrayMatch({ whereCondition, matches, keyAndValues }: MatchGroups): void {
  const entries = keyAndValues.filter(([, value]) => value !== undefined && value !== null && !Number.isNaN(value));
  const stages = whereCondition.arrayObj.map((stage, at) => ({ stage, at }));
  for (const group of Object.values(groupBy(stages, ({ stage }) => Object.keys(stage.$match)[0]))) {
    const matchKey = entries[group.at(-1)?.at ?? -1]?.[3];
    if (group.length > 1 && matchKey !== undefined) matches[matchKey] = group.map(({ stage }) => stage);
  }
}
