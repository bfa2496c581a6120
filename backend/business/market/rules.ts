/*
 * Says for three market collections who may change a record and what speaks against saving it.
 * Each rule starts from the shared `SALES`; plans and talks add an author check, and a talk is
 * also held against the plan it names.
 */
import type { CollectionRule, Owned, Rules } from '@backend/server/collectionRules';
import type { Store } from '@backend/server/contract';
import { SALES } from '@backend/server/customerRights';

/** Plans and talks are their author's: others read them. */
const own: Pick<CollectionRule, 'takes' | 'refusal'> = {
  takes: ({ createdUserId }, user) => createdUserId === user.id,
  refusal: '只有创建人可以修改或删除 / Only its author can change or delete this',
};

export const rules: Rules = {
  market_plan_info: { ...SALES, ...own },
  site_visits_record: {
    ...SALES,
    ...own,
    // Stands after `...own`, so it replaces the `takes` from there and has to repeat the author
    // check.
    takes: (log, user, store) => log.createdUserId === user.id && isOfOwnPlan(log, user.id, store),
    objection: ({ id, content }, store) => {
      const { planId } = content.formData;
      // The record's own id is left out, or saving it a second time would clash with itself.
      // Without a `planId` nothing is compared.
      const isTaken =
        planId &&
        store.all('site_visits_record').some((one) => one.id !== id && one.content.formData.planId === planId);
      return isTaken ? '该计划已有拜访记录 / This plan has its record already' : undefined;
    },
  },
  Opportunity_Info: SALES,
};

function isOfOwnPlan({ content }: Owned, userId: string, store: Store): boolean {
  const { planId } = content.formData;
  const plan = planId ? store.find('market_plan_info', String(planId)) : undefined;
  // A talk without a plan, or whose plan isn't found, passes here.
  return !plan || plan.createdUserId === userId;
}
