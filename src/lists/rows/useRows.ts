/** Rows that a service answers page by page. */
import { useCallback, useEffect, useRef, useState } from 'react';
import { renewAfterFailure } from '@/core/request';

export type Conditions = Record<string, string>;

export interface RowsQuery {
  currentPage: number;
  pageSize: number;
  conditions: Conditions;
}

export interface RowsOfPage<R> {
  dataArray: readonly R[];
  /** How many there are on all pages. */
  count: number;
}

export type ReadRows<R> = (query: RowsQuery) => Promise<RowsOfPage<R>>;

/** For services that answer with all rows at once. */
export const inPages =
  <R>(readAll: (conditions: Conditions) => Promise<readonly R[]>): ReadRows<R> =>
  async ({ currentPage, pageSize, conditions }) => {
    const all = await readAll(conditions);
    return { dataArray: all.slice((currentPage - 1) * pageSize, currentPage * pageSize), count: all.length };
  };

interface Shown<R> {
  query: RowsQuery;
  /** Unknown until the first answer. */
  rows?: readonly R[];
  total: number;
  isReading: boolean;
  /** Why the newest question has no answer. */
  failure?: unknown;
}

export interface ShownRows<R> extends Shown<R> {
  /** The user looks for something, beyond what the list always asks for. */
  isSearched: boolean;
  /** Asks with other conditions, another page, or, without a change, once more. */
  ask(change?: Partial<RowsQuery>): Promise<void>;
  /** The next page, below the rows that are there. */
  more(): Promise<void>;
  /** Brings what is on show up to date, without a sign that it does. */
  renew(): Promise<void>;
}

/** What of a list is on show. Only the newest question fills it, and its rows keep the order of their pages. */
export function useRows<R extends { id: string }>(
  read: ReadRows<R>,
  first: Pick<RowsQuery, 'conditions' | 'pageSize'>,
): ShownRows<R> {
  const [shown, setShown] = useState<Shown<R>>({ query: { currentPage: 1, ...first }, total: 0, isReading: true });
  const current = useRef(shown);
  const reading = useRef<Promise<void>>(undefined);
  const change = useCallback((to: Partial<Shown<R>>) => {
    current.current = { ...current.current, ...to };
    setShown(current.current);
  }, []);

  const request = useCallback(
    (query: RowsQuery, before?: readonly R[]) => {
      change({ query, isReading: true, failure: undefined });
      const isNewest = () => current.current.query === query;
      const answer = async (): Promise<void> => {
        try {
          const { dataArray, count } = await read(query);
          const last = Math.ceil(count / query.pageSize);
          // Rows were deleted, and the page with them.
          if (isNewest() && !dataArray.length && last > 0 && last < query.currentPage) {
            return await request({ ...query, currentPage: last });
          }
          if (isNewest()) change({ rows: joined(before, dataArray), total: count, isReading: false });
        } catch (failure) {
          console.error(failure);
          // The rows of another question would pass for the answer to this one.
          if (isNewest()) change({ rows: before, isReading: false, failure });
        }
      };
      reading.current = answer();
      return reading.current;
    },
    [read, change],
  );
  const ask = useCallback((to: Partial<RowsQuery> = {}) => request({ ...current.current.query, ...to }), [request]);
  const more = useCallback(async () => {
    const { query, rows = [], total, isReading, failure } = current.current;
    if (isReading) return reading.current;
    if (rows.length >= total) return;
    return request({ ...query, currentPage: query.currentPage + (failure ? 0 : 1) }, rows);
  }, [request]);
  const renew = useCallback(async () => {
    const { query, rows = [], isReading } = current.current;
    if (isReading) return;
    const { pageSize } = query;
    const pages = Math.ceil(rows.length / pageSize);
    const whole = pages > 1 ? { ...query, currentPage: 1, pageSize: pages * pageSize } : query;
    const answer = await read(whole).catch(console.error);
    // Nobody waits for it: what is on show stays when it fails, and gives way to what was asked meanwhile.
    if (!answer || current.current.query !== query || current.current.isReading) return;
    const currentPage = pages > 1 ? Math.max(1, Math.ceil(answer.dataArray.length / pageSize)) : query.currentPage;
    change({ query: { ...query, currentPage }, rows: answer.dataArray, total: answer.count });
  }, [read, change]);

  useEffect(() => {
    void ask();
  }, [ask]);
  useEffect(() => renewAfterFailure(renew), [renew]);
  const isSearched = Object.keys(shown.query.conditions).some((name) => !(name in first.conditions));
  return { ...shown, isSearched, ask, more, renew };
}

/** What ended meanwhile moves the later rows up, so that a page can begin with some of the last one. */
function joined<R extends { id: string }>(before: readonly R[] = [], page: readonly R[]): readonly R[] {
  const known = new Set(before.map(({ id }) => id));
  return [...before, ...page.filter(({ id }) => !known.has(id))];
}
