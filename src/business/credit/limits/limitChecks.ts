/** What the limits of an application say to an operation, and what follows it. */
import { askForControllers, COMPANY } from '@/business/customers';
import { strict } from '@/core/documents';
import type { CheckAnswer, PressedOperation, UnitChecks } from '@/workflow/checks';
import { AMENDMENT, FLOW, LIMIT, type LimitDocument, roeFieldsOf } from '../records';
import {
  type Passed,
  recordRatingApproval,
  recordRatingVeto,
  refreshRatingDates,
  resetLimitValidation,
  saveApplyAmountTotal,
  submitRating,
} from './followUps';
import { isHeadOfSales, noteHeadOfSales } from './headOfSales';
import { limitsAfter, limitsOf } from './limits';
import { checkLimitRatings, checkNurelNo } from './obstacles';
import { chosenQuotationObstacle } from './quotations';

/** For those who work on the limits: they hand on nothing that stands in somebody's way later. */
export const limitChecks: UnitChecks = {
  async beforeOperation(pressed) {
    const passed = await passedBy(pressed);
    const { id } = pressed.operation.applicationDefinitionEntity;
    if (!passed || !['submit', 'approve'].includes(id)) return followingReview(id, passed);
    const { processDefinitionId, actDefId } = passed.work;
    const limits = await limitsAfter(passed.applyId, processDefinitionId);
    // Customers whose limits are only amended have had their numbers checked.
    const isNumbered = processDefinitionId === FLOW.amendment;
    // The analyst of a review rates the customers anew.
    const isRatedLater = processDefinitionId === FLOW.review && actDefId === 'newCreditApproval_Act1';
    const refuse =
      (isNumbered ? undefined : await checkNurelNo(limits)) ??
      (isRatedLater ? undefined : await checkLimitRatings(limits)) ??
      (await otherPrice(isNumbered ? await limitsOf(passed.applyId, false, AMENDMENT) : limits));
    if (refuse) return { refuse };
    return {
      async follow() {
        await saveApplyAmountTotal(passed);
        await followingReview(id, passed)?.follow?.({});
        if (passed.work.actDefId === 'newCreditApproval_Act3') await askForControllersOf(limits);
      },
    };
  },
};

/** For those who only read them. */
export const shownLimitChecks: UnitChecks = {
  async beforeOperation(pressed) {
    const { operation, work } = pressed;
    // Some approve without opening the limits.
    if (isHeadOfSales(work)) return { write: () => noteHeadOfSales(work) };
    return followingReview(operation.applicationDefinitionEntity.id, await passedBy(pressed));
  },
  async afterDialog(pressed) {
    const passed = await passedBy(pressed);
    const isHandedOver =
      pressed.operation.applicationDefinitionId === 'submitSomeOne' &&
      ['newCreditApproval_Act4', 'annualReview_Act4'].includes(pressed.work.actDefId);
    if (!passed || !isHandedOver) return undefined;
    const place = passed.work.processDefinitionId === FLOW.amendment ? AMENDMENT : LIMIT;
    const [first] = await limitsOf(passed.applyId, false, place);
    if (!first) return undefined;
    const pricing = Object.values(roeFieldsOf(first.content.formData));
    return { follow: () => resetLimitValidation(passed, place, pricing) };
  },
};

/** Amounts may have been changed since their quotation was chosen. */
async function otherPrice(priced: readonly LimitDocument[]): Promise<readonly [string, string] | undefined> {
  for (const { content } of priced) {
    const refusal = await chosenQuotationObstacle(content.formData);
    if (refusal) return refusal;
  }
  return undefined;
}

async function passedBy({ work, context }: PressedOperation): Promise<Passed | undefined> {
  const { applyId, limitType } = await context();
  return applyId ? { work, applyId: String(applyId), limitType } : undefined;
}

/** In a review the ratings of its customers are decided on together with the limits. */
function followingReview(operation: string, passed: Passed | undefined): CheckAnswer | undefined {
  if (!passed) return undefined;
  if (passed.work.processDefinitionId !== FLOW.review) {
    return operation === 'endPZ' ? { follow: () => submitRating(passed) } : undefined;
  }
  const follow = {
    veto: () => recordRatingVeto(passed),
    approve: () => recordRatingApproval(passed),
    submit: () => refreshRatingDates(passed),
    endPZ: () => refreshRatingDates(passed),
  }[operation];
  return follow && { follow };
}

async function askForControllersOf(limits: readonly LimitDocument[]): Promise<void> {
  const ids = limits.flatMap(({ content }) => content.formData.custId ?? []);
  await askForControllers(await strict.getDocumentsByIds({ ...COMPANY, ids: [...new Set(ids)] }));
}
