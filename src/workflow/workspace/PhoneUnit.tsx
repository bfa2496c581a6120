import { useEffect, useRef } from 'react';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { goBack } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { mayLose } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { isComplete } from '../records';
import { StepView } from './StepView';
import { headOf, type OpenedTask, placeOf, TaskGate } from './TaskGate';

/** One step of a task on a page of its own. Once it is complete, the task comes back. */
export default function PhoneUnit({ location }: ScreenProps) {
  const back = async () => {
    if (await mayLose()) goBack();
  };
  return (
    <PhoneScreen title="详情" onBack={() => void back()}>
      <TaskGate location={location}>{(task) => <UnitPage task={task} unitId={location.query.unit} />}</TaskGate>
    </PhoneScreen>
  );
}

function UnitPage({ task, unitId }: { task: OpenedTask; unitId: string | undefined }) {
  const unit = task.units.find(({ contextId }) => contextId === unitId);
  const isDone = Boolean(unit && isComplete(unit));
  const wasDone = useRef(isDone);
  useEffect(() => {
    if (isDone && !wasDone.current) goBack();
    wasDone.current = isDone;
  }, [isDone]);
  const { name, state } = headOf(task.work);
  return (
    <Page name={name} state={state} facts={unit && [[trStr('当前步骤', 'Step'), trStr(unit.name)]]}>
      {unit ? (
        <StepView unit={unit} place={placeOf(task, unit)} />
      ) : (
        <Nothing>{trStr('该步骤已不存在', 'There is no such step any more')}</Nothing>
      )}
    </Page>
  );
}
