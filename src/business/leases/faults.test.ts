/*
 * Checks which faults `faultsOf` finds, from leases written as short texts.
 */
import { expect, test } from 'vitest';
import { faultsOf, type LeaseWithItems } from './faults';

/** "ZW1 500": worth 500, with an item; "-" stands for none. */
const lease = (text: string): LeaseWithItems => {
  // "ZW1 500 -" gives a third part and so no items; "ZW3" alone has no worth, but an item.
  const [LeaseItemNumber, worth, none] = text.split(' ');
  const formData = { LeaseItemNumber, totalNetWorth: worth === undefined ? undefined : Number(worth) };
  return { id: '', uniqueId: '', content: { formData, leaseItemsInfo: none ? [] : [{}] } };
};

// 60.1 and 39.9 just reach 100 and pass, whereas 39.89 leaves 99.99 and fails.
test.each([
  [[], 100, ['租赁物列表不能为空!']],
  [['ZW1 500 -', 'ZW2 500 -'], 100, ['所有租赁物都没有维护清单，请维护！']],
  [
    ['ZW1 500 -', 'ZW2 500', 'ZW3 500 -'],
    100,
    ['编号为：ZW1 的租赁物清单为空，请维护!', '编号为：ZW3 的租赁物清单为空，请维护!'],
  ],
  [['ZW1 60.1', 'ZW2 39.9', 'ZW3'], 100, []],
  [['ZW1 60.1', 'ZW2 39.89'], 100, ['租赁物总价值不能小于融资金额！']],
  [['ZW1 0'], undefined, []],
])('leases %j for %s can be handed in but for: %j', (leases, principal, faults) => {
  expect(faultsOf(leases.map(lease), principal).map(([chinese]) => chinese)).toEqual(faults);
});
