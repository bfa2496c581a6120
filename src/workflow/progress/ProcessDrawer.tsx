import { Drawer } from 'antd';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { usePhone } from '@/core/device';
import type { ContextId } from '../records';
import { callEngine, dataIn } from '../service';
import { ProcessSteps } from './ProcessSteps';

interface Props {
  /** Of the process, or of a work item in it; nothing while the panel is closed. */
  contextId?: ContextId;
  /** What the process is about. */
  name?: string;
  history: string;
  onClose: () => void;
}

/** The side panel that shows how far a process has come. */
export function ProcessDrawer({ contextId, name, history, onClose }: Props) {
  const isPhone = usePhone();
  const { value, hasFailed, retry } = useLookUp(contextId, () => stepsOf(contextId ?? ''));
  return (
    <Drawer open={Boolean(contextId)} title={name} size={isPhone ? '88%' : 480} onClose={onClose}>
      {hasFailed && <ReadFailure retry={retry} />}
      {!hasFailed && !value && <LoadingRows columns={1} />}
      {value && <ProcessSteps steps={value} history={history} />}
    </Drawer>
  );
}

const stepsOf = async (taskGuideContextId: ContextId) =>
  (await dataIn(callEngine('unClosedWorkGetItemDataList', { taskGuideContextId }))) ?? [];
