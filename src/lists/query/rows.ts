/**
 * Where the rows of a list come from, in this order: rows that the screen gives, a stored query that it names, an
 * address in the template, the documents of an earlier step, and else the template's own query.
 */
import { get, isPlainObject, set } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import { type FormValues, type Pager, type QueryBody, rowsOf, type Stage, strict } from '@/core/documents';
import { findPropToValue, scopeOf } from '@/core/expressions';
import { readConfigured } from '@/core/request';
import { generateDataIndexesInSchema, placeOf } from '@/engine/columns/columnFields';
import type { ListRow, PageRecord, QueryListHandle, QueryListProps, QueryOptions, StoredQueryCall } from '../contract';
import { documentsOf, looksBack } from './documents';
import { fixedStages, type Search } from './search';

export interface RowsQuery {
  list: QueryListHandle & { readonly storedCommand?: unknown };
  schema: DocumentSchema;
  serviceName: string;
  search: Search;
  /** Fixed conditions and the order of the rows. */
  stages: Stage[];
  /** The first page asked for, and how many pages from there. */
  pager: Pager;
  preloadPageCount: number;
  options: QueryOptions;
}

export interface Answer {
  rows: ListRow[];
  page: PageRecord;
  /** These are all rows there are, so the pager moves within them. */
  isWhole?: boolean;
  /** The totals, as a row of their own. */
  sums?: ListRow;
}

const roads = [givenRows, storedQuery, configuredAddress, earlierDocuments, ownQuery];

export async function readRows(query: RowsQuery): Promise<Answer> {
  for (const road of roads) {
    const answer = await road(query);
    if (answer) return answer;
  }
  return { rows: [], page: {}, isWhole: true };
}

async function givenRows({ list: { props }, options }: RowsQuery): Promise<Answer | undefined> {
  const { onQuery, initListData, queryFromFormData, readonlyPage } = props;
  if (onQuery) return whole(await onQuery(options));
  if (initListData) return whole(typeof initListData === 'function' ? await initListData() : initListData);
  // A field that keeps the rows of its list shows what was stored; searching anew asks the server.
  const isKept = options.didMountFlag || (readonlyPage && !options.otherQuestionFlag);
  const kept = isKept ? queryFromFormData?.() : undefined;
  return Array.isArray(kept) && kept.length ? whole(kept as ListRow[]) : undefined;
}

const whole = (rows: ListRow[] | undefined): Answer => ({
  rows: rows ?? [],
  page: { totalElements: rows?.length ?? 0 },
  isWhole: true,
});

/** Only the template's own query can be asked for several pages at once; others bring them as one long page. */
const asOnePage = ({ pager: { current, pageSize }, preloadPageCount }: RowsQuery): Pager => ({
  current: (current - 1) / preloadPageCount + 1,
  pageSize: pageSize * preloadPageCount,
});

async function storedQuery(query: RowsQuery): Promise<Answer | undefined> {
  const { list, search, stages, serviceName } = query;
  const call: StoredQueryCall | undefined = await list.props.getDocumentsBySqlCodeParamObject?.();
  if (!call) return undefined;
  const values = Object.entries(search.queryFormData).map(([name, value]) => [`$$:${name}`, value]);
  const bodyObject = {
    appendWhereCondition: [...search.whereCondition.arrayObj, ...stages],
    ...call.bodyObject,
    kvMap: { ...Object.fromEntries(values), ...call.bodyObject?.kvMap },
  };
  return paged(
    await strict.getDocumentsBySqlCode<ListRow>({ serviceName, ...call, bodyObject, pagination: asOnePage(query) }),
  );
}

async function configuredAddress(query: RowsQuery): Promise<Answer | undefined> {
  const { list, schema, search } = query;
  const { url, method = 'GET', dataSourceLocation = '' } = schema.listSchema?.apiConfig?.queryList ?? {};
  if (!url) return undefined;
  const values = { ...search.queryFormData, ...fixedValues(list.props), ...asOnePage(query) };
  const reply = await readConfigured(url, method, values);
  const found: unknown = dataSourceLocation ? get(reply, dataSourceLocation) : reply;
  const holder = [found, reply, get(reply, 'data')].find(
    (one) => isPlainObject(one) && 'totalElements' in (one as object),
  );
  const rows = rowsOf<ListRow>(found);
  return holder ? { rows, page: holder as PageRecord } : whole(rows);
}

/** Who looks back at a work item sees the documents as they were then. */
async function earlierDocuments(query: RowsQuery): Promise<Answer | undefined> {
  const { list, search, stages } = query;
  if (list.props.disableHistoryData || !looksBack(list)) return undefined;
  const documents = await documentsOf({ ...placeOfDocuments(query), list, condition: fixedValues(list.props) });
  // The history can only be asked for equal values; what else is searched for is sorted out here.
  const { aggregate } = await import('mingo');
  const found = aggregate(documents, [...search.whereCondition.arrayObj, ...stages], { scriptEnabled: false });
  return whole(found as ListRow[]);
}

/** The values that the screen wants the rows to have, by field, for services that know no conditions. */
function fixedValues({ condition, searchFactors = [] }: QueryListProps): FormValues {
  const equal = searchFactors
    .filter(({ operation, as = 'is' }) => (operation ?? as) === 'is')
    .map(({ conditionKey, conditionValue }) => [conditionKey.replace(/^content\.formData\./, ''), conditionValue]);
  return { ...Object.fromEntries(equal), ...condition };
}

/** What a list asks for beside its search. When this changes, its rows are no answer any more. */
export function questionOf({ state }: QueryListHandle, props: QueryListProps, search: Search): unknown {
  const command = props.getCommand?.() ?? state.schema?.listSchema?.command;
  const isBound = /"\$\$?:/.test(typeof command === 'string' ? command : JSON.stringify(command ?? ''));
  const scope = isBound && scopeOf({ ...props.appendData, props, state, ...search });
  return [fixedStages(props), scope ? findPropToValue(parsed(command), scope) : command];
}

async function ownQuery(query: RowsQuery): Promise<Answer> {
  const { list, schema, stages, pager, preloadPageCount } = query;
  const { listSchema = {} } = schema;
  const place = placeOfDocuments(query);
  const command = parsed(list.props.getCommand?.() ?? listSchema.command);
  const { kvMap, conditions } = bind(command, query);
  const further = [...conditions, ...stages];

  const variant = commandName(query);
  if (!variant) {
    const pipeline = Array.isArray(command) ? (command as Stage[]) : ((get(command, 'command') ?? []) as Stage[]);
    return paged(
      await strict.getDocumentsByMongoSql<ListRow>({
        ...place,
        command: { command: [...pipeline, ...further] },
        pagination: asOnePage(query),
      }),
    );
  }

  const bodyObject: QueryBody = { kvMap, ...(further.length && { appendWhereCondition: further }) };
  const totalUpFields = listSchema.totalUpFields?.map((name) => totalledPath(name, schema));
  const page = await strict.getDocumentsBySchemaCode<ListRow>({
    ...place,
    schemaCode: list.props.queryCode,
    bodyObject,
    pagination: pager,
    preloadPageCount,
    ...(variant !== 'command' && { mode: variant }),
    ...(totalUpFields?.length && { withSum: true, totalUpFields }),
  });
  return { ...paged(page), ...(totalUpFields?.length && { sums: sumsRow(page, totalUpFields) }) };
}

const paged = (page: { content: ListRow[]; totalElements: number }): Answer => ({ rows: page.content, page });

function placeOfDocuments({ list, schema, serviceName }: RowsQuery) {
  const { listSchema } = schema;
  const own = list.state.template?.content.collectionName;
  const configured = listSchema?.datasource ? listSchema : undefined;
  return {
    serviceName: configured?.serviceName ?? serviceName,
    collectionName: list.props.getCollectionName?.() ?? configured?.collectionName ?? own ?? '',
  };
}

/**
 * Under which name the server keeps the query that the list holds: its template may have several, between which screens
 * switch. A query that a screen made itself has no name and is sent as it is.
 */
function commandName({ list, schema: { listSchema = {} } }: RowsQuery): string | undefined {
  if (list.props.getCommand) return undefined;
  const { command } = listSchema;
  if (!command || command === list.storedCommand) return 'command';
  return Object.keys(listSchema).find((key) => /^command\d+$/.test(key) && listSchema[key] === command);
}

function parsed(command: unknown): unknown {
  return typeof command === 'string' ? (JSON.parse(command) as unknown) : structuredClone(command);
}

/** The values for the query's "$$:" places, and the conditions that have no place there and go behind it. */
function bind(command: unknown, { list, search }: RowsQuery) {
  const { whereCondition } = search;
  const kvMap: Record<string, unknown> = {};
  const { props, state } = list;
  findPropToValue(command, scopeOf({ ...props.appendData, props, state, ...search }), kvMap);
  const placed = new Set<unknown>();
  for (const name of Object.keys(kvMap)) {
    const [, root, field = ''] =
      name.match(/^\$\$:(whereCondition\.mapObj|whereCondition|queryFormData)\b\.?(\w*)/) ?? [];
    if (root === 'whereCondition') return { kvMap, conditions: [] };
    if (root) placed.add(whereCondition.mapObj[field]);
  }
  const conditions = whereCondition.arrayObj.filter((stage) => !placed.has(stage) && !placed.has(stage.$match));
  return { kvMap, conditions };
}

/** Totals are configured by field, and asked for by the field's place in a row. */
function totalledPath(name: string, schema: DocumentSchema): string {
  const column = generateDataIndexesInSchema(schema).find((field) => field.name === name);
  return column?.dataIndex ?? (schema.properties?.[name] ? placeOf(name, schema.properties[name]) : name);
}

function sumsRow(page: Record<string, unknown>, paths: readonly string[]): ListRow {
  const row: ListRow = { _sum: true };
  for (const path of paths) set(row, path, page[path]);
  return row;
}
