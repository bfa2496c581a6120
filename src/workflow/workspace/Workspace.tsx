import { Alert } from 'antd';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { Action } from '@/components/Actions';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { StateMark } from '@/components/StateMark';
import { Steps } from '@/components/Steps';
import { askToDiscard } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { unknownPage } from '../asking';
import { readPages } from '../pages';
import { type BusinessUnit, isComplete, isOpen, isSuspended, type UnitPlace, type WorkItem } from '../records';
import { UnitView } from '../unit/UnitView';
import { type Keeper, WorkspaceContext } from './keepers';
import { lookOf, visibleOperations } from './operations';
import { nextToDo, opinionKindOf, pageKeyOf, stepOf } from './task';
import { usePress } from './usePress';
import { type Task, useTask } from './useTask';

/** Where somebody works on a task: the case, its steps, the step on show with the opinion beside it, the operations. */
export default function Workspace({ location }: ScreenProps) {
  const { taskGuideContextId = '', flag } = location.query;
  const task = useTask(taskGuideContextId);
  if (task.work) return <TaskPage task={task} work={task.work} flag={flag === 'query' ? 'query' : ''} />;
  if (task.failure === undefined) return <LoadingRows />;
  return <ReadFailure retry={() => void task.reload()} reason={task.failure} />;
}

interface TaskPageProps {
  task: Task;
  work: WorkItem;
  flag: UnitPlace['taskGuideFlag'];
}

function TaskPage({ task, work, flag }: TaskPageProps) {
  const { units, reload } = task;
  const keepers = useRef(new Set<Keeper>()).current;
  const shown = useRef<HTMLDivElement>(null);
  const isStepUnsaved = useCallback(() => Boolean(shown.current?.querySelector('[data-unsaved]')), []);
  const { press, dialog } = usePress({ task, keepers, isStepUnsaved });

  const opinion = units.length > 1 ? units.find(opinionKindOf) : undefined;
  const steps = units.filter((unit) => unit !== opinion);
  const [openId, open] = useOpenStep(steps, flag === 'query');
  const step = steps.find(({ contextId }) => contextId === openId);
  const openStep = async (id: string) => {
    if (id !== openId && (!isStepUnsaved() || (await askToDiscard()))) open(id);
  };

  const placeOf = (unit: BusinessUnit): UnitPlace => ({
    taskGuideData: work,
    taskGuideContextId: unit.contextId,
    taskGuideFlag: flag,
    onFrush: reload,
    allBusinessArr: units,
  });
  const { processInstanceEntity: process } = work;
  const actions = visibleOperations(work).map((operation): Action => {
    const { icon, kind } = lookOf(operation);
    return {
      text: trStr(operation.name),
      kind,
      icon: <ImageIconDisplay type={icon} />,
      onClick: () => press(operation),
    };
  });

  return (
    <WorkspaceContext value={useMemo(() => ({ keepers, isBeside: Boolean(opinion) }), [keepers, opinion])}>
      <Page
        name={process.attributes.custName || trStr(process.name)}
        state={
          <StateMark kind={isOpen(work) ? 'running' : 'over'}>
            {trStr(work.parameters.stateName || process.parameters.stateName)}
          </StateMark>
        }
        facts={[
          [trStr('流程名称', 'Process'), `${trStr(process.name)} - ${trStr(work.name)}`],
          [trStr('流程编号', 'Number'), process.id],
          [trStr('发起人', 'Started by'), process.creator.name],
          [trStr('发起时间', 'Started'), process.createdTimeStr.slice(0, 16)],
        ]}
        actions={[{ text: trStr('返回', 'Back'), onClick: () => window.history.back() }]}
        parts={<Steps steps={steps.map(stepOf)} open={openId} onOpen={(id) => void openStep(id)} />}
        aside={opinion && <StepView key={opinion.contextId} unit={opinion} place={placeOf(opinion)} />}
        foot={flag !== 'query' && actions.length > 0 && <Foot actions={actions} />}
      >
        {work.returned && isOpen(work) && (
          <Alert
            banner
            title={trStr(
              `${work.returned.by}退回：${work.returned.advice}`,
              `Sent back by ${work.returned.by}: ${work.returned.advice}`,
            )}
          />
        )}
        <div ref={shown}>
          {step ? (
            <StepView key={step.contextId} unit={step} place={placeOf(step)} />
          ) : (
            <Nothing>{trStr('该岗位未接收或未配置业务单元！', 'This station has no steps')}</Nothing>
          )}
        </div>
      </Page>
      {dialog}
    </WorkspaceContext>
  );
}

/** The step on show: the first that needs work, and the next one as soon as it is complete. */
function useOpenStep(steps: readonly BusinessUnit[], isLook: boolean) {
  const [openId, setOpenId] = useState(() => (isLook ? steps[0] : nextToDo(steps))?.contextId);
  const wasComplete = useRef<boolean>(undefined);
  useEffect(() => {
    const at = steps.findIndex(({ contextId }) => contextId === openId);
    const step = steps[at];
    const isDone = step && isComplete(step);
    if (!step || (isDone && wasComplete.current === false)) setOpenId(nextToDo(steps, Math.max(at, 0))?.contextId);
    wasComplete.current = isDone;
  }, [steps, openId]);
  const open = (id: string) => {
    const step = steps.find(({ contextId }) => contextId === id);
    if (!step || isSuspended(step)) return;
    wasComplete.current = isComplete(step);
    setOpenId(id);
  };
  return [openId, open] as const;
}

/** The page that a step's key names. */
function StepView({ unit, place }: { unit: BusinessUnit; place: UnitPlace }) {
  const { value, hasFailed, retry } = useLookUp('pages', readPages);
  if (hasFailed) return <ReadFailure retry={retry} />;
  if (!value) return <LoadingRows />;
  const key = pageKeyOf(unit, place.taskGuideFlag === 'query');
  const page = value.units.get(key);
  if (page) return <UnitView unit={page} place={place} />;
  const [chinese, english] = key
    ? unknownPage(unit)
    : [`【${unit.name}】没有配置地址`, `"${trStr(unit.name)}" has no page`];
  return <Nothing>{trStr(chinese, english)}</Nothing>;
}
