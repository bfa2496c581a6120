/** What a list searches for at this moment: the user's conditions, and those that the screen fixes. */
import { escapeRegExp } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import { type FormValues, type Operation, type SortFactor, type Stage, whereForm } from '@/core/documents';
import type { QueryListProps } from '../contract';
import {
  emptyWhere,
  getWhereCondition,
  type MatchStage,
  orHandler,
  type SearchEntry,
  setArrayMatch,
  type WhereCondition,
} from './conditions';

/** A row of the flexible query. */
export interface ConditionRow {
  fieldName?: string;
  operator?: string;
  operationValue?: unknown;
  operationValue_from?: unknown;
  operationValue_to?: unknown;
  [member: string]: unknown;
}

export interface Search {
  /** The values of the search form. */
  queryFormData: FormValues;
  whereCondition: WhereCondition;
  /** The stages that share a first key, by field. */
  matches: Record<string, MatchStage[]>;
}

export async function searchByValues(values: FormValues, schema: DocumentSchema): Promise<Search> {
  return { queryFormData: values, whereCondition: await getWhereCondition(values, schema), matches: {} };
}

/** Rows on the same field are alternatives, different fields must all apply. */
export function searchByRows(rows: readonly ConditionRow[], schema: DocumentSchema): Omit<Search, 'queryFormData'> {
  const entries = rows.map((row): SearchEntry => {
    const { fieldName = '', operator = '', operationValue } = row;
    // Pasted texts often bring a blank along.
    const value = typeof operationValue === 'string' ? operationValue.trim() : operationValue;
    return [fieldName, operator === 'jieyu' ? row : value, operator, fieldName];
  });
  const whereCondition = emptyWhere();
  const ofStages: SearchEntry[] = [];
  const skipKeys: Record<string, boolean> = {};
  for (const entry of entries) {
    if (!entry[0]) continue;
    const before = whereCondition.arrayObj.length;
    orHandler({ schema, searchKey: entry[0], keyAndValues: entries, condition: whereCondition, skipKeys });
    const [field, , operator] = entry;
    for (const stage of whereCondition.arrayObj.slice(before)) ofStages.push([field, stage, operator, field]);
  }
  const matches: Search['matches'] = {};
  setArrayMatch({ whereCondition, matches, keyAndValues: ofStages });
  return { whereCondition, matches };
}

/**
 * The conditions that every query of the list carries. Nothing when one of them lacks its value, as the id of a parent
 * that isn't stored yet: such a list has no rows, and must not show those of all parents.
 */
export function fixedStages({ condition, searchFactors }: Pick<QueryListProps, 'condition' | 'searchFactors'>) {
  const factors = [...whereForm(condition ?? {}), ...(searchFactors ?? [])];
  if (factors.some(({ conditionValue }) => conditionValue === undefined || conditionValue === null)) return undefined;
  return factors.map(({ conditionKey, conditionValue, operation, as }): Stage => {
    return { $match: { [conditionKey]: TESTS[operation ?? as ?? 'is'](conditionValue) } };
  });
}

const TESTS: Record<Operation, (value: unknown) => object> = {
  is: (value) => ({ $eq: value }),
  ne: (value) => ({ $ne: value }),
  in: (value) => ({ $in: [value].flat() }),
  like: (value) => ({ $regex: escapeRegExp(String(value)), $options: 'i' }),
  regex: (value) => ({ $regex: String(value) }),
};

export function sortStages(factors: readonly SortFactor[]): Stage[] {
  const order = factors.flatMap(({ field, direction }) =>
    field.map((path) => [path, direction === 'descend' ? -1 : 1] as const),
  );
  return order.length ? [{ $sort: Object.fromEntries(order) }] : [];
}
