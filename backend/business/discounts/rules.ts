/** Business development makes discount labels and gives them to customers; processes do so besides. */
import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import { LABEL_CUSTOMERS } from '@/business/discounts/records';
import { disturbsDrawdowns, releaseLabel } from './discounts';

const theirs = { write: ['BD', 'BDHead'] } satisfies CollectionRule;
/** A label goes with its released copy. */
const withCopies = { ...theirs, copies: { 'DELETE document': theirs.write } } satisfies CollectionRule;

export const rules: Rules = {
  discountLabel_detailed_info: {
    ...withCopies,
    onRelease: releaseLabel,
    // What was drawn by it names it for good.
    isKept: ({ id }, _, store) =>
      store.all('contract_main_info').some(({ content }) => content.formData.discountLabelId === id),
  },
  discountLabel_customer_info: {
    ...withCopies,
    objection: ({ id, content: { formData } }, store) =>
      store
        .all(LABEL_CUSTOMERS.collectionName)
        .some((one) => one.id !== id && one.content.formData.discountLabelId === formData.discountLabelId)
        ? '他人已为此标签分配客户，请刷新页面 / Somebody else has given this label to customers, please open the page anew'
        : undefined,
  },
  discountLabel_satisfy_mapping: theirs,
  discountLabel_distribution_mapping: {
    ...theirs,
    remove: 'nobody',
    objection: (mapping, store) =>
      disturbsDrawdowns(mapping, store)
        ? '客户在DrawDown流程中，无法修改! / The customer is in the drawdown process and cannot be modified!'
        : undefined,
  },
  discountLabel_distribution_info: {},
  // How a debtor's rents are computed, by agreement.
  special_schema_apply: {},
};
