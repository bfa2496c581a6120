/** Which rows a stored chart draws: those of its template, or those that its template's query finds on the server. */
import type { DocumentSchema } from '@/admin/templates/types';
import { type Stage, strict } from '@/core/documents';
import { findPropToValue, findPropValue } from '@/core/expressions';

export type Row = Record<string, unknown>;

/** The list whose rows a chart is about: all conditions by which these were found. */
export interface QueryListInfo {
  conditions: readonly { $match?: object }[];
}

interface Found {
  /** Nothing where the answer has no list of rows: the template's own ones stay. */
  rows?: readonly Row[];
  /** How many there are beyond those. */
  missing: number;
}

const PAGE_SIZE = 1000;
/** More would take longer than anybody looks at a chart; what it leaves out is told. */
const MOST_PAGES = 20;

export async function rowsOfChart(code: string, schema: DocumentSchema, info?: QueryListInfo): Promise<Found> {
  const { datasource, serviceName, collectionName = '', command, apiConfig } = schema.listSchema ?? {};
  if (!datasource) return { missing: 0 };
  const kvMap: Row = {};
  const bound: unknown = typeof command === 'string' ? JSON.parse(command) : structuredClone(command);
  findPropToValue(bound, { whereCondition: whereOf(info?.conditions ?? []) }, kvMap);
  const place = apiConfig?.queryList?.dataSourceLocation || 'content';

  const rows: Row[] = [];
  let missing = 0;
  for (let current = 1; current <= MOST_PAGES; current++) {
    const page = await strict.getDocumentsBySchemaCode<Row>({
      serviceName: serviceName || 'archive',
      collectionName,
      schemaCode: code,
      bodyObject: { kvMap },
      pagination: { current, pageSize: PAGE_SIZE },
    });
    const found = findPropValue(page, place);
    if (!Array.isArray(found)) return { missing: 0 };
    rows.push(...(found as Row[]));
    // Not every answer says how many there are: then these are all.
    missing = Math.max(0, (page.totalElements ?? 0) - current * PAGE_SIZE);
    if (!missing) break;
  }
  return { rows, missing };
}

/** All conditions of the list as a single stage, which a stored query takes as "$$:whereCondition". */
function whereOf(conditions: readonly { $match?: object }[]): Stage {
  const tests = conditions.map(({ $match = {} }) => $match);
  const names = tests.flatMap(Object.keys);
  // Side by side, of two conditions on one field only the later would count.
  const isPlain = new Set(names).size === names.length;
  return { $match: isPlain ? Object.assign({}, ...tests) : { $and: tests } };
}
