/*
 * Pairs an action with the dialog it opens; both share one flag, so the caller has to render
 * `dialog` for the action to show anything.
 */
import { PartitionOutlined } from '@ant-design/icons';
import { useState } from 'react';
import type { Action } from '@/components/Actions';
import { later } from '@/components/later';
import { trStr } from '@/core/utilsI18n';
import { type ContextId, isRunning } from '../records';

const ProcessMonitor = later(() => import('./ProcessMonitor'));

/** The action that opens the diagram of a process, and the dialog that it opens. */
export function usePicture(process: { id: string; contextId: ContextId } | undefined) {
  const [isOpen, setOpen] = useState(false);
  const action: Action = {
    text: trStr('流程图', 'Diagram'),
    icon: <PartitionOutlined />,
    onClick: () => setOpen(true),
  };
  // The monitor is mounted only while open, hence the constant `pictureShowFlag`. The kind is 1 or
  // 2, never 0, so a replay is on offer.
  const dialog = process && isOpen && (
    <ProcessMonitor
      processId={process.id}
      contextId={process.contextId}
      flowstate={isRunning(process.contextId) ? 1 : 2}
      pictureShowFlag
      closePicture={() => setOpen(false)}
    />
  );
  return { action, dialog };
}
