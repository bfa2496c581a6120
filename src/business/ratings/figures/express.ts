/** What an express rating begins with: since when the customer has limits, and how it and its group were rated before. */
import type { Company, CustomerId } from '@/business/customers';
import dayjs from '@/core/dayjs';
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { getGroupRatingInfo, type RatingSummary } from '../history';

const NEW = '1';
const EXISTING = '2';

/** Whether the customer has no limit yet, or since when it has one. */
export async function judgeCustIfNew(custId: CustomerId) {
  const limits = await strict.getDocumentsByCondition<BusinessDocument<{ applyDate?: string }>>({
    payLoad: {
      collectionName: 'limit_credit_info_res',
      serviceName: 'credit',
      searchFactors: whereForm({ custId }),
    },
  });
  if (!limits.length) return { existLimit: NEW, existLimitTime: '' };
  const [first] = limits.flatMap(({ content }) => content.formData.applyDate ?? []).sort();
  return { existLimit: EXISTING, existLimitTime: first ? dayjs(first).format('MM-DD-YYYY') : '' };
}

/** The last three ratings side by side, the newest at the end, under the months in which they were given. */
function sideBySide(ratings: readonly RatingSummary[]) {
  const last = ratings.slice(0, 3).toReversed();
  const row = Object.fromEntries(
    last.map(({ ratingResult }, at) => [`ratingHistory${at + 4 - last.length}`, ratingResult]),
  );
  return { times: last.map(({ ratingDate }) => ratingDate), rows: last.length ? [{ id: 'history', ...row }] : [] };
}

export async function getRoleInfoList(
  customer: Pick<Company, 'isBelongToGroup' | 'groupCustsId'>,
  history: readonly RatingSummary[],
) {
  const [own, group] = [history, await getGroupRatingInfo(customer)].map(sideBySide);
  return {
    obligorRatingHistory: own?.rows,
    obligorTimeList: own?.times,
    groupRatingHistory: group?.rows,
    groupTimeList: group?.times,
  };
}
