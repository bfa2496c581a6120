import { isEqual } from 'lodash-es';
import { isEmptyValue } from '@/core/values';

/** What a code editor holds, after each change of its text. */
export interface ParseState {
  text: string;
  /** True when the text is valid JSON, else what is wrong with it. */
  format: true | string;
  /** The value of the last text that was valid. */
  jsonData: unknown;
}

/** The text that an editor shows for a value: texts as they are, everything else as indented JSON. */
export function textOf(value: unknown): string {
  if (isEmptyValue(value)) return '';
  if (typeof value === 'string') return value;
  try {
    return JSON.stringify(value, null, 2) ?? '{}';
  } catch {
    return '{}';
  }
}

/** The value of a JSON text in a record, since the value itself may be nothing; no record for any other text. */
export function parsed(text: string): { value: unknown } | undefined {
  try {
    return { value: JSON.parse(text) };
  } catch {
    return undefined;
  }
}

/** Whether two texts say the same: as they stand, or as JSON however it is spaced and ordered. */
export function isSameText(one: string, other: string): boolean {
  if (one === other) return true;
  const [left, right] = [parsed(one), parsed(other)];
  return Boolean(left && right && isEqual(left.value, right.value));
}
