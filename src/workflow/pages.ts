/**
 * Finds what process definitions name: the page of a unit by its key, and the way in which an operation runs. The files
 * `units.ts` of all folders are read when the first task is opened.
 */
import { isModel } from '@/core/store';
import { isOperationEffect } from './models/taskguide';
import type { Operation } from './records';
import type { OperationPage, ProcessRecord, UnitPage } from './unitPage';

interface Member {
  units?: UnitPage[];
  operationPages?: OperationPage[];
  records?: ProcessRecord[];
}

const files = import.meta.glob<Member>('/src/**/units.{ts,tsx}');

export interface Pages {
  units: ReadonlyMap<string, UnitPage>;
  operations: ReadonlyMap<string, OperationPage>;
  records: readonly ProcessRecord[];
}

let reading: Promise<Pages> | undefined;

export function readPages(): Promise<Pages> {
  reading ??= Promise.all(Object.values(files).map((load) => load())).then((members) => ({
    units: byKey(members.flatMap(({ units = [] }) => units)),
    operations: byKey(members.flatMap(({ operationPages = [] }) => operationPages)),
    records: members.flatMap(({ records = [] }) => records),
  }));
  // Code that could not be loaded is asked for again.
  reading.catch(() => {
    reading = undefined;
  });
  return reading;
}

function byKey<T extends { key: string | readonly string[] }>(pages: readonly T[]): ReadonlyMap<string, T> {
  const table = new Map<string, T>();
  for (const page of pages) {
    for (const key of [page.key].flat()) {
      if (table.has(key)) throw new Error(`two pages claim the key "${key}"`);
      table.set(key, page);
    }
  }
  return table;
}

/** How an operation runs: the text of its `attributes.url` says so. */
export type Way =
  | { kind: 'effect'; type: string }
  | { kind: 'page'; page: OperationPage }
  | { kind: 'address'; path: string }
  /** Never sent: nobody knows what it would do. */
  | { kind: 'unknown'; url: string };

export function wayOf({ attributes }: Pick<Operation, 'attributes'>, { operations }: Pages): Way {
  const url = attributes.url ?? '';
  if (isOperationEffect(url)) return { kind: 'effect', type: `taskguide/${url}` };
  const [namespace = '', effect] = url.split('/');
  if (effect && isModel(namespace)) return { kind: 'effect', type: url };
  const page = operations.get(url);
  if (page) return { kind: 'page', page };
  const path = url.slice(url.indexOf('.') + 1);
  return url.includes('.') && path.startsWith('/') ? { kind: 'address', path } : { kind: 'unknown', url };
}
