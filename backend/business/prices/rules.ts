/** What the firm's prices are computed from, and which of them single customers get. */
import { type CollectionRule, isAmong, type Owned, type Rules } from '@backend/server/collectionRules';
import { sameBut } from '@backend/store/sameValues';
import { decidedIn, mayFillIn } from '@backend/workflow/subjects';
import { IN_FORCE, OVER } from '@/business/prices/records';
import { ASSIGNMENTS } from './prices';

const priced = { write: ['param:edit'] } as const;

/** Who gives customers their labels. */
const ASSIGNERS = ['SalesHead', 'param:edit'];

/**
 * Assigning a label gives the rates of that label, and ends what was assigned before. Other rates come into force by a
 * process, which begins with a draft.
 */
const assignment: CollectionRule = {
  refusal:
    '定价标签由部门负责人分配，特殊价格须经审批 / Heads of division assign labels; other prices need an approval',
  takes(document, user, store) {
    const { id = '', content } = document;
    const { state, labelId, annualinterestrate, xirr, custId } = content.formData;
    const before = store.find(ASSIGNMENTS, id)?.content.formData;
    // Whoever fills in a process decides on the price, not on whose it is.
    if (!state) {
      return (!before || before.custId === custId) && mayFillIn({ store, user }, ASSIGNMENTS, document, undefined);
    }
    if (!isAmong(user, ASSIGNERS) || decidedIn(store, ASSIGNMENTS, id)) return false;
    if (state === OVER) return Boolean(before && sameBut(['state'], content.formData, before));
    const label = store.find('price_label', String(labelId ?? ''))?.content.formData;
    return (
      state === IN_FORCE &&
      (!before || before.state === IN_FORCE) &&
      label?.state === IN_FORCE &&
      label.standardAIR === annualinterestrate &&
      label.standardXIRR === xirr
    );
  },
  isKept: ({ id, content }: Owned, _, store) =>
    content.formData.state === OVER ||
    store.all('contract_main_info').some((contract) => contract.content.formData.PricingLabel === id),
};

export const rules: Rules = {
  alg_template_config: priced,
  manufacturer_alg_template_config: priced,
  minimum_factoring_rate: priced,
  multiple_fund_cost_rate: priced,
  // Whoever holds it goes by it: it can be put out of force.
  price_label: {
    ...priced,
    isKept: ({ id }, _, store) => store.all(ASSIGNMENTS).some(({ content }) => content.formData.labelId === id),
  },
  price_reference_data: priced,
  price_schema: priced,
  allocation_price_Tab: assignment,
};
