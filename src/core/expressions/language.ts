/**
 * The expression language of stored schemas: literals, names, members, a few methods, operators. Nothing assigns,
 * defines or reaches the page. A text is parsed once and becomes a tree of closures, since rules run for every cell.
 */
import objects, { type ObjectExpression, type Property } from '@jsep-plugin/object';
import templates, { type TemplateLiteral } from '@jsep-plugin/template';
import jsep from 'jsep';
import { plainProduct, plainSum, withoutNoise } from '@/core/money';
import { EvaluationError, fail, memberOf, ownMember, plainData, Scope, visible } from './boundary';
import { helperFor } from './helpers';
import { isMethod, methodOf } from './methods';

export interface Surroundings {
  /** What the expression finds by name. */
  names: object;
  /** The caller's context, for the helpers that look at a component. */
  context: object;
}

export type Compiled = (scope: Surroundings) => unknown;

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
    const run = buildData(jsep(withCharacters(text)));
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

/**
 * What an expression mentions, for checks of stored schemas: each name with the members that are read of it, such as
 * ["rootFormData", "amount"]. Fails, and says why, when the text is outside the language.
 */
export function mentionsIn(text: string): string[][] {
  const tree = jsep(withCharacters(text));
  buildData(tree);
  return mentioned(tree);
}

/** The functions that an expression calls by name, other than the methods that every value of some type has. */
export const callsIn = (text: string): string[] => called(jsep(withCharacters(text))).filter((name) => !isMethod(name));

function called(part: unknown): string[] {
  if (typeof part !== 'object' || part === null) return [];
  const inner = Object.values(part).flatMap(called);
  const { type, callee } = part as jsep.Expression;
  if (type !== 'CallExpression') return inner;
  const { name, property } = callee as { name?: string; property?: { name?: string } };
  return [...inner, name ?? property?.name ?? []].flat();
}

function mentioned(part: unknown, members: readonly string[] = []): string[][] {
  if (typeof part !== 'object' || part === null) return [];
  const { type, computed, ...node } = part as jsep.Expression;
  if (type === 'Identifier') return [[String(node.name), ...members]];
  if (type === 'MemberExpression' && !computed) {
    const { name } = node.property as jsep.Identifier;
    return mentioned(node.object, [name, ...members]);
  }
  // The key of a record's entry is no name.
  const parts = type === 'Property' && !computed ? [node.value] : Object.values(node);
  return parts.flatMap((inner) => mentioned(inner));
}

/** Puts characters in the place of their codes ("\u4e2d"), which the parser would read as mere letters. */
const withCharacters = (text: string): string =>
  text.replace(/\\(?:u([\da-f]{4})|[\s\S])/gi, (written, code?: string) => {
    const character = code && String.fromCharCode(Number.parseInt(code, 16));
    return character?.replace(/["'`\\$]/, '\\$&') ?? written;
  });

/** Tells which of the many stored expressions it was. */
function failureIn(text: string, error: unknown): EvaluationError {
  // What a called function says for itself is its cause.
  const failure = error instanceof EvaluationError ? error : new EvaluationError(String(error), { cause: error });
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
      return (scope) => memberOf(owner(scope), key(scope));
    }
    case 'CallExpression':
      return buildCall(node);
    case 'UnaryExpression': {
      const operate = UNARY[node.operator] ?? fail(`unknown operator ${node.operator}`);
      const argument = build(node.argument);
      return (scope) => operate(argument(scope));
    }
    case 'BinaryExpression':
      return buildBinary(node);
    case 'ConditionalExpression': {
      const [test, whenTrue, whenFalse] = [build(node.test), build(node.consequent), build(node.alternate)];
      return (scope) => (test(scope) ? whenTrue(scope) : whenFalse(scope));
    }
    case 'ArrayExpression': {
      const elements = node.elements.map((element) => (element ? buildHanded(element) : () => undefined));
      return (scope) => elements.map((element) => element(scope));
    }
    case 'ObjectExpression': {
      const entries = (node.properties as Property[]).map(buildEntry);
      return (scope) => Object.fromEntries(entries.map(([key, value]) => [String(key(scope)), value(scope)]));
    }
    case 'TemplateLiteral': {
      const pieces = node.quasis.map((quasi) => quasi.value.cooked);
      const values = node.expressions.map(buildData);
      if (values.length !== pieces.length - 1) fail('more than one expression between braces');
      return (scope) => pieces.reduce((text, piece, index) => `${text}${values[index - 1]?.(scope)}${piece}`);
    }
    default:
      return fail(`${node.type} is not part of the language`);
  }
}

/** Conditions and members only look at a value. Whatever does more with it gets plain data. */
function buildData(expression: jsep.Expression): Compiled {
  const run = build(expression);
  return (scope) => plainData(run(scope));
}

/** What an expression hands on: no function, not even one that it may call. */
function buildHanded(expression: jsep.Expression): Compiled {
  const run = build(expression);
  return (scope) => {
    const value = run(scope);
    return typeof value === 'function' ? fail('a function can only be called') : plainData(value);
  };
}

function valueOfName({ names, context }: Surroundings, name: string): unknown {
  const found = visible(ownMember(names, name)) ?? helperFor(name, context);
  if (found !== undefined) return found;
  const isKnown = names instanceof Scope ? names.has(name) : Object.hasOwn(names, name);
  return isKnown ? memberOf(names, name) : fail(`unknown name ${name}`);
}

function buildMember(node: jsep.MemberExpression): { owner: Compiled; key: Compiled } {
  if (node.optional) fail('optional access is not part of the language');
  const { name } = node.property;
  return { owner: build(node.object), key: node.computed ? buildData(node.property) : () => name };
}

/** Callable are the functions that are offered, which are all that an expression sees, and the allowed methods. */
function buildCall({ callee, arguments: args, optional }: jsep.CallExpression): Compiled {
  if (optional) fail('optional calls are not part of the language');
  const values = args.map(buildHanded);
  const call = (called: unknown, name: unknown, scope: Surroundings, target?: unknown) =>
    typeof called === 'function'
      ? visible(
          called.apply(
            target,
            values.map((value) => value(scope)),
          ),
        )
      : fail(`${name} can't be called`);
  if (callee.type === 'Identifier') {
    const { name } = callee as jsep.Identifier;
    return (scope) => call(valueOfName(scope, name), name, scope);
  }
  if (callee.type !== 'MemberExpression') fail('only functions with a name can be called');
  const { owner, key } = buildMember(callee as jsep.MemberExpression);
  return (scope) => {
    const target = owner(scope);
    const name = key(scope);
    const method = methodOf(target, name);
    return method ? call(method, name, scope, plainData(target)) : call(memberOf(target, name), name, scope);
  };
}

function buildEntry({ type, key, value, computed, shorthand }: Property): [key: Compiled, value: Compiled] {
  if (type !== 'Property' || shorthand || !value) fail('a record takes pairs of names and values');
  return [
    computed || key.type !== 'Identifier' ? buildData(key) : () => key.name,
    buildHanded(value as jsep.Expression),
  ];
}

function buildBinary({ operator, left, right }: jsep.BinaryExpression): Compiled {
  const [one, other] = [build(left), build(right)];
  if (operator === '&&') return (scope) => one(scope) && other(scope);
  if (operator === '||') return (scope) => one(scope) || other(scope);
  const compare = COMPARING[operator];
  if (compare) return (scope) => compare(one(scope), other(scope));
  const operate = BINARY[operator] ?? fail(`unknown operator ${operator}`);
  return (scope) => operate(plainData(one(scope)) as number, plainData(other(scope)) as number);
}

const UNARY: Record<string, (value: unknown) => unknown> = {
  '!': (value) => !value,
  '-': (value) => -Number(plainData(value)),
  '+': (value) => Number(plainData(value)),
  typeof: (value) => typeof value,
};

const COMPARING: Record<string, (one: unknown, other: unknown) => boolean> = {
  '===': (one, other) => one === other,
  '!==': (one, other) => one !== other,
  '==': looselyEqual,
  '!=': (one, other) => !looselyEqual(one, other),
};

// Typed for numbers; texts and missing values convert by the rules of the operators themselves.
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
const primitive = (value: unknown) => (typeof value === 'object' ? String(plainData(value)) : value);
