import { isEqual, omit } from 'lodash-es';
import type { SignedIn, Store } from '../contract';
import type { CollectionRule, Rules } from '../rules';
import { stationOf } from '../workflow/definitions';
import { runningFlowsOf } from '../workflow/limitLife';
import { isOpen, itemsOf, processes } from '../workflow/records';
import { hasItem, worksOn } from '../workflow/sight';

/** A rating comes into force by its approval alone. From then on, those who approved it only add what they said. */
const takesRating: CollectionRule['takes'] = ({ id = '', status, content: { formData } }, user, store) => {
  const inForce = store.find('customer_rating_info_res', id);
  // What names its customer so goes out with the customer's next release.
  if (inForce || status === 'RELEASE' || formData.customerId) {
    return isEqual(omit(formData, 'opinionList'), omit(inForce?.content.formData, 'opinionList'));
  }
  const approvals = store
    .all('flow_business_record')
    .filter(({ content }) => content.flowState === 'R' && content.formData.ratingUniqueId === id);
  return (
    approvals.every((process) => fillsIn(process.id, user, store)) &&
    runningFlowsOf(store, formData.applyId).every((process) => worksOn({ store, user }, process.id))
  );
};

/** Who checks a rating reads it, and who has sent it on no longer changes what the others look at. */
function fillsIn(processId: string, user: SignedIn, store: Store): boolean {
  const { key } = processes.find(store, processId) ?? {};
  return itemsOf(store, processId).some(
    (item) =>
      isOpen(item) &&
      hasItem(user, item) &&
      stationOf(key ?? '', item.act).units.some(({ page }) => page === 'ratings/CustomerRating'),
  );
}

export const rules: Rules = {
  // All ratings are made on these.
  uni_rating_template: { write: ['admin', 'CA'] },
  customer_rating_info: { takes: takesRating, isKept: ({ status }) => status !== 'NEW' },
};
