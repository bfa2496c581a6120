/** How cells read, and what typed and pasted texts make of them. */
import { addAmounts, multiply, numFormat } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { SheetCell } from './sheet';

/** The value as a cell shows it; a dash stands for what can't be computed. */
export function shownText({ value, type, percent, numFixed, expr }: SheetCell): string {
  if (value === undefined && expr) return '–';
  if (isEmptyValue(value)) return '';
  if (typeof value === 'number' && !Number.isFinite(value)) return '–';
  if (type !== 'number') return String(value);
  if (!percent) return numFormat(value, Number(numFixed) || 2);
  return typeof value === 'number' || isNumber(value) ? `${numFormat(multiply(value, 100), 2)}%` : value;
}

/** What there is to edit in a cell: its formula, or its value as one would type it. */
export const editedText = (cell: SheetCell): string => (cell.expr ? `=${cell.expr}` : typedText(cell));

/** A value that gives itself again when it is typed: a ratio as its percentage. */
export function typedText({ value, percent }: SheetCell): string {
  const text = String(value ?? '');
  return percent && isNumber(text) ? `${multiply(text, 100)}%` : text;
}

/** Puts a typed text into a cell: a formula behind "=", otherwise a value. */
export function typeInto(cell: SheetCell, text: string): void {
  const [, formula] = text.match(/^\s*=\s*(\S.*)$/s) ?? [];
  if (formula) {
    cell.expr = formula.trim().replace(/(?<![\w'])[a-z]\d+(?![\w(])/g, (key) => key.toUpperCase());
    cell.value = null;
  } else {
    delete cell.expr;
    cell.value = valueOfText(text, cell);
  }
}

function valueOfText(text: string, { type, percent }: SheetCell): string | number | null {
  const plain = type === 'number' ? withoutAccounting(text) : text.trim();
  if (!plain) return null;
  const digits = plain.replace(/[,，]|%$/g, '');
  if (!isNumber(digits)) return text;
  if (percent || (type === 'number' && plain.endsWith('%'))) return multiply(digits, 0.01);
  if (type === 'number') return Number(digits);
  // "007" and "1,000" in a cell for texts are texts.
  return String(Number(plain)) === plain ? Number(plain) : text;
}

/** Workbooks of accountants show "¥ 1,200.00 " for an amount, "(1,200.00)" for a negative one and "-" for none. */
function withoutAccounting(text: string): string {
  const plain = text.replace(/[¥￥$€\s]/g, '').replace('−', '-');
  if (plain === '-') return '';
  return plain.replace(/^\((.*)\)$/, '-$1');
}

/** A number cell whose text no formula can count. */
export const isNoNumber = ({ type, value }: SheetCell): boolean =>
  type === 'number' && typeof value === 'string' && value !== '' && Number.isNaN(addAmounts(value));

const isNumber = (text: string) => text !== '' && Number.isFinite(Number(text));
