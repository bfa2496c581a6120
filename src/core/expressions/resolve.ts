/** The forms in which stored configuration carries expressions, and the functions that replace them by values. */
import { once } from 'lodash-es';
import { dispatch, store } from '@/core/store';
import { fail, isOffered, visible } from './boundary';
import { compile } from './language';
import { findData, findFunction } from './paths';
import { scopeOf } from './scope';

const CONTEXT = '$:';
const PLACEHOLDER = '$$:';
const FUNCTION = '$func:';

/** The value of one expression over the names of a record; fails with an `EvaluationError`. */
export const evaluate = (text: string, names: object = {}): unknown =>
  compile(text)({ names: visible(names) as object, context: names });

/**
 * The value of a setting that always holds an expression, which may also be written as one that stands among plain
 * values. It sees the given names, and the properties among them with and without `props`.
 */
export function evaluateRule(text: string, given: object): unknown {
  const scope = scopeOf(given);
  return text.startsWith('$') ? getValue(text, scope) : evaluate(text, scope);
}

export { evaluateRule as schemaExpression };

/**
 * A single setting: "$:" and an expression over `context`, "$" and an expression over the context's members, or
 * "$func:" and the expression of a function. Everything else is a plain value. Fails when the expression does.
 */
export function getValue(value: unknown, context: object): unknown {
  if (typeof value !== 'string' || !value.startsWith('$') || value.startsWith(PLACEHOLDER)) return value;
  if (value.startsWith(FUNCTION)) return functionOf(value, context);
  return value.startsWith(CONTEXT)
    ? compile(value.slice(CONTEXT.length))({ names: { context }, context })
    : evaluate(value.slice(1), context);
}

type Called = (...args: unknown[]) => unknown;

/**
 * A setting that is a function as a whole: "$func:" and its expression, or the path of one that a screen offers. It may run
 * as soon as the page is drawn, so nothing else counts: what the page does at a click, such as to save or to complete a
 * step, would be done in the name of whoever only looks.
 */
export function getFunction(setting: unknown, context: object): Called | undefined {
  if (typeof setting === 'string' && setting.startsWith(FUNCTION)) return functionOf(setting, context);
  const found = functionNamed(setting, context);
  if (!found || isOffered(found)) return found;
  return orElse(undefined, () => fail(`${setting} runs at a click only`));
}

/**
 * The same for what somebody runs by hand, which can be whatever the page does. It fails where it can't be done, with the
 * words of the function that was called.
 */
export function getAction(setting: unknown, context: object): Called | undefined {
  if (typeof setting !== 'string' || !setting.startsWith(FUNCTION)) return functionNamed(setting, context);
  const run = runnable(setting, context);
  return (...args) => {
    try {
      return run(args);
    } catch (error) {
      throw error instanceof Error && error.cause ? error.cause : error;
    }
  };
}

/** An action could be anything, and its values come from stored data, so `dispatch` is nobody's setting. */
function functionNamed(setting: unknown, context: object): Called | undefined {
  if (typeof setting !== 'string' || !setting.startsWith('$') || setting.startsWith(PLACEHOLDER)) return undefined;
  const found = setting.startsWith(CONTEXT)
    ? findFunction({ context }, setting.slice(CONTEXT.length))
    : findFunction(context, setting.slice(1));
  return found === dispatch || found === store.dispatch ? undefined : found;
}

/**
 * Replaces, in place, the context expressions ("$:") in a record or list by their values and the placeholders ("$$:"
 * and a path) by what the context has there; `kvMap` also receives the latter, as the bound values of a stored query.
 * Other texts stay, since "$" begins a field reference in a pipeline. An expression that fails keeps its text.
 */
export const findPropToValue = <T>(target: T, context: object, kvMap?: Record<string, unknown>): T =>
  replaceTexts(target, (text) => {
    if (text.startsWith(CONTEXT)) return orElse(text, () => getValue(text, context));
    if (!text.startsWith(PLACEHOLDER)) return text;
    const value = placed(text, context);
    if (kvMap) kvMap[text] = value;
    return value;
  });

const placed = (text: string, context: object) => findData(context, text.slice(PLACEHOLDER.length));

/**
 * The same for a record of settings, in which "$" and an expression is computed too. Inside of a query, which a key such
 * as "$match" begins, "$" stands before a field of the data.
 */
export function computeSettings<T>(target: T, given: object): T {
  // Most settings hold no expression at all.
  const scope = once(() => scopeOf(given));
  return replaceTexts(target, (text, isInQuery) => {
    if (text.startsWith(PLACEHOLDER)) return placed(text, scope());
    const isExpression = text.startsWith(CONTEXT) || (!isInQuery && /^\$(?!func:)[a-z_!(]/i.test(text));
    return isExpression ? orElse<unknown>(text, () => getValue(text, scope())) : text;
  });
}

/**
 * Replaces, in place, every text that stands for a function: the path of one that a screen offers, or "$func:" and an
 * expression. That sees `context` and the call's arguments as `args` and as `arg0`, `arg1` and so on;
 * when it fails, the function answers nothing.
 */
export const findPropToFunc = <T>(target: T, context: object): T =>
  replaceTexts(target, (text) => getFunction(text, context) ?? text);

function functionOf(text: string, context: object): (...args: unknown[]) => unknown {
  const run = runnable(text, context);
  return (...args) => orElse(undefined, () => run(args));
}

function runnable(text: string, context: object): (args: unknown[]) => unknown {
  const run = compile(text.slice(FUNCTION.length));
  return (args) => {
    const named = Object.fromEntries(args.map((arg, index) => [`arg${index}`, arg]));
    return run({ names: { ...named, args, context }, context });
  };
}

/** Walks records and lists to any depth and puts the answer of `replace` in the place of each text. */
export function replaceTexts<T>(target: T, replace: (text: string, isInQuery: boolean) => unknown): T {
  const seen = new Set<unknown>();
  const walk = (value: unknown, isInQuery: boolean): unknown => {
    if (typeof value === 'string') return replace(value, isInQuery);
    if (!isConfiguration(value) || seen.has(value)) return value;
    seen.add(value);
    for (const key of Object.keys(value)) {
      const replaced = walk(value[key], isInQuery || key.startsWith('$'));
      if (replaced !== value[key]) value[key] = replaced;
    }
    return value;
  };
  return walk(target, false) as T;
}

/** Lists and plain records; a component or a date inside a configuration is left alone. */
function isConfiguration(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null || Array.isArray(value);
}

const reported = new Set<string>();

/** The value of an evaluation, or the fallback when it fails. The console hears once of each failure. */
export function orElse<T>(fallback: T, evaluation: () => T): T {
  try {
    return evaluation();
  } catch (error) {
    const message = String(error);
    if (!reported.has(message) && reported.size < 1000) {
      reported.add(message);
      console.warn(message);
    }
    return fallback;
  }
}
