/*
 * Hands its caller an action and a panel that belong together: the action sets the state that the
 * panel depends on. Without a place, or without the debug right, the list of actions is empty, and
 * so nothing can open the panel.
 */
import { BugOutlined } from '@ant-design/icons';
import { Drawer } from 'antd';
import { useState } from 'react';
import { handleShow } from '@/admin/access';
import type { Action } from '@/components/Actions';
import { later } from '@/components/later';
import { trStr } from '@/core/utilsI18n';
import { workflowRights } from '../constants';
import type { UnitPlace } from '../records';

const TaskGuideDebugPanel = later(() => import('./TaskGuideDebugPanel'));

/** For those who build processes: the action that opens the panel, and the panel. Nobody else sees either. */
export function useDebugPanel(place: UnitPlace | undefined) {
  const [isOpen, setOpen] = useState(false);
  const actions: Action[] =
    place && handleShow(workflowRights.debug)
      ? [{ text: trStr('调试', 'Debug'), icon: <BugOutlined />, onClick: () => setOpen(true) }]
      : [];
  // The drawer exists only while it is open, so each opening mounts the panel afresh and reads the
  // contexts again.
  const panel = place && isOpen && (
    <Drawer open size="large" title={trStr('流程调试', 'Debug the process')} onClose={() => setOpen(false)}>
      <TaskGuideDebugPanel {...place} />
    </Drawer>
  );
  return { actions, panel };
}
