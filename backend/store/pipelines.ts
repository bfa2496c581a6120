/** Runs the aggregation pipelines of stored and sent queries over the store. They only ever read. */
import { createContext, Script } from 'node:vm';
import { forbidden, inSpace, spaceOf, unprocessable } from '@backend/server/calls';
import { Refusal, type Stored } from '@backend/server/contract';
import type { Stage } from '@/core/documents/types';
import { keptSoFar } from './finding';
import { aggregate, choosingIn, withCopies } from './queryLanguage';

type Row = Record<string, unknown>;

const FORBIDDEN = ['$out', '$merge', '$function', '$where', '$accumulator'];

/** `others` gives the documents of a collection that a stage joins. */
export function runPipeline(
  documents: readonly (Stored | Row)[],
  stages: readonly Stage[],
  others: (collection: string) => readonly Stored[],
): Row[] {
  const text = JSON.stringify(stages);
  const forbidden = FORBIDDEN.find((name) => text.includes(`"${name}"`) && holdsKey(stages, name));
  if (forbidden)
    throw unprocessable(`查询只能读取数据，不允许 ${forbidden} / A query only reads: ${forbidden} is not allowed`);

  const withKeys = text.includes('_id');
  const keyed = (list: readonly (Stored | Row)[]) =>
    (withKeys ? list.map((one) => ({ _id: one.id, ...one })) : [...list]) as unknown as Row[];
  const run = () =>
    aggregate(keyed(documents), choosingIn(stages) === stages.length ? [...stages] : withCopies(stages), {
      collectionResolver: (name: string) => keyed(others(name)),
    });
  try {
    return withinLimit(run);
  } catch (error) {
    if (error instanceof Refusal) throw error;
    throw unprocessable(`查询有误：${(error as Error).message} / The query is faulty`);
  }
}

const LONGEST = 3000;
const place = createContext({});
const script = new Script('run()');

/**
 * Ends what only reads when it takes too long: nobody else is answered meanwhile. With several goes it begins anew as long as
 * more and more of what it needs is kept.
 */
export function withinLimit<T>(run: () => T, goes = 1, longest = LONGEST): T {
  const keptBefore = keptSoFar();
  try {
    return script.runInContext(Object.assign(place, { run }), { timeout: longest }) as T;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ERR_SCRIPT_EXECUTION_TIMEOUT') throw error;
    if (goes > 1 && keptSoFar() > keptBefore) return withinLimit(run, goes - 1, longest);
    throw unprocessable('查询超时，请缩小范围 / The query takes too long: please narrow it');
  }
}

/** What the pipelines of a collection may join: the collections beside it, and none of the server's own. */
export function joinable(collection: string, all: (name: string) => readonly Stored[]) {
  return (name: string) => {
    if (name.startsWith('_')) throw forbidden();
    return all(inSpace(spaceOf(collection), name));
  };
}

/**
 * Puts the bound values in the places of a stored pipeline that are marked "$$:" and a name. A place without a value
 * leaves its entry out of a list and finds nothing where a field is compared with it.
 */
export function bindValues(stages: readonly Stage[], values: Row): Stage[] {
  const bound = bind(stages, values, false) as (Stage | null)[];
  return bound.filter((stage): stage is Stage => stage !== null && !('$match' in stage && stage.$match === null));
}

const ABSENT = Symbol('absent');

function bind(part: unknown, values: Row, isExpression: boolean): unknown {
  if (typeof part === 'string' && part.startsWith('$$:')) {
    const value = values[part.slice(3)];
    if (value === undefined || value === null) return ABSENT;
    // Where the query language computes, a text that begins with "$" would be read as the name of a field.
    return isExpression && typeof value === 'string' ? { $literal: value } : value;
  }
  if (Array.isArray(part)) return part.map((one) => bind(one, values, isExpression)).filter((one) => one !== ABSENT);
  if (typeof part !== 'object' || part === null) return part;
  const entries = Object.entries(part).map(([key, value]): [string, unknown] => {
    const computes = key === '$match' ? false : isExpression || key === '$expr' || COMPUTING_STAGES.has(key);
    const result = bind(value, values, computes);
    return [key, result === ABSENT ? null : result];
  });
  // "and" or "or" over nothing is no condition at all.
  return Object.fromEntries(
    entries.filter(([key, value]) => !((key === '$and' || key === '$or') && Array.isArray(value) && !value.length)),
  );
}

const COMPUTING_STAGES = new Set(['$project', '$addFields', '$set', '$group', '$replaceRoot', '$replaceWith']);

function holdsKey(part: unknown, name: string): boolean {
  if (Array.isArray(part)) return part.some((one) => holdsKey(one, name));
  if (typeof part !== 'object' || part === null) return false;
  return Object.entries(part).some(([key, value]) => key === name || holdsKey(value, name));
}
