/** What becomes of a rating when its process ends well: it is in force, and the customer's record says so. */
import { changeCustomer } from '@backend/business/customers/changing';
import { notify } from '@backend/home/notices';
import type { Store } from '@backend/server/contract';
import { publish, save, withFields } from '@backend/store/versions';
import { holdersOf } from '@backend/workflow/people';
import dayjs from 'dayjs';
import { uniq } from 'lodash-es';
import { nextReviewAfter } from '@/business/credit/records';
import { type Company, isProblemGrade, stoppedByGrade } from '@/business/customers/records';

export const RATINGS = 'customer_rating_info';

interface Approval {
  /** Whose the documents are. */
  by?: string;
  /** From whom others hear of it. */
  decidedBy?: string;
  now: Date;
}

export function approveRating(store: Store, id: string, { by, decidedBy = '', now }: Approval): void {
  const rating = store.find(RATINGS, id);
  if (!rating || rating.status === 'RELEASE') return;
  const { customerUniqueId, ratingResult, ratingMethod, dateNextReview, ...known } = rating.content.formData;
  const customerId = String(customerUniqueId);
  const ratingDate = String(known.ratingDate || dayjs(now).format('YYYY-MM-DD'));
  const nextReviewDate = known.nextReviewDate || nextReviewAfter(ratingDate, Number(dateNextReview));
  const approved = withFields(rating, { customerId, custId: customerId, ratingDate, nextReviewDate });
  publish(store, RATINGS, save(store, RATINGS, approved, by), by);
  const customer = store.find('customer_basic_info', customerId)?.content.formData;
  // It counts from its day: another process may have rated the customer anew since.
  if (String(customer?.ratingDate ?? '') > ratingDate) return;
  const stopped = customer && stoppedByGrade(ratingResult, customer);
  const fields = { interiorRating: ratingResult, ratingMethod, ratingDate, ...stopped };
  markProblem(store, customerId, ratingResult, { by, now });
  changeCustomer(store, customerId, fields, { by, children: ['custRatingInfo', 'collectionInformation'] });
  if (stopped) tellOfStop(store, customer, String(stopped.relationshipProhibitedReason), { by: decidedBy, at: now });
}

const COLLECTION = 'customer_collection_info';

/** The customer's collection record says since when it is a problem. */
function markProblem(store: Store, id: string, ratingResult: unknown, { by, now }: Approval): void {
  const record = store.all(COLLECTION).find(({ content }) => content.formData.customerUniqueId === id);
  const problemObligor = isProblemGrade(ratingResult) ? '1' : '0';
  // Its page makes the record of a customer that has none, with its contacts.
  if (!record || record.content.formData.problemObligor === problemObligor) return;
  const problemObligorDate = problemObligor === '1' ? dayjs(now).format('YYYY-MM-DD') : null;
  save(store, COLLECTION, withFields(record, { problemObligor, problemObligorDate }), by);
}

/** Whoever looks after the customer learns that there is no more business with it, and so does the head of risk. */
function tellOfStop(store: Store, customer: Company, reason: string, sent: { by: string; at: Date }): void {
  const { custName = '', custEnglishName = custName, primaryMG, assistMG, bdMG } = customer;
  const managers = [primaryMG, assistMG, bdMG].flatMap((id) => id ?? []);
  const notice = {
    receivers: uniq([...managers, ...holdersOf(store, ['CRO'])]),
    title: '中止客户关系',
    enTitle: 'Relationship stopped',
    content: `${custName}：${reason}，不再开展新业务`,
    enContent: `${custEnglishName}: no new business after its latest rating`,
  };
  notify(store, notice, sent);
}
