import { isEqual, omitBy } from 'lodash-es';
import type { SignedIn, Store } from '../contract';
import type { CollectionRule, Rules } from '../rules';
import { stationOf } from '../workflow/definitions';
import { runningFlowsOf } from '../workflow/limitLife';
import { isOpen, itemsOf, processes, runningRecords } from '../workflow/records';
import { hasItem, worksOn } from '../workflow/sight';

/** What those who approved a rating add afterwards, and the version of the customer with which it goes out. */
const ADDED = /^(opinionList|nextReviewDate|.*CommitId)$/;
const approvedIn = (rating: object = {}) => omitBy(rating, (value, name) => value === undefined || ADDED.test(name));

/** A rating comes into force by its approval alone, and stays as it was approved. */
const takesRating: CollectionRule['takes'] = ({ id = '', status, content: { formData } }, user, store) => {
  const inForce = store.find('customer_rating_info_res', id);
  // What names its customer so goes out with the customer's next release.
  if (inForce || status === 'RELEASE' || formData.customerId) {
    return isEqual(approvedIn(formData), approvedIn(inForce?.content.formData));
  }
  const approvals = runningRecords(store).filter(({ content }) => content.formData.ratingUniqueId === id);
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
