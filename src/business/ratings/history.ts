/** What is known of a customer before it is rated. Only what was released counts. */
import type { Company, CustomerId } from '@/business/customers';
import dayjs from '@/core/dayjs';
import { released, strict, whereForm } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { RATING, type RatingDocument } from './records';

/** How a former rating is told. */
export interface RatingSummary {
  ratingResult: string;
  /** "Jul-2022", in all languages. */
  ratingDate: string;
  orgRatingDate: string;
  nextReviewDate?: string;
}

/** What has no date isn't rated yet. */
async function ratingsOf(customerUniqueId: CustomerId): Promise<RatingDocument[]> {
  const found = await strict.getDocumentsByCondition({
    payLoad: { ...released(RATING), searchFactors: whereForm({ customerUniqueId }) },
  });
  return found.filter(({ content }) => content.formData.ratingDate);
}

const newestBy =
  <T>(dateOf: (one: T) => string | undefined) =>
  (one: T, other: T): number =>
    (dateOf(other) ?? '').localeCompare(dateOf(one) ?? '');

export const getCustRatingInfo = async (customerUniqueId: CustomerId): Promise<RatingSummary[]> =>
  summariesOf(await ratingsOf(customerUniqueId));

/** The same for the group to which a customer belongs; none where it belongs to none. */
export const getGroupRatingInfo = async ({
  isBelongToGroup,
  groupCustsId,
}: Pick<Company, 'isBelongToGroup' | 'groupCustsId'>): Promise<RatingSummary[]> =>
  isBelongToGroup === '1' && groupCustsId ? getCustRatingInfo(groupCustsId) : [];

/** The newest first, by the day of the rating. */
export const summariesOf = (ratings: readonly RatingDocument[]): RatingSummary[] =>
  ratings
    .map(({ content }) => content.formData)
    .sort(newestBy(({ ratingDate }) => ratingDate))
    .map(({ ratingResult = '', ratingDate: orgRatingDate = '', nextReviewDate }) => {
      const [year, month] = orgRatingDate.split('-');
      return { ratingResult, ratingDate: `${MONTHS[Number(month) - 1]}-${year}`, orgRatingDate, nextReviewDate };
    });

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** The newest first, by the time at which they were written. */
export const getCustRatingList = async (customerUniqueId: CustomerId): Promise<RatingDocument[]> =>
  (await ratingsOf(customerUniqueId)).sort(newestBy(({ createdTime }) => createdTime));

const ask = <T extends object>(code: string, collectionName: string, key: string, id: string) =>
  strict.getDocumentBySqlCode<T>(
    storedQuery({ collectionName, serviceName: 'credit' }, `RatingReport-${code}`, { [key]: id }),
  );

const COMPANIES = 'customer_basic_info_res';

/** The limits that a customer has, and those of others for which it stands in. */
export const getRequestedLimit = async (id: CustomerId): Promise<number> =>
  (await ask<{ totalAmount?: number }>('getRequestedLimit', COMPANIES, 'uniqueId', id))?.totalAmount ?? 0;

/** The name of the customer's group. */
export const getGroupInfo = async (id: CustomerId): Promise<string> =>
  (await ask<{ content?: { formData?: { custName?: string } } }>('getGroupInfo', COMPANIES, 'custId', id))?.content
    ?.formData?.custName ?? '';

interface Since {
  since?: string | null;
}

/** "11-05-2019": since when companies of this person have limits. */
export const getPersonSince = async (id: CustomerId) =>
  dayFirstApproved(await ask<Since>('getPersonSince', 'customer_person_info_res', 'personId', id));

/** The same for a customer and the members of its group. */
export const getGroupSince = async (id: CustomerId) =>
  dayFirstApproved(await ask<Since>('getGroupSince', COMPANIES, 'uniqueId', id));

const dayFirstApproved = (answer: Since | null | undefined) =>
  answer?.since ? dayjs(answer.since).format('MM-DD-YYYY') : answer?.since;
