/*
 * Puts the steps, the one on show, the opinion beside it and the operations on one page. Units are
 * split into the opinion and the remaining steps, and a hook keeps track of which step is open as
 * reloads bring new states. Fields beside the steps register as keepers in a shared set, through
 * which the foot has them validated. Changing steps or leaving first checks for input that isn't
 * stored.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { Steps } from '@/components/Steps';
import { WrongFields } from '@/components/WrongFields';
import { askToDiscard } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { mayLose } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { useCustomerTasks } from '../customer/useCustomerTasks';
import { useDebugPanel } from '../debug/useDebugPanel';
import { leaveTask } from '../lists/leaving';
import { usePicture } from '../monitor/usePicture';
import { type BusinessUnit, isComplete, isSuspended } from '../records';
import { validateAll, WorkspaceContext } from './keepers';
import { Notices } from './Notices';
import { StepView } from './StepView';
import { headOf, type OpenedTask, placeOf, TaskGate, useKeepers } from './TaskGate';
import { nextToDo, opinionKindOf, stepOf } from './task';
import { useFacts } from './useFacts';
import { usePress } from './usePress';

/** Where somebody works on a task: the case, its steps, the step on show with the opinion beside it, the operations. */
export default function Workspace({ location }: ScreenProps) {
  return <TaskGate location={location}>{(task) => <TaskPage task={task} location={location} />}</TaskGate>;
}

/** Cells are stored as soon as they are left: what is only on its way is no loss. */
async function holdsTyped(step: HTMLElement | null): Promise<boolean> {
  // Asks the DOM anew at each call, because the marks may vanish between the two checks.
  const isMarked = () => Boolean(step?.querySelector('[data-unsaved]'));
  if (!isMarked()) return false;
  await finishPendingWrites();
  // The marks go with the next drawing.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  return isMarked();
}

function TaskPage({ task, location }: { task: OpenedTask } & Pick<ScreenProps, 'location'>) {
  const { work, units, flag } = task;
  const keepers = useKeepers();
  const shown = useRef<HTMLDivElement>(null);
  // Reads the ref when called, so one stable function serves whichever step is on show.
  const isStepUnsaved = useCallback(() => holdsTyped(shown.current), []);
  const { actions, dialog } = usePress({ task, keepers, isStepUnsaved });
  const picture = usePicture(work.processInstanceEntity);
  const customer = useCustomerTasks(work);
  const head = headOf(work);
  const facts = useFacts(task, [work.processInstanceEntity.attributes.custName, work.parameters.amount]);
  const [wrong, tellWrong] = useState(0);

  // An opinion that is the only unit stays among the steps; otherwise the main area would be
  // empty.
  const opinion = units.length > 1 ? units.find(opinionKindOf) : undefined;
  const steps = units.filter((unit) => unit !== opinion);
  const [openId, open] = useOpenStep(steps, flag === 'query');
  const step = steps.find(({ contextId }) => contextId === openId);
  const debug = useDebugPanel(step && placeOf(task, step));
  const openStep = async (id: string) => {
    // The question to discard is asked only if input is still unsaved after the wait; a click on
    // the open step does nothing.
    if (id !== openId && (!(await isStepUnsaved()) || (await askToDiscard()))) open(id);
  };

  const leave = async () => {
    // The page finds its own tab by the nearest ancestor that bears the mark, so only that tab's
    // unsaved input is asked about.
    const { tab = '' } = shown.current?.closest<HTMLElement>('[data-tab]')?.dataset ?? {};
    if (await mayLose([tab])) leaveTask(location);
  };

  // `tellWrong` is a state setter and never changes, so it needn't be a dependency. The memo
  // spares the keepers a new context at each drawing.
  return (
    <WorkspaceContext value={useMemo(() => ({ keepers, isBeside: Boolean(opinion), tellWrong }), [keepers, opinion])}>
      <Page
        {...head}
        facts={[...head.facts, ...facts]}
        actions={[
          ...debug.actions,
          ...customer.actions,
          picture.action,
          { text: trStr('返回', 'Back'), onClick: leave },
        ]}
        parts={<Steps steps={steps.map(stepOf)} open={openId} onOpen={(id) => void openStep(id)} />}
        aside={opinion && <StepView key={opinion.contextId} unit={opinion} place={placeOf(task, opinion)} />}
        foot={
          flag !== 'query' &&
          actions.length > 0 && (
            <Foot actions={actions}>
              <WrongFields count={wrong} onClick={() => void validateAll(keepers)} />
            </Foot>
          )
        }
      >
        <Notices task={task} />
        <div ref={shown}>
          {step ? (
            <StepView key={step.contextId} unit={step} place={placeOf(task, step)} />
          ) : (
            <Nothing>{trStr('该岗位未接收或未配置业务单元！', 'This station has no steps')}</Nothing>
          )}
        </div>
      </Page>
      {dialog}
      {picture.dialog}
      {customer.panel}
      {debug.panel}
    </WorkspaceContext>
  );
}

/** The step on show: the first that needs work, and the next one as soon as it is complete. */
function useOpenStep(steps: readonly BusinessUnit[], isLook: boolean) {
  const [openId, setOpenId] = useState(() => (isLook ? steps[0] : nextToDo(steps))?.contextId);
  /** Which step was on show when the steps were last looked at: another one that is complete was opened on purpose. */
  const last = useRef<{ id?: string; isDone?: boolean }>({});
  // With A done and B, C to do, B opens first. Once B is complete, the search goes on from index 1
  // and opens C. If A is then clicked, the last look was at another id, so A stays open although
  // it is done.
  useEffect(() => {
    const at = steps.findIndex(({ contextId }) => contextId === openId);
    const step = steps[at];
    const isDone = step && isComplete(step);
    const wasToDo = last.current.id === openId && last.current.isDone === false;
    // A step that has vanished has index -1, which is raised to 0 to search from the start. When
    // nothing is left to do, the finished step itself comes back and stays on show.
    if (!step || (isDone && wasToDo)) setOpenId(nextToDo(steps, Math.max(at, 0))?.contextId);
    // Must follow the comparison above, which needs the state of the previous run.
    last.current = { id: openId, isDone };
  }, [steps, openId]);
  // Ids that aren't among the steps and suspended steps are ignored.
  const open = (id: string) => {
    const step = steps.find(({ contextId }) => contextId === id);
    if (step && !isSuspended(step)) setOpenId(id);
  };
  return [openId, open] as const;
}
