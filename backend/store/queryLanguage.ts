/**
 * The query language, without what lets a single query end the server. Patterns take as long as their text and no longer:
 * in the usual way, one pattern on one text can keep the whole server busy for minutes. They know no look-around and no
 * references back. And the lists that a query makes up have a bound, since they can be longer than the memory.
 */
import { unprocessable } from '@backend/server/calls';
import { mapValues, omit } from 'lodash-es';
import { Aggregator } from 'mingo/aggregator';
import { Context, evalExpr } from 'mingo/core';
import * as accumulator from 'mingo/operators/accumulator';
import * as expression from 'mingo/operators/expression';
import * as pipeline from 'mingo/operators/pipeline';
import * as projection from 'mingo/operators/projection';
import * as query from 'mingo/operators/query';
import * as window from 'mingo/operators/window';
import type { AnyObject, Options } from 'mingo/types';
import { RE2JS } from 're2js';

type Row = Record<string, unknown>;

/** How many members the lists may have that a query makes up, all together. */
const MOST = 3_000_000;
/** Texts count as well when they are as long as this. */
const LONG = 10_000;
let made = 0;

export function aggregate(rows: Row[], stages: Row[], options: Partial<Options> = {}): Row[] {
  made = 0;
  return new Aggregator(stages, { scriptEnabled: false, ...options, context }).run(rows);
}

function count(members: number): void {
  made += members;
  if (made > MOST) throw unprocessable('查询的数据量过大，请缩小范围 / The query makes up too much: please narrow it');
}

type Operator = typeof expression.$range;

const counted =
  (operator: Operator): Operator =>
  (row, given, options) => {
    const result: unknown = operator(row, given, options);
    if (Array.isArray(result) || (typeof result === 'string' && result.length > LONG)) count(result.length);
    return result;
  };

const $range: Operator = (row, given, options) => {
  const [start, end, step = 1] = evalExpr(row, given, options) as number[];
  const length = Math.abs((Number(end) - Number(start)) / Number(step));
  if (length > MOST) count(length);
  return expression.$range(row, given, options);
};

type Stage = typeof pipeline.$unwind;

const CHOOSING = ['$documents', '$match', '$sort', '$skip', '$limit'];

/** How many stages only choose among the rows and put them in order, before others write into them. */
export function choosingIn(stages: readonly object[]): number {
  const rest = stages.findIndex((stage) => !CHOOSING.some((name) => name in stage));
  return rest === -1 ? stages.length : rest;
}

/** Documents can only be read: a pipeline that goes on with them does so with copies of those that it has chosen. */
export function withCopies(stages: readonly object[]): Record<string, AnyObject>[] {
  const rest = choosingIn(stages);
  return [...stages.slice(0, rest), { $copy: {} }, ...stages.slice(rest)] as Record<string, AnyObject>[];
}
const $copy: Stage = (rows) => rows.map((row) => structuredClone(row));

/** Stages that make more rows, or longer ones, out of few. */
const $unwind: Stage = (rows, given, options) =>
  pipeline.$unwind(rows, given, options).map((row) => {
    count(1);
    return row;
  });

const $lookup: typeof pipeline.$lookup = (rows, given, options) => {
  const copies = new Map<unknown, unknown>();
  const copyOf = (found: unknown) => {
    if (!copies.has(found)) copies.set(found, structuredClone(found));
    return copies.get(found);
  };
  const { as, pipeline: stages = [] } = given;
  const joined = pipeline.$lookup(rows, stages.length ? { ...given, pipeline: withCopies(stages) } : given, options);
  return joined.map((row: Row) => {
    const found = row[as] as unknown[];
    count(found.length);
    return stages.length ? row : { ...row, [as]: found.map(copyOf) };
  });
};

const $unionWith: typeof pipeline.$unionWith = (rows, given, options) => {
  const { coll, pipeline: stages } = typeof given === 'string' || Array.isArray(given) ? { coll: given } : given;
  return pipeline.$unionWith(rows, { coll, pipeline: withCopies(stages ?? []) } as typeof given, options);
};

const testOf = (pattern: RegExp) => {
  const compiled = RE2JS.compile(RE2JS.translateRegExp(pattern));
  return (text: string) => compiled.test(text);
};

const $regex: typeof query.$regex = (selector, pattern, options) => {
  const test = testOf(pattern as RegExp);
  // All that the operator asks of a pattern.
  return query.$regex(selector, { exec: (text: string) => (test(text) ? [text] : null) }, options);
};

const $regexMatch: typeof expression.$regexMatch = (row, given, options) => {
  const { input, regex, options: flags } = evalExpr(row, given, options) as Record<string, string | undefined>;
  return typeof input === 'string' && testOf(new RegExp(regex ?? '', flags))(input);
};

const operators = { ...omit(expression, ['$regexFind', '$regexFindAll']), $regexMatch, $range };

const context = Context.init({
  accumulator,
  expression: mapValues(operators as Record<string, Operator>, counted),
  pipeline: { ...omit(pipeline, ['$densify', '$graphLookup']), $unwind, $lookup, $unionWith, $copy },
  projection,
  query: { ...query, $regex },
  window,
});
