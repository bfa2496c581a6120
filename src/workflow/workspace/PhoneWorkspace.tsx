/*
 * Lays a task out for a phone: head and facts, the list of steps, and the operations at the foot.
 * The steps fit for a phone are chosen first, and everything else follows from them: which one is
 * marked as next, whether the operations are early, and which names are listed as left to a PC.
 * Opening a step navigates to its own page, so no step is edited here.
 */
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { Steps } from '@/components/Steps';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import { useCustomerTasks } from '../customer/useCustomerTasks';
import { leaveTask } from '../lists/leaving';
import { usePicture } from '../monitor/usePicture';
import { isWholeOnPhone } from '../onPhone';
import { type BusinessUnit, isComplete, isSuspended, pageKeyOf } from '../records';
import { Notices } from './Notices';
import { headOf, type OpenedTask, partyOf, TaskGate, useKeepers } from './TaskGate';
import { nextToDo, opinionKindOf, stepOf } from './task';
import { useFacts } from './useFacts';
import { usePress } from './usePress';

/** The task on a phone: its steps below each other, each with a page of its own. */
export default function PhoneWorkspace({ location }: ScreenProps) {
  return (
    <PhoneScreen title={trStr('流程工作台', 'Flow Working Table')} onBack={() => leaveTask(location)}>
      <TaskGate location={location}>{(task) => <TaskPage task={task} />}</TaskGate>
    </PhoneScreen>
  );
}

/**
 * Either all units of the task or, for packages not wholly open on phones, just the first opinion
 * unit. The result can be empty.
 */
function stepsOnPhone({ work, units }: OpenedTask): readonly BusinessUnit[] {
  if (isWholeOnPhone(work.processDefinitionEntity.packageId)) return units;
  return units.filter(opinionKindOf).slice(0, 1);
}

function TaskPage({ task }: { task: OpenedTask }) {
  const { work, flag } = task;
  // No step is drawn on this page, so none can hold unsaved input.
  const { actions, dialog } = usePress({ task, keepers: useKeepers(), isStepUnsaved: async () => false });
  const picture = usePicture(work.processInstanceEntity);
  const customer = useCustomerTasks(work);
  // The customer is handed over as already told, so that a fact with the same value isn't repeated
  // below the name.
  const facts = useFacts(task, [work.processInstanceEntity.attributes.custName]);
  const steps = stepsOnPhone(task);
  // This return has to stay below the hooks, which must run in the same order at each drawing.
  if (!steps.length) {
    return (
      <Nothing>
        {trStr('该流程暂未开放！请在PC端操作。', 'The Flow is not yet open on phones. Please do this on a PC.')}
      </Nothing>
    );
  }

  const head = headOf(work);
  // Relies on the order of the facts in headOf: process, then number. Their labels are dropped,
  // and the process text itself becomes the label of the number in the first row below.
  const [[, process], [, number], ...others] = head.facts;
  const opinion = steps.find(opinionKindOf);
  // Without an opinion unit nothing is due, and the operations aren't marked early.
  const isOpinionDue = Boolean(opinion && !isComplete(opinion));
  const open = (id: string) => {
    const unit = steps.find(({ contextId }) => contextId === id);
    // Suspended steps stay in the list as locked, but tapping them does nothing.
    if (!unit || isSuspended(unit)) return;
    const query = { taskGuideContextId: work.contextId, unit: id, flag };
    navigate('/App/embeddedWorkSpace/workspaceContent', query, { content: pageKeyOf(unit, flag === 'query') });
  };
  return (
    <>
      <Page
        name={partyOf(work)}
        state={head.state}
        facts={[
          [process, number],
          ...facts,
          ...others,
          ...[picture.action, ...customer.actions].map(
            ({ text, onClick }) =>
              [
                text,
                <NameLink key={text} onClick={onClick}>
                  {trStr('查看', 'View')}
                </NameLink>,
              ] as const,
          ),
        ]}
        parts={<Steps steps={steps.map(stepOf)} open={nextToDo(steps)?.contextId} onOpen={open} />}
        foot={
          flag !== 'query' &&
          actions.length > 0 && <Foot actions={actions.map((action) => ({ ...action, isEarly: isOpinionDue }))} />
        }
      >
        <Notices task={task} />
        <LeftToDesk units={task.units.filter((unit) => !steps.includes(unit))} />
      </Page>
      {dialog}
      {picture.dialog}
      {customer.panel}
    </>
  );
}

/** Whoever decides here knows what else there is to read. */
function LeftToDesk({ units }: { units: readonly BusinessUnit[] }) {
  // Empty when all units have a page here, as for packages that are whole on phones.
  if (!units.length) return null;
  const names = units.map((unit) => stepOf(unit).name);
  return (
    <Nothing>{trStr(`${names.join('、')}：请在PC端查看`, `Please read these on a PC: ${names.join(', ')}`)}</Nothing>
  );
}
