/** The work lists, with search and paging. The newest stand first. */
import { isRecord } from '@backend/server/calls';
import { get, isNil } from 'lodash-es';
import { idsIn } from '@/core/values';
import type { ListedProcess, Rows } from '@/workflow/calls';
import { taskguideConstants as words } from '@/workflow/constants';
import { stationOf } from './definitions';
import { type DescribedItem, listItem, listProcess } from './describe';
import { type Acting, heirOf } from './people';
import { isFor, isOpen, itemsOf, type Process, processes, type WorkItem, workItems } from './records';

type Query = Record<string, unknown>;

/** The work that waits for the user. */
export function toDo(acting: Acting, query: Query): Rows<DescribedItem> | null {
  const { store, user } = acting;
  const items = workItems.all(store).filter((item) => isOpen(item) && isFor(item, user.id));
  return found(query, items, (item) => rowsOf(acting, [item], true));
}

export function rowsOf(acting: Acting, items: readonly WorkItem[], isRunning = false): DescribedItem[] {
  return items.flatMap((item) => {
    const process = processes.find(acting.store, item.processId);
    return process ? listItem(acting, process, item, isRunning) : [];
  });
}

/** Processes in which the user, or whoever had the customer before, has done something: those that still run, or have ended. */
export function passed(acting: Acting, query: Query, isRunning: boolean): Rows<ListedProcess> | null {
  const { store, user } = acting;
  // Of what the user was only told there is a list of its own.
  const wanted = isRecord(query.conditions) && query.conditions.queryCopyWorkItemFlag === '1' ? 'copy' : 'step';
  const hasPassed = ({ holderId = '', processId, act, state, kind }: WorkItem) => {
    if (kind !== wanted || isOpen({ state }) || state === words.STATE_HIDDEN) return false;
    if (holderId === user.id) return true;
    const process = processes.find(store, processId);
    return Boolean(
      process?.heirs?.[holderId] && heirOf(store, stationOf(process.key, act), process, holderId) === user.id,
    );
  };
  const own = new Set(
    workItems
      .all(store)
      .filter(hasPassed)
      .map(({ processId }) => processId),
  );
  const isWanted = (process: Process) => own.has(process.id) && isOpen(process) === isRunning;
  return listProcesses(acting, query, isWanted);
}

export function listProcesses(
  acting: Acting,
  query: Query,
  isWanted: (process: Process) => boolean,
): Rows<ListedProcess> | null {
  const rows = processes.all(acting.store).filter(isWanted);
  return found(query, rows, (process) => [listProcess(acting, process)]);
}

/** The steps of a process as its progress shows them. */
export const progressOf = (acting: Acting, process: Process): DescribedItem[] =>
  rowsOf(
    acting,
    itemsOf(acting.store, process.id).filter(({ state, kind }) => kind === 'step' && state !== words.STATE_HIDDEN),
  );

type Row = DescribedItem | ListedProcess;

/** The page that is asked for of the rows that meet its conditions. Without any, only that page is described. */
function found<R, T extends Row>(query: Query, records: readonly R[], rowsOf: (record: R) => T[]): Rows<T> | null {
  const conditions = Object.entries(isRecord(query.conditions) ? query.conditions : {}).filter(asks);
  if (conditions.length) {
    const rows = records.flatMap(rowsOf);
    return pageOf(
      query,
      rows.filter((row) => conditions.every(([name, wanted]) => holds(row, name, wanted))),
    );
  }
  const page = pageOf(query, records);
  return page && { ...page, dataArray: page.dataArray.flatMap(rowsOf) };
}

export function pageOf<T>({ pageSize, currentPage }: Query, rows: readonly T[]): Rows<T> | null {
  if (!rows.length) return null;
  const size = Number(pageSize) || 10;
  const start = (Math.max(Number(currentPage) || 1, 1) - 1) * size;
  return { dataArray: rows.toReversed().slice(start, start + size), count: rows.length };
}

/** A condition without a value asks for nothing. Copies are always among the work. */
const asks = ([name, wanted]: [string, unknown]): boolean =>
  !isNil(wanted) && wanted !== '' && name !== 'queryCopyWorkItemFlag';

function holds(row: Row, name: string, wanted: unknown): boolean {
  const process = 'processInstanceEntity' in row ? row.processInstanceEntity : row;
  if (name === 'Process.procDefid') return idsIn(wanted).includes(process.processDefinitionId ?? '');
  const attribute = /^procAttr\((.+)\)$/.exec(name)?.[1] ?? name;
  const value = {
    'Process.Name': process.name,
    'creator.name': process.creator.name,
  }[attribute];
  const isIn = (text: unknown) =>
    String(text ?? '')
      .toLowerCase()
      .includes(String(wanted).trim().toLowerCase());
  // English pages show customers by their English names.
  const english = attribute === 'custName' && process.attributes.custEnName;
  return isIn(value ?? get(row, attribute) ?? process.attributes[attribute]) || (Boolean(english) && isIn(english));
}
