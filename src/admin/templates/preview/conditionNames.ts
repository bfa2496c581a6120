const COMPARATOR = '[＜≤≥＞<>]';
/** Tried in this order; the first that fits a text gives its one name. */
const PATTERNS = [
  new RegExp(`\\d+${COMPARATOR}(\\w+)[＜≤≥＞]\\d+`),
  new RegExp(`\\d+${COMPARATOR}(\\w+)`),
  new RegExp(`(\\w+)${COMPARATOR}\\d+`),
];

/** The names that are compared with numbers anywhere in a record, such as "amount" in "10＜amount≤500". */
export function conditionNames(value: unknown): Set<string> {
  if (typeof value === 'string') {
    for (const pattern of PATTERNS) {
      const name = pattern.exec(value)?.[1];
      if (name) return new Set([name]);
    }
  }
  if (typeof value !== 'object' || value === null) return new Set();
  return new Set(Object.entries(value).flatMap((member) => member.flatMap((part) => [...conditionNames(part)])));
}
