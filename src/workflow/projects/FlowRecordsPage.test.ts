/*
 * Checks how `withDivisions` reshapes rows: codes become names, an unknown code stays as it is,
 * and a debtor without codes adds nothing to the text.
 */
import { expect, test, vi } from 'vitest';
import { paramUtil } from '@/admin/params';
import { withDivisions } from './FlowRecordsPage';

test('reasons become a list, and the divisions of the debtors a text', async () => {
  vi.spyOn(paramUtil, 'get').mockResolvedValue([
    { name: 'lease', title: '租赁' },
    { name: 'factoring', title: '保理' },
  ] as never);
  const debtorId = '["cust1001","cust1002"]';
  // Each row brings a stored division, so an undefined result proves that it was dropped and not
  // merely left unreplaced.
  const divisionsOf = async (relevanceDivision: unknown, of = debtorId) =>
    (await withDivisions([{ debtorId: of, relevanceDivision, division: 'stored' }]))[0]?.division;

  expect(await withDivisions([{ reason: 'a,b' }])).toEqual([{ reason: ['a', 'b'] }]);
  expect(await divisionsOf([['lease', 'factoring'], ['other']])).toBe('租赁、保理；other');
  expect(await divisionsOf([undefined, ['lease']])).toBe('租赁');
  expect(await divisionsOf([['lease']], '[]')).toBeUndefined();
  expect(await divisionsOf(undefined)).toBeUndefined();
});
