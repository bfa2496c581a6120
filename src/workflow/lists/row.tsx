/** A row of the work lists: a task, or the process that it belongs to. */
import type { ReactNode } from 'react';
import { StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { PARTNERS } from '@/core/user';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import type { Card } from '@/lists/rows/CardList';
import type { AgentWorkItem, ListedProcess, ListedWorkItem } from '../calls';
import { type ContextId, isRunning } from '../records';
import { kindOfState, nameOfState } from '../states';

export interface Row {
  contextId: ContextId;
  id: string;
  /** The number of the process that users read. */
  number: string;
  customer: string;
  process: string;
  /** What is asked for. */
  amount?: number;
  /** Where it stands, and who has it. */
  station: string;
  /** What a colleague wants to know there, where that is all there is to do. */
  question?: string;
  holder: string;
  holderId: string;
  /** For whom the holder does it. */
  masters: string;
  startedBy: string;
  /** The organisation of whoever started it. */
  group: string;
  started: string;
  arrived: string;
  state: { name: string; code: string };
  /** The user can still take back what was sent on last. */
  isRecallable: boolean;
}

/** Some lists tell of the process in fields of their own, others in its record; what neither says leaves a cell empty. */
export const rowOfWorkItem = (item: AgentWorkItem & Partial<ListedWorkItem>): Row => {
  const { processInstanceEntity: process, state = '', parameters } = item;
  return {
    contextId: item.contextId ?? '',
    id: item.id,
    number: item.procId ?? process?.id ?? '',
    customer:
      englishNameIn(process?.attributes ?? item, 'custName') ?? item.custName ?? process?.attributes.custName ?? '',
    process: item.flowName ?? process?.name ?? '',
    amount: parameters.amount,
    station: item.name,
    question: parameters.question,
    holder: parameters.participantName ?? '',
    holderId: item.participantId ?? '',
    masters: item.masterUserNames ?? '',
    startedBy: parameters.creatorName ?? process?.creator.name ?? '',
    group: '',
    started: item.procCreateTime ?? process?.createdTimeStr ?? '',
    arrived: item.createTimeStr ?? '',
    state: { name: parameters.stateName ?? nameOfState(state), code: state },
    isRecallable: false,
  };
};

export const rowOfProcess = ({ attributes, parameters, ...process }: ListedProcess): Row => ({
  contextId: process.contextId,
  id: process.id,
  number: process.id,
  customer: englishNameIn(attributes, 'custName') ?? attributes.custName ?? '',
  process: process.name,
  amount: parameters.amount,
  station: parameters.activityName ?? '',
  holder: parameters.participantName ?? '',
  holderId: '',
  masters: '',
  startedBy: parameters.creatorName ?? process.creator.name,
  group: parameters.groupName ?? '',
  started: process.createdTimeStr,
  arrived: '',
  state: { name: parameters.stateName ?? '', code: isRunning(process.contextId) ? 'open.' : 'closed.' },
  isRecallable: parameters.canBringBack !== '0',
});

interface Column {
  title: readonly [chinese: string, english: string];
  width?: number;
  align?: 'right';
  draw: (row: Row) => ReactNode;
}

const COLUMNS = {
  customer: { title: ['客户名称', 'Customer'], draw: ({ customer, process }) => customer || trStr(process) },
  process: { title: ['流程名称', 'Process'], width: 200, draw: ({ process }) => trStr(process) },
  amount: {
    title: ['金额', 'Amount'],
    width: 128,
    align: 'right',
    draw: ({ amount }) => (amount === undefined ? '–' : formatAmount(amount)),
  },
  station: { title: ['当前岗位', 'Station'], width: 176, draw: stationOf },
  holder: { title: ['当前处理人', 'With'], width: 152, draw: ({ holder }) => holder },
  masters: { title: ['被代理人', 'For'], width: 112, draw: ({ masters }) => masters },
  agent: { title: ['代理人', 'Agent'], width: 112, draw: ({ holder }) => holder },
  number: { title: ['流程编号', 'Number'], width: 144, draw: ({ number }) => number },
  startedBy: { title: ['发起人', 'Started by'], width: 96, draw: ({ startedBy }) => startedBy },
  group: {
    title: ['发起机构', 'Department'],
    width: 128,
    draw: ({ group }) => (group === PARTNERS ? trStr('业务伙伴', 'Business partner') : group),
  },
  started: { title: ['发起时间', 'Started'], width: 144, draw: ({ started }) => minuteOf(started) },
  arrived: { title: ['接收时间', 'Arrived'], width: 144, draw: ({ arrived }) => minuteOf(arrived) },
  state: {
    title: ['状态', 'State'],
    width: 128,
    draw: ({ state }) => state.name && <StateMark kind={kindOfState(state.code)}>{trStr(state.name)}</StateMark>,
  },
} satisfies Record<string, Column>;

export type ColumnName = keyof typeof COLUMNS;

/** The columns of a table; the customer's name leads to the row. */
export const columnsNamed = (
  names: readonly ColumnName[],
  link: (row: Row, name: ReactNode) => ReactNode,
): ListColumn<Row>[] =>
  names.map((name) => {
    const { title, width, align, draw }: Column = COLUMNS[name];
    return {
      key: name,
      title: trStr(...title),
      width,
      align,
      render: (_, row) => (name === 'customer' ? link(row, draw(row)) : draw(row)),
    };
  });

/** Below the name of a card: what stands at the left and at the right of each line. */
export type CardLines = readonly (readonly [left: ColumnName, right: ColumnName])[];

export const cardOf = (row: Row, lines: CardLines, onTap?: () => void): Card => ({
  name: COLUMNS.customer.draw(row),
  state: COLUMNS.state.draw(row),
  lines: lines.map(([left, right]) => {
    const { title, draw }: Column = COLUMNS[right];
    return { text: COLUMNS[left].draw(row), label: trStr(...title), value: draw(row) };
  }),
  ...(onTap && { onTap }),
});

function stationOf({ station, question }: Row): string {
  return question ? trStr(`征询：${question}`, `Question: ${question}`) : trStr(station);
}

const minuteOf = (time: string) => time.slice(0, 16) || '–';
