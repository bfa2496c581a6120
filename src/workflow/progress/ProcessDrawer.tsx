import { Drawer } from 'antd';
import { type Action, Actions } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { usePhone } from '@/core/device';
import { usePicture } from '../monitor/usePicture';
import type { ContextId } from '../records';
import { callEngine, dataIn } from '../service';
import { ProcessSteps } from './ProcessSteps';

export interface ShownProcess {
  contextId: ContextId;
  /** The number that users read. */
  number: string;
  customer: string;
}

interface Props {
  /** Nothing while the panel is closed. */
  process?: ShownProcess;
  /** Tells the workspace from which list it was opened. */
  history: string;
  /** What else can be done with the process. */
  actions?: readonly Action[];
  onClose: () => void;
}

/** The side panel that shows how far a process has come. */
export function ProcessDrawer({ process, history, actions = [], onClose }: Props) {
  const isPhone = usePhone();
  const picture = usePicture(process && { id: process.number, contextId: process.contextId });
  const { value, ...lookUp } = useLookUp(process?.contextId, () => stepsOf(process?.contextId ?? ''));
  return (
    <>
      <Drawer
        open={Boolean(process)}
        title={process?.customer}
        size={isPhone ? '88%' : 480}
        footer={<Actions actions={[picture.action, ...actions]} />}
        onClose={onClose}
      >
        {value ? <ProcessSteps steps={value} history={history} /> : <Unanswered {...lookUp} columns={1} />}
      </Drawer>
      {picture.dialog}
    </>
  );
}

const stepsOf = async (taskGuideContextId: ContextId) =>
  (await dataIn(callEngine('unClosedWorkGetItemDataList', { taskGuideContextId }))) ?? [];
