/** Turns the conditions of a request into a filter of the query language; their values stay values. */
import { isRecord, unprocessable } from '@backend/server/calls';
import { escapeRegExp } from 'lodash-es';
import type { HierarchicalFactor, Operation, SearchFactor, SortFactor, Stage } from '@/core/documents/types';

const TESTS: Record<Operation, (value: unknown) => Record<string, unknown>> = {
  is: (value) => ({ $eq: value }),
  ne: (value) => ({ $ne: value }),
  in: (value) => ({ $in: Array.isArray(value) ? value : [value] }),
  like: (value) => ({ $regex: escapeRegExp(String(value)), $options: 'i' }),
  regex: (value) => ({ $regex: String(value) }),
};

/** Conditions of a search. One whose value got lost on the way lets everything pass, as on the platform's servers. */
export const searchStages = (factors: unknown): Stage[] =>
  factorsOf(factors ?? [])
    .filter(hasValue)
    .map(matching);

/** Conditions of a change, where letting everything pass would change the whole collection. */
export function strictStages(factors: unknown): Stage[] {
  if (!Array.isArray(factors) || !factors.length) {
    throw unprocessable('没有条件，未做任何更改 / There are no conditions, so nothing was changed');
  }
  return factorsOf(factors).map((factor) => {
    // An empty text is part of every text.
    const isPart = ['like', 'regex'].includes(factor.operation ?? factor.as ?? '');
    if (hasValue(factor) && !(isPart && factor.conditionValue === '')) return matching(factor);
    const key = factor.conditionKey;
    throw unprocessable(
      `条件“${key}”没有值，未做任何更改 / The condition "${key}" has no value, so nothing was changed`,
    );
  });
}

/** A query by example: every value that the example gives must be there. */
export function exampleStages(example: unknown): Stage[] {
  if (!isRecord(example)) return [];
  const { content, pager: _, ...own } = example;
  const { formData, ...rest } = isRecord(content) ? content : {};
  const equal = (prefix: string, values: unknown) =>
    Object.entries(isRecord(values) ? values : {}).map(([key, value]) => ({
      $match: { [prefix + key]: { $eq: value } },
    }));
  return [...equal('', own), ...equal('content.', rest), ...equal('content.formData.', formData)];
}

export function sortStages(factors: readonly SortFactor[] | undefined): Stage[] {
  const order = (factors ?? []).flatMap(({ field, direction }) =>
    [field].flat().map((path) => [path, direction === 'descend' ? -1 : 1]),
  );
  return order.length ? [{ $sort: Object.fromEntries(order) as unknown }] : [];
}

export const joinStages = (factors: readonly HierarchicalFactor[] | undefined): Stage[] =>
  (factors ?? []).flatMap(({ collectionName, localField, foreignField, as }) => [
    { $lookup: { from: collectionName, localField, foreignField, as: '_joined' } },
    { $set: { [as]: '$_joined' } },
    { $unset: '_joined' },
  ]);

const hasValue = ({ conditionValue }: SearchFactor) => conditionValue !== undefined && conditionValue !== null;

function matching({ conditionKey, conditionValue, operation, as }: SearchFactor): Stage {
  const name = operation ?? as ?? 'is';
  const test = Object.hasOwn(TESTS, name) && TESTS[name];
  if (!test) throw unprocessable(`未知的条件运算“${name}” / Unknown test "${name}"`);
  return { $match: { [conditionKey]: test(conditionValue) } };
}

function factorsOf(factors: unknown): SearchFactor[] {
  if (!Array.isArray(factors) || !factors.every((one) => isRecord(one) && typeof one.conditionKey === 'string')) {
    throw unprocessable('条件格式不正确 / The conditions are malformed');
  }
  return factors as SearchFactor[];
}
