/*
 * Checks which text ends up beside an answer when no committee is asked: a written one stays, "同意"
 * or nothing gives way.
 */
import { expect, test } from 'vitest';
import { linkCalc } from './opinions';

test.each([
  ['yes', '', '同意'],
  ['no', '同意', ''],
  ['yes', '车辆已验收，同意起租', '车辆已验收，同意起租'],
  ['no', '抵押尚未登记', '抵押尚未登记'],
])('the answer "%s" beside the text "%s" leaves "%s"', async (changedValue, opinion, text) => {
  const record = { changedValue, params: { yes: '同意' }, formData: { opinion } };
  expect(await linkCalc?.checkAgree?.(record as never, {} as never)).toEqual([changedValue, text]);
});
