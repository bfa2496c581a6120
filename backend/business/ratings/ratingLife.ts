/** What becomes of a rating when its process ends well: it is in force, and the customer's record says so. */
import { changeCustomer } from '@backend/business/customers/changing';
import type { Store } from '@backend/server/contract';
import { publish, save, withFields } from '@backend/store/versions';
import dayjs from 'dayjs';
import { nextReviewAfter } from '@/business/credit/records';

export const RATINGS = 'customer_rating_info';
/** With these a customer is no party for new business. */
const PROHIBITING = ['21', '22'];

export function approveRating(store: Store, id: string, { by, now }: { by?: string; now: Date }): void {
  const rating = store.find(RATINGS, id);
  if (!rating || rating.status === 'RELEASE') return;
  const { customerUniqueId, ratingResult, ratingMethod, dateNextReview, ...known } = rating.content.formData;
  const customerId = String(customerUniqueId);
  const ratingDate = String(known.ratingDate || dayjs(now).format('YYYY-MM-DD'));
  const nextReviewDate = known.nextReviewDate || nextReviewAfter(ratingDate, Number(dateNextReview));
  const approved = withFields(rating, { customerId, custId: customerId, ratingDate, nextReviewDate });
  publish(store, RATINGS, save(store, RATINGS, approved, by), by);
  const prohibited = PROHIBITING.includes(String(ratingResult)) && { prohibitedRelationship: '1' };
  const fields = { interiorRating: ratingResult, ratingMethod, ratingDate, ...prohibited };
  changeCustomer(store, customerId, fields, { by, children: ['custRatingInfo'] });
}
