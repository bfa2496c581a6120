/** The opinion that somebody gives at a station: where it is kept, and what it means to the operations. */

import dayjs from '@/core/dayjs';
import { strict } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import type { CheckAnswer, PressedOperation, UnitChecks } from '../checks';
import type { ContextId, WorkItem } from '../records';
import { callEngine } from '../service';

declare module '@/engine/handed' {
  interface Handed {
    opinionEdit: 'noButton' | 'openModal' | 'applicationDefinitionId' | 'opinonList' | 'mayApprove';
    OpinonInfo: 'taskGuideData' | 'taskGuideContextId' | 'taskGuideFlag' | 'contextData' | 'opinonList' | 'mayApprove';
  }
}

export interface GivenOpinion {
  agree?: string;
  opinion?: string;
}

/** Stations whose opinion stays in its form: the engine keeps no record of it. */
const UNRECORDED = new Set(['specialPriceApply_Act1']);

/**
 * Records an opinion with the engine, which keeps what the client doesn't know. `contextId` is that of the unit which
 * holds the opinion.
 */
export async function recordOpinion(
  contextId: ContextId,
  { actDefId }: Pick<WorkItem, 'actDefId'>,
  { agree = '', opinion = '' }: GivenOpinion,
): Promise<void> {
  if (UNRECORDED.has(actDefId)) return;
  const { data } = await callEngine('queryOpinion', { taskGuideContextId: contextId });
  if (!data) throw new RequestFailure('missing');
  const workDate = dayjs(data.workDate || undefined).format('YYYY-MM-DD HH:mm:ss');
  await dispatch({
    type: 'taskguide/saveOpinion',
    payload: {
      taskGuideContextId: contextId,
      context: {},
      param: { flowOpinion: { ...data, agree, opinion, workDate } },
    },
  });
  await dispatch({ type: 'taskguide/setOpinionValueToBackOper', payload: { opinion: opinion || agree } });
}

const PLACE = { collectionName: 'opinion_edit_info', serviceName: 'credit' };
const SCHEMA = { uniqueCode: 'opinionEdit', content: { collectionName: PLACE.collectionName } };

/** The document behind the opinion form, one for each work item; its other fields stay. */
async function keepAgreement(work: WorkItem, agree: string): Promise<void> {
  const [existing] = await strict.getDocuments({ ...PLACE, condition: { workItem: work.id } });
  if (existing) {
    await strict.updateFields(fieldsOf(PLACE, existing.uniqueId, { agree }));
  } else {
    const formData = { workItem: work.id, flowId: work.processInstId, agree };
    await strict.createDocument({ serviceName: PLACE.serviceName, schema: SCHEMA, content: { formData } });
  }
}

/**
 * The answer of a page that holds an opinion: to approve is an opinion in itself, which is recorded once the operation
 * has succeeded.
 */
export async function buttonController({ operation, work, unit }: PressedOperation): Promise<CheckAnswer | undefined> {
  if (operation.applicationDefinitionId !== 'approve') return undefined;
  const { data } = await callEngine('queryOpinion', { taskGuideContextId: unit.contextId });
  if (data?.agree) return undefined;
  return {
    async follow() {
      await recordOpinion(unit.contextId, work, { agree: 'Approved', opinion: data?.opinion });
      await keepAgreement(work, 'Approved');
    },
  };
}

export const opinionChecks: UnitChecks = { beforeOperation: buttonController };

/** For steps without a unit that holds it: the opinion is asked for when the task is sent on. */
export const asksForOpinion: UnitChecks = {
  async beforeOperation({ operation, unit }) {
    if (!['submit', 'approve'].includes(operation.applicationDefinitionId)) return undefined;
    const { data } = await callEngine('queryOpinion', { taskGuideContextId: unit.contextId });
    return data?.agree || data?.opinion ? undefined : { askOpinion: { unit: unit.contextId } };
  },
};
