/** What the workflow engine keeps. The collections are its own: everybody else asks the engine. */
import type { Store, Stored } from '@backend/server/contract';
import { allBy, firstBy, oncePerList } from '@backend/store/finding';
import type { Agency as TaskAgency } from '@/workflow/calls';

export interface Process {
  id: string;
  /** The number that users read. */
  number: string;
  /** Of its definition. */
  key: string;
  creatorId: string;
  startedAt: string;
  endedAt?: string;
  state: string;
  /** A copy of the process context, as texts. */
  attributes: Record<string, string>;
  /** Who has the customers now of whoever handed them over while it was running. */
  heirs?: Readonly<Record<string, string>>;
}

/** Somebody who may take a work item, in the place of somebody else or for themselves. */
export interface Taker {
  id: string;
  standsFor?: string;
}

/** One station of one process as somebody works on it. Those of a process stand in the order in which they began. */
export interface WorkItem {
  id: string;
  processId: string;
  act: number;
  /** A copy or a question is beside the process, which doesn't wait for it. */
  kind: 'step' | 'copy' | 'question';
  /** Shared by all that began at the same moment: the process goes on when the last of them is done. */
  group: string;
  /** The group whose end began this one. */
  after?: string;
  takers: readonly Taker[];
  /** Whoever opened it first. */
  holderId?: string;
  state: string;
  startedAt: string;
  endedAt?: string;
  /** The units that are complete. */
  done: readonly string[];
  attributes: Record<string, string>;
  /** It came back from a later station. */
  isReturned?: boolean;
  /** Where it goes next, whatever the definition says: the sender wants it back. */
  goesTo?: { act: number; userIds: readonly string[]; decided?: string };
  /** The id of the operation that ended it. */
  operation?: string;
  /** To whom it was sent back, and why. */
  sentBack?: { to: string; advice: string };
  question?: { text: string; askedAt: string };
}

/** Of one work item, and of one kind: the station's own, or that of a review. */
export interface Opinion {
  id: string;
  itemId: string;
  processId: string;
  byId: string;
  opinion: string;
  agree: string;
  workDate: string;
  [more: string]: unknown;
}

export interface Agency extends TaskAgency {
  modifyTimeStr: string;
}

function table<T extends { id: string }>(collection: string) {
  const recordOf = ({ id, content }: Stored) => ({ ...content.formData, id }) as T;
  const byProcess = allBy(({ content }) => content.formData.processId);
  return {
    all: (store: Store): T[] => store.all(collection).map(recordOf),
    ofProcess: (store: Store, processId: string): T[] => byProcess(store.all(collection), processId).map(recordOf),
    find(store: Store, id: string): T | undefined {
      const document = store.find(collection, id);
      return document && ({ ...document.content.formData, id: document.id } as T);
    },
    put(store: Store, record: T): T {
      const { id, ...formData } = record;
      store.put(collection, { id, content: { formData } });
      return record;
    },
    remove: (store: Store, ids: readonly string[]) => store.remove(collection, ids),
  };
}

export const processes = table<Process>('_process');
export const workItems = table<WorkItem>('_work_item');
export const opinions = table<Opinion>('_opinion');
export const agencies = table<Agency>('_agency');

export const itemsOf = (store: Store, processId: string): WorkItem[] => workItems.ofProcess(store, processId);

export const isOpen = ({ state }: { state: string }): boolean => state.startsWith('open.');

/** Where a process waits; copies and questions hold nothing up. */
export const openSteps = (store: Store, processId: string): WorkItem[] =>
  itemsOf(store, processId).filter((item) => item.kind === 'step' && isOpen(item));

const running = oncePerList((records) => records.filter(({ content }) => content.flowState === 'R'));

/** What the running processes know of their business. */
export const runningRecords = (store: Store): readonly Stored[] => running(store.all('flow_business_record'));

const byNumber = firstBy(({ content }) => content.formData.number);

/** Users type the number; records and screens know the id. */
export const findProcess = (store: Store, idOrNumber: string): Process | undefined =>
  processes.find(store, idOrNumber) ?? processes.find(store, byNumber(store.all('_process'), idOrNumber)?.id ?? '');

/** Whether it waits for this user, alone or among others. */
export const isFor = ({ holderId, takers }: WorkItem, userId: string): boolean =>
  holderId ? holderId === userId : takers.some(({ id }) => id === userId);
