/** What happens to the limits and ratings of an application once an operation of its process has succeeded. */

import type { Rating, RatingDocument } from '@/business/ratings';
import { businessDate, now } from '@/core/clock';
import { type FormValues, formFields, strict, whereForm } from '@/core/documents';
import { sumOf } from '@/core/money';
import { signedInUser } from '@/core/user';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import type { WorkItem } from '@/workflow/records';
import { FLOW, LIMIT, nextReviewAfter, type Opinion, PRICED, PROCESS, RATING, ROE } from '../records';
import { limitsAfter } from './limits';

export interface Passed {
  work: WorkItem;
  applyId: string;
  limitType?: unknown;
}

/** Somebody has to look at the limits, or their amendments, again; a priced one loses its return on equity. */
export const resetLimitValidation = (
  { applyId, limitType }: Passed,
  place: { collectionName: string; serviceName: string } = LIMIT,
  pricing: readonly string[] = Object.values(ROE),
): Promise<unknown> =>
  strict.updateFields({
    ...place,
    searchFactors: whereForm({ applyId }),
    fieldFactors: formFields({
      _isValidate: false,
      ...(limitType === PRICED && Object.fromEntries(pricing.map((name) => [name, null]))),
    }),
  });

const writeToProcess = (processId: string, values: FormValues): Promise<unknown> =>
  strict.updateFields(fieldsOf(PROCESS, processId, values));

/** What was added to limits is priced and checked anew after the application has been handed in. */
export async function saveApplyAmountTotal(passed: Passed): Promise<void> {
  const { work, applyId } = passed;
  if (work.processDefinitionId === FLOW.addition && work.actDefId === 'newCreditApproval_Act1') {
    await resetLimitValidation(passed);
  }
  const limits = await limitsAfter(applyId, work.processDefinitionId);
  const applyAmtTotal = sumOf(limits, ({ content }) => content.formData.totalLimitAmount);
  await writeToProcess(work.processInstId, { applyAmtTotal });
}

/** Whether the process ends once operations are done. It doesn't when the limits came back after that was decided. */
export const updateFlowEnd = (processId: string, flowEnd: boolean): Promise<unknown> =>
  writeToProcess(processId, { flowEnd });

const ratingsOf = (applyId: string): Promise<RatingDocument[]> =>
  strict.getDocuments({ ...RATING, condition: { applyId } });

const changeRating = ({ uniqueId }: RatingDocument, values: FormValues): Promise<unknown> =>
  strict.updateFields(fieldsOf(RATING, uniqueId, values));

const OPINIONS = { collectionName: 'customer_rating_opinion', serviceName: 'credit' };

const initOpinionListItem = (work: WorkItem, opinion: 'veto' | 'approve'): Opinion => {
  const {
    id = '',
    organizations,
    name = '',
  } = (signedInUser().currentUser ?? {}) as {
    id?: string;
    name?: string;
    organizations?: readonly { organizationName?: string }[];
  };
  return {
    workItem: work.id,
    userId: id,
    department: organizations?.[0]?.organizationName ?? '',
    role: work.activityDefinitionEntity.name,
    name,
    opinion,
    time: now().format('YYYY-MM-DD HH:mm:ss'),
  };
};

/** Each work item has one say on a rating, however often this is repeated. */
async function recordOpinion({ work, applyId }: Passed, opinion: 'veto' | 'approve'): Promise<void> {
  for (const rating of await ratingsOf(applyId)) {
    const said = rating.content.formData.opinionList ?? [];
    if (said.some(({ workItem }) => workItem === work.id)) continue;
    const opinionList = [...said, initOpinionListItem(work, opinion)];
    await changeRating(rating, { opinionList });
    await strict.updateFields({
      ...OPINIONS,
      searchFactors: whereForm({ ratingUniqueId: rating.uniqueId }),
      fieldFactors: formFields({ opinionList }),
    });
  }
}

export const recordRatingVeto = (passed: Passed): Promise<unknown> => recordOpinion(passed, 'veto');

/** The customers are rated so when the process ends well: somebody may still refuse, and the server does it then. */
export const recordRatingApproval = (passed: Passed): Promise<unknown> => recordOpinion(passed, 'approve');

/** A rating counts from its day, or from today. */
export function ratingDates({ ratingDate = businessDate(), dateNextReview }: Rating) {
  return { ratingDate, nextReviewDate: nextReviewAfter(ratingDate, dateNextReview) };
}

/** Dates those that have none yet. */
export async function refreshRatingDates({ applyId }: Pick<Passed, 'applyId'>): Promise<void> {
  for (const rating of await ratingsOf(applyId)) {
    const { formData } = rating.content;
    if (!formData.nextReviewDate) await changeRating(rating, ratingDates(formData));
  }
}

/** Dates all ratings of the application, whatever they said before. */
export async function submitRating({ applyId }: Pick<Passed, 'applyId'>): Promise<void> {
  for (const rating of await ratingsOf(applyId)) await changeRating(rating, ratingDates(rating.content.formData));
}
