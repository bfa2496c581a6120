/** What people say of a case at its stations. */
import { newId, timeText } from '@backend/store/store';
import type { Consultation, FlowOpinion, SentBack } from '@/workflow/calls';
import { taskguideConstants as words } from '@/workflow/constants';
import type { Context } from './contexts';
import { isReviewOpinion } from './definition';
import { stationId, stationOf } from './definitions';
import { type Moved, processOf, told } from './engine';
import { EngineFailure, tooLate } from './failure';
import { type Acting, isColleague, nameOf } from './people';
import { isOpen, itemsOf, type Opinion, opinions, type Process, processes, type WorkItem, workItems } from './records';
import { hearsOpinion } from './sight';

const AGREEMENTS: Record<string, string> = { yes: '同意', no: '不同意', Approved: '已批准' };

/** The opinion that belongs to a unit or an operation: the station's own, unless the unit is that of a review. */
export function opinionAt(acting: Acting, item: WorkItem, { partId }: Context): FlowOpinion {
  const id = idAt(acting, item, partId);
  const given = hearsOpinion(acting, item) ? opinions.find(acting.store, id) : undefined;
  return describe(acting, given ?? fresh(acting, item, id));
}

/**
 * Stores an opinion with everything that the client sent along. After the step has ended it is still taken, once: some
 * operations record it only when they have succeeded.
 */
export function saveOpinion(
  acting: Acting,
  item: WorkItem,
  { partId }: Context,
  given: Record<string, unknown>,
): FlowOpinion {
  const { store, user, now } = acting;
  const id = idAt(acting, item, partId);
  const before = opinions.find(store, id) ?? fresh(acting, item, id);
  if (item.holderId !== user.id || (!isOpen(item) && before.agree)) throw tooLate();
  const { parameters: _, ...fields } = given;
  const own = { id, itemId: item.id, processId: item.processId, byId: user.id, workDate: timeText(now) };
  const text = (name: 'opinion' | 'agree') => String(given[name] ?? '');
  const saved = { ...before, ...fields, ...own, opinion: text('opinion'), agree: text('agree') };
  return describe(acting, opinions.put(store, saved));
}

function idAt(acting: Acting, item: WorkItem, partId?: string): string {
  const { units, associated = [] } = stationOf(processOf(acting, item).key, item.act);
  const unit = [...units, ...associated].find(({ id }) => id === partId);
  return unit && isReviewOpinion(unit) ? `${item.id}review` : item.id;
}

const fresh = ({ user, now }: Acting, item: WorkItem, id: string): Opinion => ({
  id,
  itemId: item.id,
  processId: item.processId,
  byId: item.holderId ?? user.id,
  opinion: '',
  agree: '',
  workDate: timeText(now),
});

function describe({ store }: Acting, record: Opinion): FlowOpinion {
  const { itemId, processId, byId, ...fields } = record;
  const { act = 0 } = workItems.find(store, itemId) ?? {};
  const { key = '' } = processes.find(store, processId) ?? {};
  return {
    ...fields,
    workItem: itemId,
    procInstId: processId,
    actDefId: stationId(key, act),
    parameters: {
      agreeName: AGREEMENTS[record.agree] ?? record.agree,
      operUserName: nameOf(store, byId),
      activityName: stationOf(key, act).name,
    },
  };
}

/** What was said in a process, the oldest first. Business partners read their own opinions only. */
export function opinionsOf(acting: Acting, process: Process): FlowOpinion[] {
  const { store, user } = acting;
  const order = itemsOf(store, process.id).map(({ id }) => id);
  return opinions
    .all(store)
    .filter(({ processId, byId }) => processId === process.id && (!user.isPartner || byId === user.id))
    .sort((one, other) => order.indexOf(one.itemId) - order.indexOf(other.itemId))
    .map((one) => describe(acting, one));
}

export function returnsOf({ store, user }: Acting, processId: string): SentBack[] {
  return itemsOf(store, processId).flatMap(({ sentBack, holderId = '', endedAt = '' }) => {
    if (!sentBack || (user.isPartner && sentBack.to !== user.id)) return [];
    return {
      untreadOperatorId: holderId,
      targetOperatorId: sentBack.to,
      workDate: endedAt,
      advice: sentBack.advice,
    };
  });
}

/** Puts a question to colleagues. The item stays where it is. */
export function ask(acting: Acting, item: WorkItem, userIds: readonly string[], text: string): Moved {
  const { store, user, now } = acting;
  const process = processOf(acting, item);
  if (!userIds.length) throw new EngineFailure('请选择征询人员');
  if (!text.trim()) throw new EngineFailure('请输入征询问题');
  if (userIds.some((id) => id === user.id || !isColleague(store, id))) {
    throw new EngineFailure('所选的征询人员不在可选范围内');
  }
  return store.together(() => {
    const asked = userIds.map((id) =>
      workItems.put(store, {
        id: newId(),
        processId: process.id,
        act: item.act,
        kind: 'question',
        group: newId(),
        takers: [{ id }],
        state: words.STATE_NOTSTARTED,
        startedAt: timeText(now),
        done: [],
        attributes: {},
        question: { text, askedAt: item.id },
      }),
    );
    return { item, steps: told(store, process, asked, '') };
  });
}

/** What was asked from this work item, or is asked with it, and the answers as far as they are there. */
export function consultationsOf(acting: Acting, item: WorkItem): Consultation[] {
  const { store } = acting;
  if (!hearsOpinion(acting, item)) return [];
  return itemsOf(store, item.processId).flatMap((asked) => {
    if (!asked.question || ![asked.id, asked.question.askedAt].includes(item.id)) return [];
    const isAnswered = !isOpen(asked);
    return {
      question: asked.question.text,
      answer: (isAnswered && opinions.find(store, asked.id)?.opinion) || '',
      answerDate: asked.endedAt ?? '',
      parameters: { operUserName: nameOf(store, asked.takers[0]?.id) },
    };
  });
}
