import { type ReactNode, useCallback, useRef, useState } from 'react';
import type { Action } from '@/components/Actions';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { later } from '@/components/later';
import { ask, askToDiscard, message, modal } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatchByName } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { askUnits, type Pressed, type Verdict } from '../asking';
import { isUnanswered, requestOf } from '../models/taskguide';
import { askForOpinion } from '../opinion/askForOpinion';
import { readPages, type Way, wayOf } from '../pages';
import type { EngineReply, Operation, WorkItem } from '../records';
import { callConfigured, callEngine, tellReason } from '../service';
import type { OperationPlace } from '../unitPage';
import { type Keeper, validateAll } from './keepers';
import { askToComplete, lookOf, needsOpinion, unfinishedStep, visibleOperations } from './operations';
import { leaveGone, tellOutcome } from './outcome';
import { headOf, type OpenedTask } from './TaskGate';
import { opinionKindOf } from './task';
import type { Task } from './useTask';

interface Options {
  task: OpenedTask;
  keepers: ReadonlySet<Keeper>;
  /** Whether the step on show holds what was typed and not saved. */
  isStepUnsaved: () => Promise<boolean>;
}

/**
 * From the press of an operation to its outcome: what was typed, the opinion, what the units say, the question, the
 * operation once, and the page that shows what became of it.
 */
export function usePress({ task, keepers, isStepUnsaved }: Options) {
  const [dialog, setDialog] = useState<ReactNode>();
  const running = useRef(false);
  const latest = useRef({ task, isStepUnsaved });
  latest.current = { task, isStepUnsaved };

  const press = useCallback(
    async (operation: Operation): Promise<void> => {
      if (running.current) return;
      running.current = true;
      try {
        const isKept = await keepTyped(keepers, latest.current.isStepUnsaved).catch((error: unknown) => {
          // The station takes no other opinion once the operation has arrived.
          if (error instanceof RequestFailure && error.kind === 'refused' && isUnanswered(operation)) return true;
          throw error;
        });
        if (!isKept) return;
        const { work, units } = latest.current.task;
        const pressed = { operation, work, units };
        const way = wayOf(operation, await readPages());
        if (way.kind === 'unknown') {
          const text = `【${operation.name}】配置地址有误`;
          message.warning(trStr(text, `It is not known what "${trStr(operation.name)}" does`));
          return;
        }
        if (!(await isStillPossible(pressed))) return;
        let missing = needsOpinion(operation) ? await missingOpinion(pressed) : undefined;
        let verdict = await askUnits(pressed);
        const { askOpinion } = verdict;
        // The form can show one that never reached the engine, when the page was left in between.
        if (missing && !askOpinion && (await saveFilled(keepers))) missing = await missingOpinion(pressed);
        if (missing && !askOpinion) {
          message.warning(missing);
          return await validateAll(keepers);
        }
        if (isRefused(verdict)) return;
        // The dialog of a return holds the opinion itself.
        if (askOpinion && needsOpinion(operation)) {
          if (!(await askForOpinion({ work, unit: askOpinion.unit, operation }))) return;
          verdict = await askUnits(pressed);
          if (isRefused(verdict)) return;
        }
        if (way.kind === 'page') {
          await new Promise<void>((closed) => {
            const close = () => {
              setDialog(undefined);
              closed();
            };
            setDialog(dialogOf({ pressed, way, verdict, close }));
          });
        } else if (await isConfirmed(operation, work, verdict)) {
          await send(verdict, () => run(way, operation, work, latest.current.task.reload));
        }
      } finally {
        running.current = false;
      }
    },
    [keepers],
  );
  const actions = visibleOperations(task.work).map((operation, _at, all): Action => {
    const { icon, kind } = lookOf(operation, all);
    return {
      text: trStr(operation.name),
      kind,
      icon: icon && <ImageIconDisplay type={icon} />,
      onClick: () => press(operation),
    };
  });
  return { actions, dialog };
}

/**
 * Before anything is written or asked: the case may have ended meanwhile, and a step may be open. When the answer to the
 * operation was lost, only the operation itself brings it.
 */
async function isStillPossible({ operation, work }: Pressed): Promise<boolean> {
  if (isUnanswered(operation)) return true;
  const reply = await callEngine('initWorkSpace', { taskGuideContextId: work.contextId });
  if (!reply.data) {
    if (!leaveGone(reply)) message.warning(tellReason(reply));
    return false;
  }
  const waitsFor = unfinishedStep(operation, reply.data);
  if (waitsFor) message.warning(askToComplete(waitsFor, await readPages()));
  return !waitsFor;
}

/** Saves the opinion as it stands; other entries belong to a form with rules of its own, so the user is asked. */
async function keepTyped(keepers: ReadonlySet<Keeper>, isStepUnsaved: Options['isStepUnsaved']): Promise<boolean> {
  for (const keeper of keepers) if (keeper.isUnsaved() && !(await keeper.save())) return false;
  return !(await isStepUnsaved()) || askToDiscard();
}

async function saveFilled(keepers: ReadonlySet<Keeper>): Promise<boolean> {
  const filled = [...keepers].filter((keeper) => keeper.isFilled());
  for (const keeper of filled) if (!(await keeper.save())) return false;
  return filled.length > 0;
}

const MISSING = {
  opinion: ['请在岗位意见中填写意见', 'Please give your opinion first'],
  clearanceOpinion: ['请在审核意见中填写意见', 'Please give your review opinion first'],
} as const;

/** What is said when there is none. Goes by what is stored for this work item; an approval is an opinion in itself. */
async function missingOpinion({ operation, units }: Pressed): Promise<string | undefined> {
  if (operation.applicationDefinitionId === 'approve') return undefined;
  for (const unit of units) {
    const kind = opinionKindOf(unit);
    if (!kind) continue;
    const { data } = await callEngine('queryOpinion', { taskGuideContextId: unit.contextId });
    if (!data?.opinion && !data?.agree) return trStr(MISSING[kind][0], MISSING[kind][1]);
  }
  return undefined;
}

function isRefused({ isRefused, refusals }: Verdict): boolean {
  if (refusals.length) {
    const content = refusals.map((text) => <p key={text}>{text}</p>);
    modal.warning({ title: trStr('还不能提交', 'Not possible yet'), content });
  }
  return isRefused;
}

/** What comes of an operation after which nobody works on the case any more. */
const ENDS: Readonly<Record<string, readonly [chinese: string, english: string]>> = {
  abort: ['整个流程将被取消，不能恢复。', 'The whole case will be cancelled for good.'],
  terminate: ['整个流程将被终止，不能恢复。', 'The whole case will be ended for good.'],
  veto: ['整个流程将被否决并结束，不能恢复。', 'The whole case will be rejected and ended for good.'],
};

/** To cancel a process is something else than to cancel the question. */
const isConfirmed = ({ name, attributes }: Operation, work: WorkItem, { confirm }: Verdict) => {
  const { name: record, facts } = headOf(work);
  const end = ENDS[attributes.url ?? ''];
  return ask({
    title: trStr(`确定要${name}吗？`, `${trStr(name)}?`),
    content: (
      <>
        <p>
          {/* Without an amount the record bears the name of the process. */}
          <b>{record}</b> {work.parameters.amount === undefined ? trStr(work.name) : facts[0][1]}
        </p>
        {end && trStr(...end)}
      </>
    ),
    okText: trStr(name),
    cancelText: name === '取消' ? trStr('返回', 'Back') : undefined,
    ...(end && { okButtonProps: { danger: true }, autoFocusButton: 'cancel' }),
    ...confirm,
  });
};

async function run(
  way: Exclude<Way, { kind: 'page' | 'unknown' }>,
  operation: Operation,
  work: WorkItem,
  reload: Task['reload'],
): Promise<EngineReply | undefined> {
  if (way.kind === 'effect') return (await dispatchByName(way.type, requestOf(operation))) as EngineReply | undefined;
  const reply = await callConfigured(way.path, work, operation);
  if (reply.code !== 'initWorkSpace') return reply;
  if (reply.message) message[reply.messageType === 'success' ? 'success' : 'warning'](trStr(reply.message));
  await reload();
  return undefined;
}

/** Writes what the process branches on, performs the operation, and does what follows its success. */
async function send(verdict: Verdict, operate: () => Promise<EngineReply | undefined>): Promise<boolean> {
  await verdict.write();
  const reply = await operate();
  if (!tellOutcome(reply)) return false;
  verdict.follow(reply ?? {});
  return true;
}

interface Opened {
  pressed: Pressed;
  way: Extract<Way, { kind: 'page' }>;
  verdict: Verdict;
  close: () => void;
}

function dialogOf({ pressed, way, verdict, close }: Opened): ReactNode {
  const Dialog = later(way.page.dialog);
  let isSent = false;
  const place: OperationPlace = {
    ...pressed,
    askOpinion: verdict.askOpinion,
    async perform(gathered, operate) {
      // When the answer was lost, the operation is asked for it once more.
      if (!isSent && !(await isStillPossible(pressed))) return false;
      const again = await askUnits(pressed, gathered);
      if (isRefused(again)) return false;
      isSent = true;
      return send(again, operate);
    },
    onCancel: close,
  };
  return <Dialog {...place} />;
}
