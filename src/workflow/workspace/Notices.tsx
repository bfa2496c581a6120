/*
 * Draws the banners above a task: one that says why the work is here, then the remarks that the
 * work item carries. Which explanation fits is decided while drawing, from the operations, the
 * state and the units, and its text is read afterwards through a look-up. A reader with nothing to
 * tell returns undefined, and no banner appears.
 */
import { Alert } from 'antd';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { sources } from '../opinion/said';
import { isOpen, isReturned, type WorkItem } from '../records';
import { callEngine, dataIn } from '../service';
import type { OpenedTask } from './TaskGate';
import { opinionKindOf } from './task';

/** What whoever works on a task reads above all else. */
export function Notices({ task }: { task: OpenedTask }) {
  const { remarks = [] } = task.work;
  return (
    <>
      <Reason task={task} />
      {remarks.map((remark) => (
        <Alert key={remark[0]} banner type="warning" title={trStr(...remark)} />
      ))}
    </>
  );
}

/** Whoever gets work back, or is asked for something, reads by whom and why. */
function Reason({ task: { work, units } }: { task: OpenedTask }) {
  // Closed work gets no explanation: without a reader the look-up's key is undefined as well.
  const asks = isOpen(work) ? askFor(work, units) : undefined;
  const { value, ...lookUp } = useLookUp(asks && work.contextId, async () => asks?.());
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  return value ? <Alert banner type={isReturned(work) ? 'warning' : 'info'} title={value} /> : null;
}

type Asking = () => Promise<string | undefined>;

/** The engine says it in the opinions of the process. */
function askFor(work: WorkItem, units: OpenedTask['units']): Asking | undefined {
  // This test comes first, so work that is both asked for an opinion and returned shows the
  // question.
  if (work.operationEntitys.some(({ attributes }) => attributes.url === 'submitOpinion')) return () => questionTo(work);
  if (isReturned(work)) return () => returnOf(work);
  // Where an opinion is given, the earlier ones stand beside it.
  return units.some(opinionKindOf) ? undefined : () => lastWord(work);
}

async function questionTo(work: WorkItem): Promise<string | undefined> {
  const at = { taskGuideContextId: work.contextId };
  const [asked, steps] = await Promise.all([
    sources.asked.read(work),
    dataIn(callEngine('unClosedWorkGetItemDataList', at)),
  ]);
  // The last entry counts; an empty list gives no question and ends here.
  const { question } = asked.at(-1) ?? {};
  if (!question) return undefined;
  // Whoever asks keeps the step meanwhile.
  const asker = steps?.findLast(({ id, actDefId }) => id !== work.id && actDefId === work.actDefId);
  // When no such step is found the name is left out, and the text starts with "Question:" instead.
  const who = asker?.parameters.participantName ?? '';
  return trStr(`${who}征询：${question}`, who ? `${who} asks: ${question}` : `Question: ${question}`);
}

async function returnOf(work: WorkItem): Promise<string | undefined> {
  const last = (await sources.returned.read(work)).at(-1);
  if (!last) return undefined;
  // The colon belongs to the reason: "Sent back by Li: no date" with a text, plain "Sent back by
  // Li" without one.
  const why = (colon: string) => (last.text ? `${colon}${last.text}` : '');
  return trStr(`${last.who}退回${why('：')}`, `Sent back by ${last.who}${why(': ')}`);
}

async function lastWord(work: WorkItem): Promise<string | undefined> {
  // Entries without text are skipped, and the first one left is taken, not the last as in the two
  // readers above.
  const last = (await sources.former.read(work)).find(({ text }) => text);
  return last && trStr(`${last.who}：${last.text}`, `${last.who}: ${last.text}`);
}
