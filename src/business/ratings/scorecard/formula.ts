/**
 * The formulas of a scorecard: those of spreadsheets, with their functions, over the cells of its sheet and the values that
 * the form hands over by name. Formulas are parsed, never run as code.
 */
import * as functions from '@formulajs/formulajs';
import { multiply, withoutNoise } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import { placeOf } from '@/forms/grid/webSheetUtil';
import { addressOf, type ScoreCell, type ScoreGrid } from './model';

/**
 * A parsed formula or part of one. It holds no cell values and reads them from the scope on each
 * run, so one parsed text can serve many sheets.
 */
type Formula = (scope: Scope) => unknown;

/**
 * Reading a cell through `valueAt` may first compute it; a failed formula comes back as an Error
 * object and isn't thrown.
 */
interface Scope {
  valueAt(address: string): unknown;
  variables: Readonly<Record<string, unknown>>;
}

/** What a spreadsheet shows in place of a value: "#DIV/0!". */
export const isFormulaError = (value: unknown): boolean =>
  value instanceof Error ||
  (typeof value === 'string' && /^#(DIV\/0!|N\/A|NAME\?|NULL!|NUM!|REF!|VALUE!)$/.test(value));

const failure = (text: string) => new Error(text);

/**
 * The results of all formulas, by their cells. What the user fills in stands in place of a formula there. A formula that
 * needs itself, or can't be computed, has an error for its value.
 */
export function calcSheetFormulas(
  cellsConfig: object,
  { grid }: Pick<ScoreGrid, 'grid'>,
  variables: Readonly<Record<string, unknown>> = {},
): Record<string, unknown> {
  // Kept by cell, so a formula that several others read is computed once.
  const results = new Map<string, unknown>();
  // Cells begun but not finished. With A1 = B1 and B1 = A1, reading A1 computes B1, which finds A1
  // here and gets #REF!, and so does A1 in turn.
  const underWay = new Set<string>();
  const isComputed = ({ address, formula }: ScoreCell) => formula !== undefined && !(address in cellsConfig);
  const valueAt = (address: string): unknown => {
    const { row, column } = placeOf(address);
    const cell = grid[row]?.[column];
    // Plain cells and those with a config give the value in the grid; a place outside it gives
    // undefined.
    if (!cell || !isComputed(cell)) return cell?.value;
    if (results.has(cell.address)) return results.get(cell.address);
    if (underWay.has(cell.address)) return failure('#REF!');
    underWay.add(cell.address);
    const value = computed(cell.formula ?? '', { valueAt, variables });
    underWay.delete(cell.address);
    results.set(cell.address, value);
    return value;
  };
  const addresses = grid
    .flat()
    .filter(isComputed)
    .map(({ address }) => address);
  return Object.fromEntries(
    addresses.map((address) => {
      // Errors stay objects while formulas read each other, so that `sound` can tell them from
      // texts; only here do they become their message.
      const value = valueAt(address);
      return [address, value instanceof Error ? value.message : value];
    }),
  );
}

/**
 * Failures of parsing and of running both end here as values: known errors keep their text,
 * anything else thrown becomes #VALUE!.
 */
function computed(text: string, scope: Scope): unknown {
  try {
    const value = parse(text)(scope);
    // A range or matrix comes to its first value: [[1, 2], [3, 4]] gives 1. Nothing at all, as
    // from an empty cell, gives 0.
    const single = Array.isArray(value) ? value.flat()[0] : value;
    return typeof single === 'number' ? withoutNoise(single) : (single ?? 0);
  } catch (error) {
    return error instanceof Error && isFormulaError(error.message) ? error : failure('#VALUE!');
  }
}

/**
 * The order matters. A cell is tried before a name, but not if a word character, "(" or "."
 * follows, so that LOG10( is read as a name. "<>" and "<=" come before "<". The pattern is sticky:
 * each match starts where the last one ended.
 */
const TOKEN =
  /\s*(?:(\d+\.?\d*(?:[eE][+-]?\d+)?|\.\d+)|"((?:[^"]|"")*)"|(\$?[A-Z]{1,3}\$?\d+(?![\w(.]))|([\p{L}_][\p{L}\p{N}_.]*)|(<>|<=|>=|[-+*/^&=<>%(),:]))/uy;

type Token = { kind: 'number' | 'text' | 'cell' | 'name' | 'sign'; text: string };
/**
 * In the order of the groups in TOKEN, as the place of the matching group picks the kind.
 */
const KINDS = ['number', 'text', 'cell', 'name', 'sign'] as const;

function tokensOf(text: string): Token[] {
  const tokens: Token[] = [];
  // The pattern needs a token after blanks, so trailing ones would fail as #NAME?.
  const end = text.trimEnd().length;
  // The pattern is shared and remembers its position, so each text has to set it back.
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < end) {
    const found = TOKEN.exec(text);
    if (!found) throw failure('#NAME?');
    // Compared with undefined because an empty text, "", matches as an empty string.
    const at = found.slice(1).findIndex((part) => part !== undefined);
    const kind = KINDS[at];
    if (kind) tokens.push({ kind, text: found[at + 1] ?? '' });
  }
  return tokens;
}

type Operation = (one: unknown, other: unknown) => unknown;

/**
 * Empty counts as 0 and the text "12" as 12; what can't be read as a number ends the formula with
 * #VALUE!.
 */
const numberOf = (value: unknown): number => {
  if (isEmptyValue(value)) return 0;
  const number = Number(value);
  if (Number.isNaN(number)) throw failure('#VALUE!');
  return number;
};
const textOf = (value: unknown): string => (value === true ? 'TRUE' : value === false ? 'FALSE' : String(value ?? ''));

/**
 * Negative, zero or positive, as in sorting. The number 5 against the text "5" gives -1, so the
 * two aren't equal.
 */
function compare(one: unknown, other: unknown): number {
  const isNumber = (value: unknown) => typeof value === 'number' || isEmptyValue(value);
  if (isNumber(one) && isNumber(other)) return numberOf(one) - numberOf(other);
  // Numbers stand before texts, and case makes no difference.
  if (typeof one === 'number') return -1;
  if (typeof other === 'number') return 1;
  const [left, right] = [textOf(one).toLowerCase(), textOf(other).toLowerCase()];
  return left < right ? -1 : left > right ? 1 : 0;
}

/** From those that bind least to those that bind most. */
const OPERATIONS: readonly Readonly<Record<string, Operation>>[] = [
  {
    '=': (one, other) => compare(one, other) === 0,
    '<>': (one, other) => compare(one, other) !== 0,
    '<': (one, other) => compare(one, other) < 0,
    '>': (one, other) => compare(one, other) > 0,
    '<=': (one, other) => compare(one, other) <= 0,
    '>=': (one, other) => compare(one, other) >= 0,
  },
  { '&': (one, other) => textOf(one) + textOf(other) },
  {
    '+': (one, other) => withoutNoise(numberOf(one) + numberOf(other)),
    '-': (one, other) => withoutNoise(numberOf(one) - numberOf(other)),
  },
  {
    '*': (one, other) => multiply(numberOf(one), numberOf(other)),
    '/': (one, other) => {
      if (numberOf(other) === 0) throw failure('#DIV/0!');
      return numberOf(one) / numberOf(other);
    },
  },
  { '^': (one, other) => numberOf(one) ** numberOf(other) },
];

/** An error in a cell is one in all that reads it. */
function sound(value: unknown): unknown {
  // Throwing carries the error past the operations around it, up to an IFERROR or to `computed`.
  if (value instanceof Error) throw value;
  return value;
}

/** Only these parts of a choice are computed that it comes to. */
const CHOICES: Readonly<Record<string, (parts: readonly Formula[], scope: Scope) => unknown>> = {
  // Without a third part a failed condition gives false: IF(A1>5,1) does so when A1 is 3.
  IF([condition, then, otherwise], scope) {
    const part = sound(condition?.(scope)) ? then : otherwise;
    return part ? part(scope) : false;
  },
  // An error may arrive thrown, as an Error object from a cell, or as a text such as "#N/A"; each
  // gives way to the second part.
  IFERROR([wanted, otherwise], scope) {
    try {
      const value = wanted?.(scope);
      if (!isFormulaError(value)) return value;
    } catch {
      // What stands instead follows.
    }
    return otherwise?.(scope);
  },
};

const library = functions as unknown as Readonly<Record<string, unknown>>;

/**
 * Finds only the library's own exports with names of capitals and digits, so inherited members
 * can't be called.
 */
function functionOf(name: string): (...values: unknown[]) => unknown {
  const found = /^[A-Z][A-Z0-9]*$/.test(name) && Object.hasOwn(library, name) ? library[name] : undefined;
  if (typeof found !== 'function') throw failure('#NAME?');
  return found as (...values: unknown[]) => unknown;
}

/** No sheet is as large, and a larger range would only fill the memory. */
const MOST_CELLS = 100_000;

/** These count up to the numbers that they are given: a slip in a field must not hold up the page. */
const MOST: Readonly<Record<string, number>> = {
  MUNIT: 300,
  ...Object.fromEntries(
    [
      ...['BESSELI', 'BESSELJ', 'BESSELK', 'BESSELY', 'CHIINV', 'CHIINVRT', 'CRITBINOM', 'POISSONDIST'],
      ...['WORKDAY', 'WORKDAYINTL'],
    ].map((name) => [name, 100_000]),
  ),
};

function inBounds(name: string, values: unknown[]): unknown[] {
  const most = MOST[name] ?? Number.POSITIVE_INFINITY;
  // Dates are exempt: as numbers they are milliseconds, far beyond any of the bounds.
  const isTooLarge = (value: unknown) => !(value instanceof Date) && Math.abs(Number(value)) > most;
  // Ranges arrive as rows of values within the list, hence two levels of flattening.
  if (values.flat(2).some(isTooLarge)) throw failure('#NUM!');
  return values;
}

/**
 * A1:B3 gives three rows of two values. The corners are checked while parsing, before any cell is
 * read.
 */
function rangeOf(first: string, last: string): Formula {
  const [from, to] = [placeOf(first), placeOf(last)];
  const [height, width] = [to.row - from.row + 1, to.column - from.column + 1];
  if (height < 1 || width < 1 || height * width > MOST_CELLS) throw failure('#REF!');
  return ({ valueAt }) =>
    Array.from({ length: height }, (_, row) =>
      Array.from({ length: width }, (_, column) => sound(valueAt(addressOf(from.row + row, from.column + column)))),
    );
}

/**
 * Texts that fail to parse aren't kept here and fail anew each time.
 */
const parsed = new Map<string, Formula>();

/**
 * Descends from the loosest operations to single values. The inner functions share `at`, so they
 * must be called in the order of the text. In 1+2*3, the right side of the sum is read one level
 * deeper and takes the whole product.
 */
function parse(text: string): Formula {
  const known = parsed.get(text);
  if (known) return known;
  const tokens = tokensOf(text);
  let at = 0;
  const isNext = (sign: string) => tokens[at]?.kind === 'sign' && tokens[at]?.text === sign;
  const take = (sign: string): boolean => {
    if (!isNext(sign)) return false;
    at++;
    return true;
  };
  const need = (sign: string) => {
    if (!take(sign)) throw failure('#NAME?');
  };

  // Operations of one level group from the left: 8-2-1 is (8-2)-1, so 5.
  const binary = (level: number): Formula => {
    const operations = OPERATIONS[level];
    if (!operations) return signed();
    let left = binary(level + 1);
    for (;;) {
      const token = tokens[at];
      const operation = token?.kind === 'sign' && Object.hasOwn(operations, token.text) && operations[token.text];
      if (!operation) return left;
      at++;
      // The old `left` is held in `one`, because the new formula is assigned to `left` and would
      // otherwise call itself without end.
      const [one, other] = [left, binary(level + 1)];
      left = (scope) => operation(sound(one(scope)), sound(other(scope)));
    }
  };
  // Signs bind more than "^", as in spreadsheets: -2^2 gives 4.
  const signed = (): Formula => {
    if (take('+')) return signed();
    if (take('-')) {
      const value = signed();
      return (scope) => -numberOf(sound(value(scope)));
    }
    let value = single();
    while (take('%')) {
      const whole = value;
      value = (scope) => numberOf(sound(whole(scope))) / 100;
    }
    return value;
  };
  const single = (): Formula => {
    if (take('(')) {
      const inner = binary(0);
      need(')');
      return inner;
    }
    const token = tokens[at++];
    if (!token || token.kind === 'sign') throw failure('#NAME?');
    const { kind, text: word } = token;
    if (kind === 'number') return () => Number(word);
    if (kind === 'text') return () => word.replaceAll('""', '"');
    if (kind === 'cell') {
      const last = take(':') ? tokens[at++] : undefined;
      return last ? rangeOf(word, last.text) : ({ valueAt }) => valueAt(word.replaceAll('$', ''));
    }
    // Workbooks store newer functions with this prefix, which the library's names don't have.
    if (take('(')) return call(word.replace(/^_xlfn\./, '').toUpperCase());
    if (/^(true|false)$/i.test(word)) return () => word.toLowerCase() === 'true';
    // Looked up on each run and not while parsing, since the same parsed formula meets different
    // variables.
    return ({ variables }) => {
      if (!Object.hasOwn(variables, word)) throw failure('#NAME?');
      return variables[word];
    };
  };
  const call = (name: string): Formula => {
    const parts: Formula[] = [];
    if (!take(')')) {
      // An empty place counts as a part: IF(A1,,5) has three, the second of them undefined.
      do parts.push(isNext(',') || isNext(')') ? () => undefined : binary(0));
      while (take(','));
      need(')');
    }
    // Tested before the library, as these need their parts uncomputed, while library functions get
    // values.
    if (Object.hasOwn(CHOICES, name)) return (scope) => CHOICES[name]?.(parts, scope);
    const run = functionOf(name);
    return (scope) =>
      sound(
        run(
          ...inBounds(
            name,
            parts.map((part) => sound(part(scope))),
          ),
        ),
      );
  };

  const formula = binary(0);
  // Tokens left over, as in "1 2", mean that the text isn't one formula.
  if (at < tokens.length) throw failure('#NAME?');
  if (parsed.size > 10_000) parsed.clear();
  parsed.set(text, formula);
  return formula;
}
