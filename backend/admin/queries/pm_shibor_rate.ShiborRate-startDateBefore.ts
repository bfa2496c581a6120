import type { StoredQuery } from '@backend/server/contract';

/** The SHIBOR rate of a level that is in force on a day. */
export const query: StoredQuery = ({ rateType, startDate }) => ({
  stages: [
    { $match: { 'content.formData.rateType': rateType, 'content.formData.startDate': { $lte: startDate } } },
    { $project: { _id: 0, rateValue: '$content.formData.rateValue', startDate: '$content.formData.startDate' } },
    { $sort: { startDate: -1 } },
    { $limit: 1 },
  ],
});
