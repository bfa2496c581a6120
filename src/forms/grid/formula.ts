/**
 * Formulas of sheet cells: numbers, cells by their names, + - * / ^ with the usual precedence, parentheses and the
 * functions below. '2'!B12 is a cell of the second sheet; _B12 and _'2'_!B12 are those of the report before. A text is parsed once, since every change of a sheet computes all of its formulas.
 */
import { addAmounts, plainProduct, plainSum, roundTo, withoutNoise } from '@/core/money';

export interface Formula {
  /** The names that it reads, each whole: a formula with A12 doesn't read A1. */
  readonly names: ReadonlySet<string>;
  /** Fails when a name stands for nothing, or for something that is no number. */
  readonly evaluate: Compiled;
}

type Compiled = (valueAt: (name: string) => unknown) => number;

/** More texts than sheets hold means that data got into them; then all are forgotten. */
const MOST_TEXTS = 10_000;
const parsed = new Map<string, Formula | undefined>();

/** Nothing when the text is no formula. */
export function parseFormula(text: string): Formula | undefined {
  if (!parsed.has(text)) {
    if (parsed.size >= MOST_TEXTS) parsed.clear();
    parsed.set(text, parse(sumParser(text)));
  }
  return parsed.get(text);
}

const COLUMN_SUM = /(?<!\w)(?:SUM|sum)\(([A-Z]+)(\d+):[A-Z]+(\d+)\)/g;
/** No sheet is as long, and a longer sum would only fill the memory. */
const MOST_ROWS = 10_000;

/** Writes out the column sums of a formula: SUM(A1:A3) becomes (A1+A2+A3). */
export const sumParser = (formula: string): string =>
  formula.replace(COLUMN_SUM, (sum, column: string, first: string, last: string) => {
    const count = Math.max(0, Number(last) - Number(first) + 1);
    if (count > MOST_ROWS) return sum;
    return `(${Array.from({ length: count }, (_, index) => `${column}${Number(first) + index}`).join('+')})`;
  });

const FUNCTIONS = new Map<string, (...values: number[]) => number>([
  ['abs', Math.abs],
  ['ceil', Math.ceil],
  ['exp', Math.exp],
  ['floor', Math.floor],
  ['log', (value, base = Math.E) => Math.log(value) / Math.log(base)],
  ['log10', Math.log10],
  ['max', Math.max],
  ['mean', (...values) => withoutNoise(values.reduce(plainSum) / values.length)],
  ['min', Math.min],
  ['mod', (value, by) => value % by],
  ['pow', Math.pow],
  ['round', (value, decimals = 0) => roundTo(value, decimals)],
  ['sign', Math.sign],
  ['sqrt', Math.sqrt],
  ['sum', (...values) => values.reduce(plainSum)],
]);

interface Operator {
  binds: number;
  /** How strongly an operator on its right must bind to belong to the right side. */
  above: number;
  operate: (one: number, other: number) => number;
}

const OPERATORS = new Map<string, Operator>([
  ['+', { binds: 1, above: 1, operate: plainSum }],
  ['-', { binds: 1, above: 1, operate: (one, other) => plainSum(one, -other) }],
  ['*', { binds: 2, above: 2, operate: plainProduct }],
  ['/', { binds: 2, above: 2, operate: (one, other) => withoutNoise(one / other) }],
  ['^', { binds: 4, above: 3, operate: (one, other) => withoutNoise(one ** other) }],
]);
/** A sign stands between the products and the powers: -2^2 is -4. */
const SIGN_BINDS = 3;

const TOKEN = /\s*((?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?|'[1-9]+'![A-Z]\d+\b|_'[1-9]+'_![A-Z]\d+\b|[A-Za-z_]\w*|\S)/y;
/** Deeper than anybody writes, and no danger to the stack. */
const DEEPEST = 500;

function parse(text: string): Formula | undefined {
  const tokens = tokensOf(text);
  const names = new Set<string>();
  let at = 0;
  let depth = 0;

  const operatorAt = (place: number) => OPERATORS.get(tokens[place] ?? '');
  const take = (token: string) => tokens[at] === token && Boolean(++at);
  const expect = (token: string) => {
    if (!take(token)) throw new SyntaxError(`${token} expected`);
  };

  /** Everything up to an operator that binds no stronger than `binds`. */
  function expression(binds = 0): Compiled {
    if (++depth > DEEPEST) throw new SyntaxError('too deep');
    const first = operand();
    // A list, since the sum of a long column would nest too deep.
    const steps: [Operator['operate'], Compiled][] = [];
    for (let next = operatorAt(at); next && next.binds > binds; next = operatorAt(at)) {
      at++;
      steps.push([next.operate, expression(next.above)]);
    }
    depth--;
    return (valueAt) => steps.reduce((value, [operate, other]) => operate(value, other(valueAt)), first(valueAt));
  }

  function operand(): Compiled {
    const token = tokens[at++] ?? '';
    if (token === '-') {
      const value = expression(SIGN_BINDS);
      return (valueAt) => -value(valueAt);
    }
    if (token === '+') return expression(SIGN_BINDS);
    if (token === '(') {
      const inner = expression();
      expect(')');
      return inner;
    }
    if (/^\.?\d/.test(token)) {
      const number = Number(token);
      return () => number;
    }
    if (!/^(\w|'.)/.test(token)) throw new SyntaxError(`unexpected ${token}`);
    if (tokens[at] === '(') return call(token);
    names.add(token);
    return (valueAt) => numberOf(valueAt(token));
  }

  function call(name: string): Compiled {
    // In capitals, too, as in workbooks.
    const operate = FUNCTIONS.get(name) ?? (name === name.toUpperCase() && FUNCTIONS.get(name.toLowerCase()));
    if (!operate) throw new SyntaxError(`unknown function ${name}`);
    expect('(');
    const values = [expression()];
    while (take(',')) values.push(expression());
    expect(')');
    return (valueAt) => operate(...values.map((value) => value(valueAt)));
  }

  try {
    const evaluate = expression();
    return at === tokens.length ? { names, evaluate } : undefined;
  } catch (error) {
    if (error instanceof SyntaxError) return undefined;
    throw error;
  }
}

function tokensOf(text: string): string[] {
  const tokens: string[] = [];
  TOKEN.lastIndex = 0;
  for (let found = TOKEN.exec(text); found; found = TOKEN.exec(text)) tokens.push(found[1] ?? '');
  return tokens;
}

function numberOf(value: unknown): number {
  // A text may hold a number, also one with thousands separators.
  const number = typeof value === 'number' ? value : typeof value === 'string' ? addAmounts(value) : Number.NaN;
  if (Number.isNaN(number)) throw new TypeError(`${String(value)} is no number`);
  return number;
}
