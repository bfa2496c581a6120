/**
 * The query language, with patterns that take as long as their text and no longer: in the usual way, one pattern on one
 * text can keep the whole server busy for minutes. They know no look-around and no references back.
 */
import { omit } from 'lodash-es';
import { Aggregator } from 'mingo/aggregator';
import { Context, evalExpr } from 'mingo/core';
import * as accumulator from 'mingo/operators/accumulator';
import * as expression from 'mingo/operators/expression';
import * as pipeline from 'mingo/operators/pipeline';
import * as projection from 'mingo/operators/projection';
import * as query from 'mingo/operators/query';
import * as window from 'mingo/operators/window';
import type { Options } from 'mingo/types';
import { RE2JS } from 're2js';

type Row = Record<string, unknown>;

export const aggregate = (rows: Row[], stages: Row[], options: Partial<Options> = {}): Row[] =>
  new Aggregator(stages, { scriptEnabled: false, ...options, context }).run(rows);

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

const context = Context.init({
  accumulator,
  expression: { ...omit(expression, ['$regexFind', '$regexFindAll']), $regexMatch },
  pipeline,
  projection,
  query: { ...query, $regex },
  window,
});
