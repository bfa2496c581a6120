/*
 * Reads the versions of a company from the test data and checks that each shows its own released
 * state, not the latest one.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { belongingsIn, versionsOfCompany } from './versions';

startServer({ user: 'zhangwei' });

test('a version has the states that were released with it, ratings with the newest first', async () => {
  // The newest version comes first, hence the order of the names.
  const [second, first] = await versionsOfCompany('cust1001');
  const values = async (version: typeof first, code: string, collectionName: string, field: string) =>
    (await belongingsIn(version, { code, collectionName, name: '' })).map(({ content }) => content.formData[field]);

  // Turned round to read in order of time: the capital was 6400, then 8000.
  expect([first, second].map((one) => one?.customer?.content.formData.registeredCapital)).toEqual([6400, 8000]);
  const shares = ['shareholderInfo', 'customer_shareholder_info', 'shareholdingRatio'] as const;
  expect(await values(first, ...shares)).toEqual([100]);
  expect(await values(second, ...shares)).toEqual([80, 20]);
  const ratings = await values(second, 'custRatingInfo', 'customer_rating_info', 'ratingDate');
  // Sorts a copy, since `sort` and `reverse` work in place and would otherwise compare the list
  // with itself.
  expect(ratings).toEqual([...ratings].sort().reverse());
  expect(await values(second, 'majorInfo', 'customer_majorInfo_info', 'majorEvent')).toEqual([]);
});
