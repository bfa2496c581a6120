import { flowsOf } from '@backend/business/credit/limitLife';
import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import { sameBut } from '@backend/store/sameValues';
import { namedIn } from '@backend/workflow/definitions';
import { runningRecords } from '@backend/workflow/records';
import { hasSentOn, mayFollow, worksOn } from '@backend/workflow/sight';

/** What those who decide on a rating add, and the version of the customer with which it goes out. */
const ADDED = ['opinionList', 'nextReviewDate', 'customerCommitId'];

/** Where ratings are filled in. Who checks one only reads it. */
const PAGES = ['ratings/CustomerRating', 'credit/RatingReview'];

/** A rating comes into force by its approval alone, and stays as it was approved. */
const takesRating: CollectionRule['takes'] = (rating, user, store) => {
  const { id = '', status, schemaUniqueCode, content } = rating;
  const { formData } = content;
  const inForce = store.find('customer_rating_info_res', id);
  // What names its customer so goes out with the customer's next release.
  if (inForce || status === 'RELEASE' || formData.customerId) {
    return sameBut(ADDED, formData, inForce?.content.formData ?? {});
  }
  const before = store.find('customer_rating_info', id)?.content.formData;
  // What a review asks for stays with it.
  if (before?.applyId && before.applyId !== formData.applyId) return false;
  const isAddition = before && sameBut([...ADDED, 'ratingDate'], formData, before);
  const reviews = flowsOf(store, formData.applyId);
  // Whoever approves it reads it on the form on which it was filled in. A review chooses that anew.
  if (!reviews.length && formData.schemaCode !== schemaUniqueCode) return false;
  const approvals = runningRecords(store).filter((process) => namedIn(process, 'ratingUniqueId') === id);
  return [...approvals, ...reviews].every(
    (process) => worksOn({ store, user }, process.id, PAGES) || (isAddition && hasSentOn({ store, user }, process.id)),
  );
};

/** The opinions on a rating stand in a record of their own, too. */
const takesOpinions: CollectionRule['takes'] = ({ content }, user, store) => {
  const rating = store.find('customer_rating_info', String(content.formData.ratingUniqueId))?.content.formData;
  return flowsOf(store, rating?.applyId).every(({ id }) => mayFollow({ store, user }, id));
};

export const rules: Rules = {
  // All ratings are made on these.
  uni_rating_template: { write: ['admin', 'CA'] },
  customer_rating_opinion: { takes: takesOpinions },
  customer_rating_info: {
    takes: takesRating,
    isKept: ({ status }) => status !== 'NEW',
    // Each on a form that the review has chosen.
    filledIn: { pages: {}, at: ({ content }, store) => flowsOf(store, content.formData.applyId) },
  },
};
