import { useState } from 'react';
import type { Action } from '@/components/Actions';
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';

const TaskGuideDialogPanel = later(() => import('./TaskGuideDialogPanel'));
const TaskGuidePhoneList = later(() => import('./TaskGuidePhoneList'));

/** The action that opens what else there is to do for a customer, and what it opens. */
export function useCustomerTasks(custName: string | undefined) {
  const [isOpen, setOpen] = useState(false);
  const isPhone = usePhone();
  const actions: Action[] = custName
    ? [{ text: trStr('相关任务', 'Related tasks'), onClick: () => setOpen(true) }]
    : [];
  const Panel = isPhone ? TaskGuidePhoneList : TaskGuideDialogPanel;
  return { actions, panel: custName && isOpen && <Panel custName={custName} onClose={() => setOpen(false)} /> };
}

export interface CustomerTasksProps {
  custName: string;
  onClose: () => void;
}
