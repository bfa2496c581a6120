/*
 * Shows a single unit of a task, found by the id in the address, and goes back once that unit is
 * complete. The unit's view gets the usual place with its refresh callback replaced: the
 * replacement reloads the task, looks the unit up in the fresh reply and decides whether to leave.
 */
import { useRef } from 'react';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { goBack } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { type EngineReply, isComplete, type UnitPlace, type WorkItem } from '../records';
import { StepView } from './StepView';
import { headOf, type OpenedTask, partyOf, placeOf, TaskGate } from './TaskGate';
import { unitsOf } from './task';

/** One step of a task on a page of its own. Once it is complete, the task comes back. */
export default function PhoneUnit({ location }: ScreenProps) {
  return (
    <PhoneScreen title="详情">
      <TaskGate location={location}>{(task) => <UnitPage task={task} unitId={location.query.unit} />}</TaskGate>
    </PhoneScreen>
  );
}

function UnitPage({ task, unitId }: { task: OpenedTask; unitId: string | undefined }) {
  const unit = task.units.find(({ contextId }) => contextId === unitId);
  // A ref, because overlapping reloads must see the mark at once; a second goBack would leave the
  // task's page too.
  const hasLeft = useRef(false);
  /** Whoever saves a step that was complete before is done with it as well. */
  const backWhenDone: UnitPlace['onFrush'] = async (callback) => {
    const reply = await task.reload(callback);
    const { data } = (reply ?? {}) as Partial<EngineReply<WorkItem>>;
    // The units are worked out from the reply, since `task` in this closure still holds the state
    // before the save.
    const now = data && unitsOf(data).find(({ contextId }) => contextId === unitId);
    if (now && isComplete(now) && !hasLeft.current) {
      hasLeft.current = true;
      goBack();
    }
    // The caller gets the reply as reload gave it, whether or not the page is left.
    return reply;
  };
  return (
    <Page
      name={partyOf(task.work)}
      state={headOf(task.work).state}
      facts={unit && [[trStr('当前步骤', 'Step'), trStr(unit.name)]]}
    >
      {unit ? (
        <StepView unit={unit} place={{ ...placeOf(task, unit), onFrush: backWhenDone }} />
      ) : (
        <Nothing>{trStr('该步骤已不存在', 'There is no such step any more')}</Nothing>
      )}
    </Page>
  );
}
