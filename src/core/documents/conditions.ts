import { isNil } from 'lodash-es';
import type { Arguments } from './endpoints';
import type { SearchFactor } from './types';

/**
 * JSON makes null of a missing member of a list, and that matches every document without the field. A null that stands
 * there may be meant so.
 */
const isMissing = (value: unknown) => isNil(value) || (Array.isArray(value) && value.includes(undefined));

/**
 * The name of a condition whose value is missing. JSON drops such a condition, and what is left then matches the whole
 * collection. A condition that was left empty on purpose has no member at all and is fine.
 */
export function conditionWithoutValue({
  condition,
  contentCondition,
  searchFactors,
  payLoad,
  commitPropertyName,
  commitId,
}: Arguments): string | undefined {
  if (commitPropertyName && !searchFactors && isNil(commitId)) return String(commitPropertyName);
  for (const record of [condition, contentCondition]) {
    const member = Object.entries((record as object) ?? {}).find(([, value]) => isMissing(value));
    if (member) return member[0];
  }
  const factors = (searchFactors ?? (payLoad as { searchFactors?: unknown } | undefined)?.searchFactors) as
    | SearchFactor[]
    | undefined;
  return factors?.find(({ conditionValue }) => isMissing(conditionValue))?.conditionKey;
}
