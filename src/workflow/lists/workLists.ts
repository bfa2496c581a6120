/** The work lists: what each asks for, shows and does with a row. Desk and phone draw all of them from here. */
import { dispatch } from '@/core/store';
import type { Conditions, ReadRows } from '@/lists/rows/useRows';
import type { PageQuery } from '../calls';
import { HISTORY_TOP } from '../constants';
import { listedIn } from '../service';
import { type CardLines, type ColumnName, type Row, rowOfProcess, rowOfWorkItem } from './row';

export interface WorkList {
  path: string;
  title: readonly [chinese: string, english: string];
  read: ReadRows<Row>;
  /** Sent with every question, whatever is searched for. */
  always?: Conditions;
  columns: readonly ColumnName[];
  card: CardLines;
  /** What a row leads to: the task itself, or how far its process has come. */
  opens: 'task' | 'process';
  /** What the user has sent on can be taken back from here. */
  canRecall?: boolean;
  /** By this the workspace knows the list to which it leads back. */
  history: string;
}

const toDo = (param: PageQuery) => listedIn(dispatch({ type: 'taskguide/getQueryDataList', param }), rowOfWorkItem);

const underWay = (param: PageQuery) =>
  listedIn(dispatch({ type: 'taskguide/getUnClosedQueryDataList', param }), rowOfProcess);

const ended = async (query: PageQuery) => {
  const { data, ...reply } = await dispatch({
    type: 'taskguide/getPassClosedProcessList',
    ...query,
    taskGuideContextId: HISTORY_TOP,
    isQueryAbort: true,
  });
  return listedIn(Promise.resolve({ ...reply, data: data?.page }), rowOfProcess);
};

/** Of which the user was only told has a list of its own. */
const ONLY_TOLD = { queryCopyWorkItemFlag: '1' };

/** Processes that are over. */
const SHOWS_ENDED = {
  columns: ['customer', 'process', 'amount', 'number', 'startedBy', 'group', 'started', 'state'],
  card: [
    ['process', 'started'],
    ['group', 'startedBy'],
    ['number', 'amount'],
  ],
  opens: 'process',
} as const;

export const workLists = {
  toDo: {
    path: '/taskguide/workList',
    title: ['待办任务', 'To do'],
    read: toDo,
    always: ONLY_TOLD,
    columns: ['customer', 'process', 'amount', 'station', 'number', 'startedBy', 'arrived', 'state'],
    card: [
      ['process', 'arrived'],
      ['station', 'startedBy'],
      ['number', 'amount'],
    ],
    opens: 'task',
    history: 'notStarted',
  },
  underWay: {
    path: '/taskguide/passUnClosedWorkList',
    title: ['在办任务', 'Under way'],
    read: underWay,
    columns: ['customer', 'process', 'amount', 'station', 'holder', 'number', 'startedBy', 'started'],
    card: [
      ['process', 'started'],
      ['station', 'holder'],
      ['number', 'amount'],
    ],
    opens: 'process',
    canRecall: true,
    history: 'openRunning',
  },
  ended: {
    path: '/taskguide/passClosedWorkList',
    title: ['办结任务', 'Ended'],
    read: ended,
    ...SHOWS_ENDED,
    history: 'closed',
  },
  told: {
    path: '/taskguide/passClosedCopyWorkList',
    title: ['办结抄送', 'Ended copies'],
    read: ended,
    always: ONLY_TOLD,
    ...SHOWS_ENDED,
    history: 'closedCopy',
  },
} as const satisfies Record<string, WorkList>;
