/**
 * The expression language of stored schemas: literals, names, members, a few methods, operators. Nothing assigns,
 * defines or reaches the page. A text is parsed once and becomes a tree of closures, since rules run for every cell.
 */
import objects, { type ObjectExpression, type Property } from '@jsep-plugin/object';
import templates, { type TemplateLiteral } from '@jsep-plugin/template';
import jsep from 'jsep';
import { plainProduct, plainSum, withoutNoise } from '@/core/money';
import { helperFor, isOffered } from './helpers';
import { EvaluationError, fail, ownMember } from './members';
import { methodOf } from './methods';

/** What an expression sees. */
export interface Scope {
  names: object;
  /** The record that the caller bound for this expression; its own functions may be called. */
  bound?: object;
  /** The caller's context, for the helpers that look at a component. */
  context: object;
}

export type Compiled = (scope: Scope) => unknown;

// Other users of the parser may teach it more; `build` refuses what isn't listed there.
jsep.plugins.register(templates, objects);
jsep.addUnaryOp('typeof');

/** More texts than schemas hold means that data got into them; then all are forgotten. */
const MOST_TEXTS = 10_000;
const compiled = new Map<string, Compiled>();

export function compile(text: string): Compiled {
  let run = compiled.get(text);
  if (!run) {
    run = parse(text);
    if (compiled.size >= MOST_TEXTS) compiled.clear();
    compiled.set(text, run);
  }
  return run;
}

/** A text outside the language compiles too: it fails at every evaluation, without being parsed again. */
function parse(text: string): Compiled {
  try {
    const run = build(jsep(withCharacters(text)));
    return (scope) => {
      try {
        return run(scope);
      } catch (error) {
        throw failureIn(text, error);
      }
    };
  } catch (error) {
    const failure = failureIn(text, error);
    return () => {
      throw failure;
    };
  }
}

/** Puts characters in the place of their codes ("\u4e2d"), which the parser would read as mere letters. */
const withCharacters = (text: string): string =>
  text.replace(/\\(?:u([\da-f]{4})|[\s\S])/gi, (written, code?: string) => {
    const character = code && String.fromCharCode(Number.parseInt(code, 16));
    return character?.replace(/["'`\\$]/, '\\$&') ?? written;
  });

/** Tells which of the many stored expressions it was. */
function failureIn(text: string, error: unknown): EvaluationError {
  const failure = error instanceof EvaluationError ? error : new EvaluationError(String(error));
  failure.message += ` in "${text}"`;
  return failure;
}

type Node = jsep.CoreExpression | ObjectExpression | TemplateLiteral;

function build(expression: jsep.Expression): Compiled {
  const node = expression as Node;
  switch (node.type) {
    case 'Literal': {
      const { value } = node;
      return () => value;
    }
    case 'Identifier': {
      const { name } = node;
      return name === 'undefined' ? () => undefined : (scope) => valueOfName(scope, name);
    }
    case 'MemberExpression': {
      const { owner, key } = buildMember(node);
      return (scope) => ownMember(owner(scope), key(scope));
    }
    case 'CallExpression':
      return buildCall(node);
    case 'UnaryExpression': {
      const operate = UNARY[node.operator] ?? fail(`unknown operator ${node.operator}`);
      const argument = build(node.argument);
      return (scope) => operate(argument(scope) as number);
    }
    case 'BinaryExpression':
      return buildBinary(node);
    case 'ConditionalExpression': {
      const [test, whenTrue, whenFalse] = [build(node.test), build(node.consequent), build(node.alternate)];
      return (scope) => (test(scope) ? whenTrue(scope) : whenFalse(scope));
    }
    case 'ArrayExpression': {
      const elements = node.elements.map((element) => (element ? buildData(element) : () => undefined));
      return (scope) => elements.map((element) => element(scope));
    }
    case 'ObjectExpression': {
      const entries = (node.properties as Property[]).map(buildEntry);
      return (scope) => Object.fromEntries(entries.map(([key, value]) => [String(key(scope)), value(scope)]));
    }
    case 'TemplateLiteral': {
      const pieces = node.quasis.map((quasi) => quasi.value.cooked);
      const values = node.expressions.map(build);
      if (values.length !== pieces.length - 1) fail('more than one expression between braces');
      return (scope) => pieces.reduce((text, piece, index) => `${text}${values[index - 1]?.(scope)}${piece}`);
    }
    default:
      return fail(`${node.type} is not part of the language`);
  }
}

/**
 * What an expression hands on. A function may only be called by its name: as an argument of `replace`, or as the
 * `toString` of a record, any function in sight would run.
 */
function buildData(expression: jsep.Expression): Compiled {
  const run = build(expression);
  return (scope) => {
    const value = run(scope);
    return typeof value === 'function' ? fail('a function can only be called') : value;
  };
}

function valueOfName({ names, context }: Scope, name: string): unknown {
  if (Object.hasOwn(names, name)) return ownMember(names, name);
  const helper = helperFor(name, context);
  return helper === undefined ? fail(`unknown name ${name}`) : helper;
}

function buildMember(node: jsep.MemberExpression): { owner: Compiled; key: Compiled } {
  if (node.optional) fail('optional access is not part of the language');
  const { name } = node.property;
  return { owner: build(node.object), key: node.computed ? build(node.property) : () => name };
}

/** Callable are the offered helpers, what the caller bound by name, and the allowed methods. */
function buildCall({ callee, arguments: args, optional }: jsep.CallExpression): Compiled {
  if (optional) fail('optional calls are not part of the language');
  const values = args.map(buildData);
  if (callee.type === 'Identifier') {
    const { name } = callee as jsep.Identifier;
    return (scope) => {
      const called = valueOfName(scope, name);
      if (typeof called !== 'function' || !(scope.names === scope.bound || isOffered(called))) {
        return fail(`${name} can't be called`);
      }
      return called(...values.map((value) => value(scope)));
    };
  }
  if (callee.type !== 'MemberExpression') fail('only functions with a name can be called');
  const { owner, key } = buildMember(callee as jsep.MemberExpression);
  return (scope) => {
    const target = owner(scope);
    const name = key(scope);
    const method = methodOf(target, name);
    const called = method ?? ownMember(target, name);
    if (typeof called !== 'function' || !(method || target === scope.bound || isOffered(called))) {
      return fail(`${name} can't be called`);
    }
    return called.apply(
      target,
      values.map((value) => value(scope)),
    );
  };
}

function buildEntry({ type, key, value, computed, shorthand }: Property): [key: Compiled, value: Compiled] {
  if (type !== 'Property' || shorthand || !value) fail('a record takes pairs of names and values');
  return [computed || key.type !== 'Identifier' ? build(key) : () => key.name, buildData(value as jsep.Expression)];
}

function buildBinary({ operator, left, right }: jsep.BinaryExpression): Compiled {
  const [one, other] = [build(left), build(right)];
  if (operator === '&&') return (scope) => one(scope) && other(scope);
  if (operator === '||') return (scope) => one(scope) || other(scope);
  const operate = BINARY[operator] ?? fail(`unknown operator ${operator}`);
  return (scope) => operate(one(scope) as number, other(scope) as number);
}

// Typed for numbers; texts and missing values convert by the rules of the operators themselves.
const UNARY: Record<string, (value: number) => unknown> = {
  '!': (value) => !value,
  '-': (value) => -value,
  '+': (value) => +value,
  typeof: (value) => typeof value,
};

const BINARY: Record<string, (one: number, other: number) => unknown> = {
  '*': (one, other) => plainProduct(Number(one), Number(other)),
  '/': (one, other) => withoutNoise(one / other),
  '%': (one, other) => one % other,
  '+': (one, other) => (typeof one === 'number' && typeof other === 'number' ? plainSum(one, other) : one + other),
  '-': (one, other) => plainSum(Number(one), -other),
  '<': (one, other) => one < other,
  '<=': (one, other) => one <= other,
  '>': (one, other) => one > other,
  '>=': (one, other) => one >= other,
  '===': (one, other) => one === other,
  '!==': (one, other) => one !== other,
  '==': looselyEqual,
  '!=': (one, other) => !looselyEqual(one, other),
};

/** A number and a numeric text compare as numbers, null equals undefined. */
function looselyEqual(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (isNothing(one) || isNothing(other)) return isNothing(one) && isNothing(other);
  if (typeof one === typeof other) return false;
  const [left, right] = [primitive(one), primitive(other)];
  return typeof left === 'string' && typeof right === 'string' ? left === right : Number(left) === Number(right);
}

const isNothing = (value: unknown) => value === undefined || value === null;
const primitive = (value: unknown) => (typeof value === 'object' ? String(value) : value);
