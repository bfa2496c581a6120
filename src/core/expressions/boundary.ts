/**
 * What stored expressions see of the program: plain data, lists of it, and the functions that are offered to them. A
 * component stands for its `props` and `state`. Everything else is out of reach, since whoever may write a template
 * must not act with the rights of whoever opens it.
 */
import numeral from 'numeral';
import dayjs from '@/core/dayjs';

export class EvaluationError extends Error {
  override name = 'EvaluationError';
}

/**
 * Fails an evaluation. The error is made without a stack, which takes most of the time of an error and would only show
 * this folder: while a table is drawn, rules may fail by the thousand.
 */
export function fail(message: string): never {
  throw Object.assign(Object.create(EvaluationError.prototype) as EvaluationError, {
    name: 'EvaluationError',
    message,
  });
}

const offered = new WeakSet<object>();

/**
 * Lets expressions call a function. It must be safe in anybody's hands: it gets plain data, and whatever it answers is
 * seen as data again.
 */
export function offer<F extends (...args: never[]) => unknown>(called: F): F {
  offered.add(called);
  return called;
}

export const isOffered = (called: object): boolean => offered.has(called);

type Container = Record<string, unknown>;

/** What an expression sees of a value: the value, a component's data, or nothing. What lies in it is looked at later. */
export function visible(value: unknown): unknown {
  if (typeof value === 'function') return offered.has(value) ? value : undefined;
  if (!isObject(value) || isContainer(value) || isMade(value) || value instanceof Scope) return value;
  return 'props' in value && !isElement(value) ? dataOf(value) : undefined;
}

const dataOf = ({ props, state }: { props: unknown; state?: unknown }) => ({ props, state });

/** Lists and plain records. An element of a screen is a record too, but one that leads to the components behind it. */
function isContainer(value: object): value is Container {
  if (Array.isArray(value)) return true;
  const prototype: unknown = Object.getPrototypeOf(value);
  return (prototype === null || Object.getPrototypeOf(prototype) === null) && !isElement(value);
}

const isElement = (value: object) => '$$typeof' in value;

/** Values that the offered helpers make. Not `isDayjs`, which believes any record with the right mark. */
const isMade = (value: object) => value instanceof dayjs || value instanceof Date || numeral.isNumeral(value);

/**
 * Records of which the first that has a name counts, with the helpers behind them. Rules run for every field and cell,
 * so nothing is copied for them.
 */
export class Scope {
  readonly #records: readonly object[];
  readonly helper: (name: string) => unknown;

  constructor(records: readonly object[], helper: Scope['helper']) {
    this.#records = records;
    this.helper = helper;
  }

  has(name: string): boolean {
    return this.#records.some((record) => Object.hasOwn(record, name));
  }

  /** A function that a component was given doesn't hide the helper of its name. */
  read(name: string): unknown {
    let hidden: unknown;
    for (const record of this.#records) {
      const member = ownMember(record, name);
      if (visible(member) !== undefined) return member;
      hidden ??= member;
    }
    return name === 'context' ? this : (this.helper(name) ?? hidden);
  }

  get whole(): object {
    return Object.assign({}, ...this.#records.toReversed());
  }
}

/** What an expression reads of a value under a name. It fails for what expressions don't see. */
export function memberOf(owner: unknown, key: unknown): unknown {
  const member = ownMember(visible(owner), key);
  const seen = visible(member);
  return seen === undefined && member !== undefined ? fail(`"${String(key)}" is no data`) : seen;
}

/** What a value holds itself under a name; what its type supplies doesn't count, and functions have no members. */
export function ownMember(owner: unknown, key: unknown): unknown {
  if (owner === undefined || owner === null) fail(`cannot read "${String(key)}" of nothing`);
  const name = typeof key === 'number' ? key : String(key);
  if (owner instanceof Scope) return owner.read(String(name));
  if (typeof owner === 'function' || !Object.hasOwn(owner, name)) return undefined;
  return (owner as Record<string | number, unknown>)[name];
}

/**
 * A value without anything that expressions don't see, at any depth: what they hand to helpers, turn into text and
 * answer. Data that are plain already stay the same record; components inside of data are left out.
 */
export function plainData(value: unknown): unknown {
  if (typeof value === 'function') return undefined;
  const found = visible(value);
  const seen = found instanceof Scope ? found.whole : found;
  return isObject(seen) && isContainer(seen) ? cleaned(seen, new Set()) : seen;
}

/** Around a record stand those that hold it: one that holds itself would have no end. */
function cleaned(container: Container, around: Set<object>): unknown {
  if (around.has(container)) return undefined;
  if (isClean(container, around)) return container;
  around.add(container);
  const members = Object.entries(container).map(([key, member]): [string, unknown] => {
    if (isPrimitive(member)) return [key, member];
    return [key, isObject(member) && isContainer(member) ? cleaned(member, around) : onlyMade(member)];
  });
  around.delete(container);
  if (Array.isArray(container)) return members.map(([, member]) => member);
  return Object.fromEntries(members.filter(([, member]) => member !== undefined));
}

/** Lists and records that were found clean. It holds for one task, in which many rules look at the same data. */
let clean = new WeakSet<object>();
let isForgetting = false;

function isClean(container: Container, around: Set<object>): boolean {
  if (clean.has(container)) return true;
  if (around.has(container)) return false;
  around.add(container);
  let result = true;
  for (const key of Object.keys(container)) {
    const member = container[key];
    if (isPrimitive(member)) continue;
    result = isObject(member) && isContainer(member) ? isClean(member, around) : onlyMade(member) !== undefined;
    if (!result) break;
  }
  around.delete(container);
  if (result) clean.add(container);
  if (!isForgetting) {
    isForgetting = true;
    queueMicrotask(() => {
      clean = new WeakSet();
      isForgetting = false;
    });
  }
  return result;
}

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
const isPrimitive = (value: unknown) => !isObject(value) && typeof value !== 'function';
const onlyMade = (value: unknown) => (isObject(value) && isMade(value) ? value : undefined);
