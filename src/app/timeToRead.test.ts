/*
 * Checks that a short notice passes unchanged, while a long one gets a duration.
 */
import { expect, test, vi } from 'vitest';
import type { Notices } from '@/core/notices';
import { withTimeToRead } from './timeToRead';

test('what takes longer to read stays longer than a few words do', () => {
  const warning = vi.fn();
  const { message } = withTimeToRead({ message: { warning } } as unknown as Notices);
  const long = '还款情况已变化，下一期为2027-07-10的第2期，剩余本金2,719,998.77，请退回申请人重新打开并核对';
  for (const text of ['保存成功!', long]) message.warning(text);
  expect(warning.mock.calls).toEqual([['保存成功!'], [expect.objectContaining({ content: long })]]);
  // 57 characters, 31 of them Chinese: 1 + (57 + 46.5) / 15 makes 7.9 seconds.
  expect(warning.mock.lastCall?.[0].duration).toBeGreaterThan(7);
});
