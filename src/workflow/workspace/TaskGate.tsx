import { type ReactNode, useState } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { ReadFailure } from '@/components/ReadFailure';
import { StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import type { ScreenLocation } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { type BusinessUnit, isOpen, type UnitPlace, type WorkItem } from '../records';
import type { Keeper } from './keepers';
import { type Task, useTask } from './useTask';

export interface OpenedTask extends Task {
  work: WorkItem;
  flag: UnitPlace['taskGuideFlag'];
}

interface Props {
  location: ScreenLocation;
  children: (task: OpenedTask) => ReactNode;
}

/** Reads the task that the address names, and draws what is done with it. */
export function TaskGate({ location, children }: Props) {
  const { taskGuideContextId = '', flag } = location.query;
  const task = useTask(taskGuideContextId);
  const { work, failure, reload } = task;
  if (work) return children({ ...task, work, flag: flag === 'query' ? 'query' : '' });
  if (failure === undefined) return <LoadingRows />;
  return <ReadFailure retry={() => void reload()} failure={failure} />;
}

/** What the page of a unit gets from the workspace. */
export const placeOf = ({ work, units, flag, reload }: OpenedTask, unit: BusinessUnit): UnitPlace => ({
  taskGuideData: work,
  taskGuideContextId: unit.contextId,
  taskGuideFlag: flag,
  onFrush: reload,
  allBusinessArr: units,
});

const customerOf = ({ attributes }: WorkItem['processInstanceEntity']): string | undefined =>
  englishNameIn(attributes, 'custName') || attributes.custName;

/** Whose case it is. */
export const partyOf = ({ processInstanceEntity: process }: WorkItem): string =>
  customerOf(process) || trStr(process.name);

/** The head of a task: whose case it is and how it stands. */
export function headOf({ name, processInstanceEntity: process, parameters, ...work }: WorkItem) {
  const customer = customerOf(process);
  const { amount } = parameters;
  const kind = customer ? trStr(process.name) : process.id;
  return {
    // Tabs bear it, too: by the name alone two tasks of one customer look alike.
    name: (
      <>
        {customer || trStr(process.name)} <small>{amount === undefined ? kind : formatAmount(amount)}</small>
      </>
    ),
    state: (
      <StateMark kind={isOpen(work) ? 'running' : 'over'}>
        {trStr(parameters.stateName || process.parameters.stateName)}
      </StateMark>
    ),
    facts: [
      [trStr('流程名称', 'Process'), `${trStr(process.name)} - ${trStr(name)}`],
      [trStr('流程编号', 'Number'), process.id],
      [trStr('发起人', 'Started by'), process.creator.name],
      [trStr('发起时间', 'Started'), process.createdTimeStr.slice(0, 16)],
    ] as const,
  };
}

/** One set for as long as the page of the task is open. */
export const useKeepers = (): Set<Keeper> => useState(() => new Set<Keeper>())[0];
