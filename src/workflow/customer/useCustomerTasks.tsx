import { useState } from 'react';
import type { Action } from '@/components/Actions';
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { ContextId, WorkItem } from '../records';

const TaskGuideDialogPanel = later(() => import('./TaskGuideDialogPanel'));
const TaskGuidePhoneList = later(() => import('./TaskGuidePhoneList'));

/** The action that opens what else there is to do for a customer, and what it opens. */
export function useCustomerTasks({ contextId, processInstanceEntity }: WorkItem) {
  const { custName } = processInstanceEntity.attributes;
  /** Another task that is opened from here begins without it. */
  const [openFor, setOpenFor] = useState<ContextId>();
  const isPhone = usePhone();
  const actions: Action[] = custName
    ? [{ text: trStr('相关任务', 'Related tasks'), onClick: () => setOpenFor(contextId) }]
    : [];
  const Panel = isPhone ? TaskGuidePhoneList : TaskGuideDialogPanel;
  return {
    actions,
    panel: custName && openFor === contextId && <Panel custName={custName} onClose={() => setOpenFor(undefined)} />,
  };
}

export interface CustomerTasksProps {
  custName: string;
  onClose: () => void;
}
