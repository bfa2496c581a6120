/*
 * Runs the functions for express ratings against the test server's data: one customer with limits,
 * one without, and a group's ratings.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { getRoleInfoList, judgeCustIfNew } from './figures/express';
import { getCustRatingInfo } from './history';

startServer();

test('an express rating says since when a customer has limits, and how it was rated', async () => {
  // The expected day is read from the stored limit, so it isn't fixed here.
  const [limit] = await strict.getReleasedDocuments<{ content: { formData: { applyDate: string } } }>({
    collectionName: 'limit_credit_info',
    serviceName: 'credit',
    condition: { custId: 'cust1003' },
  });
  const [year, month, day] = limit?.content.formData.applyDate.split('-') ?? [];
  expect(await judgeCustIfNew('cust1003')).toEqual({ existLimit: '2', existLimitTime: `${month}-${day}-${year}` });
  expect(await judgeCustIfNew('cust1009')).toEqual({ existLimit: '1', existLimitTime: '' });

  const history = await getCustRatingInfo('cust1003');
  const roles = await getRoleInfoList({ isBelongToGroup: '1', groupCustsId: 'cust1008' }, history);
  // Two ratings fill the columns from the right, at + 4 - 2, so 2 and 3 are used and the newest
  // stands in 3.
  expect(roles.obligorRatingHistory).toEqual([{ id: 'history', ratingHistory2: '8', ratingHistory3: '7' }]);
  // `history` has the newest first, the columns the oldest.
  expect(roles.obligorTimeList).toEqual(history.map(({ ratingDate }) => ratingDate).toReversed());
  expect(roles.groupRatingHistory).toEqual([{ id: 'history', ratingHistory2: '4', ratingHistory3: '4' }]);
});
