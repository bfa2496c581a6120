/**
 * Reads data through pipelines that the client sends, and through queries that are kept here under a code. A stored query
 * is a file `queries/<collection>.<code>.ts` of its area with an export `query`; a list or form template brings its own in its
 * schema. Stored statements without a collection are called `statements.<code>.ts`. Totals of a list that aren't the sums of
 * its rows are an export `totals` beside its query.
 *
 * A query that looks past what its caller sees, at `internals`, answers the staff only, unless `callers` says otherwise.
 */
import {
  bodyOf,
  collection,
  forbidden,
  isRecord,
  nameBeside,
  pageOf,
  unprocessable,
  value,
  writable,
} from '@backend/server/calls';
import { isAmong } from '@backend/server/collectionRules';
import type { Call, Routes, Stage, Stored, StoredQuery, TotalsOfQuery, Who } from '@backend/server/contract';
import { withEnglishNames } from '@backend/server/customers';
import { visibleTo } from '@backend/server/visibility';
import { get } from 'lodash-es';
import type { Page } from '@/core/documents/types';
import { sumOf } from '@/core/money';
import { bindValues, runPipeline, withinLimit } from '../pipelines';
import { findTemplate, save, withFields } from '../versions';

type Row = Record<string, unknown>;
type Ask = (call: Call) => Row[] | Page<Row>;

export const callers = 'everybody';

export const routes: Routes = {
  ...answers('command', sent),
  ...answers('config', (call) => stored(call, value(call, 'configCode')), inBothLanguages),
  ...answers('refData', (call) => stored(call, `${value(call, 'schemaCode')}-${value(call, 'key')}`, ofReference)),
  ...answers('home', (call) => stored(call, `${value(call, 'schemaCode')}-${value(call, 'key')}`, ofReference)),
  ...answers('field', (call) => stored(call, `${value(call, 'schemaCode')}-${value(call, 'field')}`, ofField)),
  ...answers('query', rowsOfList, inBothLanguages),
  'POST /api/:service+/data/page/queryWithSum': (call) => {
    const rows = listOf(rowsOfList(call));
    const page = pageOf(call, rows);
    const own = ownTotals.get(codeOf(call, value(call, 'schemaCode')));
    const totals = own ? own(rows, call) : totalsOf(rows, bodyOf(call).totalUpFields);
    return { ...page, content: inBothLanguages(call, page.content), ...totals };
  },

  'POST /api/archive/userDefined/query': (call) => statement(call, value(call, 'key')),
  'POST /api/archive/userDefined/update': (call) => statement(call, value(call, 'key')),
  'POST /api/:service+/sql/commonQuery': (call) => statement(call, value(call, 'code'), rowsOfTable),
  'POST /api/:service+/sql/commonUpdate': (call) => statement(call, value(call, 'code'), updateRow),
};

/** The first query of a day works out what all others find kept: that may take longer. */
const GOES = 5;

/** What a partner may see is found out on the way: a go that begins anew must not trust what was left half done. */
const begunAnew = (call: Call): Call => ({ ...call, store: visibleTo(call, call.internals.store) });

interface QueryFile {
  query: StoredQuery;
  totals?: TotalsOfQuery;
  callers?: Who;
}

const queries = new Map<string, StoredQuery>();
const ownTotals = new Map<string, TotalsOfQuery>();
const files = import.meta.glob<QueryFile>('/backend/**/queries/*.ts', { eager: true });
for (const [file, { query, totals, callers: who = 'staff' }] of Object.entries(files)) {
  const name = file.replace(/.*\/(.*)\.ts$/, '$1');
  if (queries.has(name)) throw new Error(`the stored query "${name}" is there twice`);
  queries.set(name, (values, call) => query(values, isAmong(call.user, who) ? call : withoutInternals(call)));
  if (totals) ownTotals.set(name, totals);
}

const codeOf = (call: Call, code: string) => `${nameBeside(collection(call))}.${code}`;

const withoutInternals = (call: Call): Call =>
  Object.create(call, {
    internals: {
      get() {
        throw forbidden();
      },
    },
  });

/** The same query as one row, as a page and as a list. `completed` adds to the rows that are answered, and to no others. */
function answers(kind: string, ask: Ask, completed = (_: Call, rows: Row[]): Row[] => rows): Routes {
  return {
    [`POST /api/:service+/data/single/${kind}`]: (call: Call) => completed(call, listOf(ask(call)).slice(0, 1))[0],
    [`POST /api/:service+/data/page/${kind}`]: (call: Call) => {
      const found = ask(call);
      const page = Array.isArray(found) ? pageOf(call, found) : found;
      return { ...page, content: completed(call, page.content) };
    },
    [`POST /api/:service+/data/${kind}`]: (call: Call) => ({ content: completed(call, listOf(ask(call))) }),
  };
}

function rowsOfList(call: Call): Row[] | Page<Row> {
  return stored(call, value(call, 'schemaCode'), ofList);
}

function inBothLanguages({ internals }: Call, rows: Row[]): Row[] {
  return withEnglishNames(internals.store, rows);
}

const listOf = (found: Row[] | Page<Row>): Row[] => (Array.isArray(found) ? found : found.content);

function sent(call: Call): Row[] {
  const { command } = bodyOf(call);
  if (!Array.isArray(command)) throw unprocessable('查询没有步骤 / The query has no stages');
  return call.store.aggregate(collection(call), command as Stage[]);
}

/** Runs the query kept under a code; `ofTemplate` finds it in the template that the request names. */
function stored(call: Call, code: string, ofTemplate?: (call: Call, template: Stored) => unknown): Row[] | Page<Row> {
  const name = collection(call);
  const query = queries.get(codeOf(call, code));
  const template = ofTemplate && findTemplate(call.store, value(call, 'schemaCode'));
  const more = bodyOf(call).appendWhereCondition;
  const appended = Array.isArray(more) ? (more as Stage[]) : [];

  if (query) {
    const found = withinLimit(() => query(boundValues(call), begunAnew(call)), GOES);
    if (isPipeline(found)) return call.store.aggregate(found.collection ?? name, [...found.stages, ...appended]);
    return Array.isArray(found) && appended.length ? runPipeline(found, appended, () => []) : found;
  }
  if (!ofTemplate || !template) {
    throw unprocessable(`集合“${name}”没有编码为“${code}”的查询 / "${name}" has no stored query "${code}"`);
  }
  const stages = stagesOf(ofTemplate(call, template), code);
  return call.store.aggregate(name, [...bindValues(stages, boundValues(call)), ...appended]);
}

type Pipeline = { collection?: string; stages: Stage[] };

const isPipeline = (found: ReturnType<StoredQuery>): found is Pipeline => 'stages' in found;

/** A list template may keep several queries, `command`, `command1`, `command2`; the mode names the one that runs. */
const ofList = ({ query }: Call, template: Stored) => {
  const mode = query.get('mode') ?? '';
  return get(template, ['content', 'schema', 'listSchema', /^command\d+$/.test(mode) ? mode : 'command']);
};

const ofReference = (call: Call, template: Stored) =>
  get(template, ['content', 'schema', 'refData', value(call, 'key'), 'params', 'command']);

const ofField = (call: Call, template: Stored) => {
  const field = ['content', 'schema', 'properties', value(call, 'field')];
  return get(template, [...field, 'uiSchema', 'uiWidget', 'uiConfig', 'command']);
};

/** A template keeps its pipeline as JSON text or as a record; without one the query is the whole collection. */
function stagesOf(kept: unknown, code: string): Stage[] {
  if (!kept) return [];
  try {
    const command: unknown = typeof kept === 'string' ? JSON.parse(kept) : kept;
    const stages = isRecord(command) ? command.command : command;
    if (Array.isArray(stages)) return stages as Stage[];
  } catch {
    // Reported below, like a pipeline of another shape.
  }
  throw unprocessable(`模板查询“${code}”格式不正确 / The query "${code}" of the template is malformed`);
}

/** The bound values by their names, without the "$$:" that marks their places. */
function boundValues(call: Call): Row {
  const { kvMap } = bodyOf(call);
  const values: Row = isRecord(kvMap) ? kvMap : {};
  return Object.fromEntries(Object.entries(values).map(([key, bound]) => [key.replace(/^\$\$:/, ''), bound]));
}

/** Totals of all rows, by field path. */
function totalsOf(rows: Row[], fields: unknown): Row {
  const paths = Array.isArray(fields) ? (fields as string[]) : [];
  return Object.fromEntries(
    paths.map((path) => {
      // Of a hundred thousand rows, a field is read much faster than a path.
      const isField = !path.includes('.');
      const amountOf = (row: Row) => {
        const amount = Number(isField ? row[path] : get(row, path));
        return Number.isFinite(amount) ? amount : 0;
      };
      return [path, sumOf(rows, amountOf)];
    }),
  );
}

type General = (call: Call, table: string) => unknown;

/** Runs a stored statement. Every table also has a general one, under its own name. */
function statement(call: Call, code: string, general?: General): unknown {
  const query = queries.get(`statements.${code}`);
  if (!query) {
    if (general && isTable(call, code)) return general(call, code);
    throw unprocessable(`没有编码为“${code}”的语句 / There is no statement "${code}"`);
  }
  // Values without names stand under their places: "0", "1".
  const found = withinLimit(() => query({ ...(call.body as object) }, call));
  return isPipeline(found) ? call.store.aggregate(found.collection ?? code, found.stages) : found;
}

/** An empty table is known by the template that describes it. */
const isTable = ({ store }: Call, name: string) =>
  store.all(name).length > 0 || store.all('sys_template').some(({ content }) => content.collectionName === name);

const rowsOfTable: General = (call, table) => {
  const wanted = Object.entries(bodyOf(call));
  const rows = call.store.all(collection(call, table)).map(({ id, content }): Row => ({ ...content.formData, id }));
  return rows.filter((row) => wanted.every(([column, one]) => row[column] === one));
};

const updateRow: General = (call, table) => {
  const { id, ...columns } = bodyOf(call);
  const name = writable(call, table);
  const row = typeof id === 'string' ? call.store.find(name, id) : undefined;
  if (!row) return false;
  save(call.store, name, withFields(row, columns), call.user.id);
  return true;
};
