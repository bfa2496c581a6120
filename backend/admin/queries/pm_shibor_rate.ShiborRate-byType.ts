import type { StoredQuery } from '@backend/server/contract';

/** The SHIBOR rates of a level, the newest first. */
export const query: StoredQuery = ({ rateType }) => ({
  stages: [
    { $match: { 'content.formData.rateType': rateType } },
    { $project: { _id: 0, rateValue: '$content.formData.rateValue', startDate: '$content.formData.startDate' } },
    { $sort: { startDate: -1 } },
  ],
});
