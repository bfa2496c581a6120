/** The forms in which the settings of rules say what code would say: comparisons, conditions and filled-in texts. */
import { isNil } from 'lodash-es';
import { evaluateRule, findData } from '@/core/expressions';
import { readAmount } from '@/core/money';

type Compare = (one: number | string, other: number | string) => boolean;

const ORDERS: Record<string, Compare> = {
  '<': (one, other) => one < other,
  '<=': (one, other) => one <= other,
  '>': (one, other) => one > other,
  '>=': (one, other) => one >= other,
};

/**
 * Compares two values by one of the eight operators "<", "<=", ">", ">=", "==", "!=", "===", "!=="; any other text holds
 * for nothing. Dates compare by their time, a number with a numeric text as numbers.
 */
export function compareBy(operator: unknown, one: unknown, other: unknown): boolean {
  const sign = typeof operator === 'string' ? operator.trim() : '';
  const isEquality = /^[=!]==?$/.test(sign);
  if (!isEquality && !ORDERS[sign]) return false;
  const isNegated = sign.startsWith('!');
  if (isNil(one) || isNil(other)) return isEquality && (isNil(one) && isNil(other)) !== isNegated;

  const sides = comparable(one, other);
  if (!sides) return isNegated;
  if (!isEquality) return ORDERS[sign]?.(sides[0], sides[1]) ?? false;
  const isSameKind = sign.length < 3 || typeof one === typeof other;
  return (isSameKind && sides[0] === sides[1]) !== isNegated;
}

/** The same for what may be amounts typed as texts: among texts "900" comes behind "1000". */
export function compareAmountsBy(operator: unknown, one: unknown, other: unknown): boolean {
  const amounts = [readAmount(one), readAmount(other)];
  const [left, right] = amounts.some(Number.isNaN) ? [one, other] : amounts;
  return compareBy(operator, left, right);
}

/** Both sides as texts or as numbers; nothing when they can't be compared. */
function comparable(one: unknown, other: unknown): [string, string] | [number, number] | undefined {
  if (typeof one === 'string' && typeof other === 'string') return [one, other];
  if (one instanceof Date !== other instanceof Date) return undefined;
  const [left, right] = [Number(one), Number(other)];
  return Number.isNaN(left) || Number.isNaN(right) ? undefined : [left, right];
}

/** An address between back quotes has places to fill, whose values can't lead it elsewhere. */
export const fillAddress = (address: string, offered: object): string =>
  address.includes('`') ? fillTemplate(address, offered, encodeURIComponent) : address;

/** Fills the places "${path}" of a text with the offered values; back quotes around the text are taken off. */
export function fillTemplate(template: unknown, offered: object, write = (text: string) => text): string {
  const text = String(template ?? '');
  const inner = text.length > 1 && text.startsWith('`') && text.endsWith('`') ? text.slice(1, -1) : text;
  return inner.replace(/\$\{([^}]*)\}/g, (_, path: string) => {
    const value = findData(offered, path.trim());
    return isNil(value) ? '' : write(String(value));
  });
}

/** Whether a condition of a setting holds: true itself, or an expression over the offered values that gives true. */
export function conditionHolds(condition: unknown, offered: object): boolean {
  if (typeof condition !== 'string') return condition === true;
  try {
    return evaluateRule(condition, offered) === true;
  } catch {
    return false;
  }
}
