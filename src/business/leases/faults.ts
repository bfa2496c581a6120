/** Whether what a project leases is listed in full and worth the money: asked by its page, and once more at each submit. */
import type { BusinessDocument } from '@/core/documents/types';
import { compareAmounts, sumOf } from '@/core/money';
import type { Lease } from './records';

export type LeaseWithItems = BusinessDocument<Lease> & { content: { leaseItemsInfo?: readonly unknown[] } };

export const totalOf = (leases: readonly BusinessDocument<Lease>[]): number =>
  sumOf(leases, ({ content }) => content.formData.totalNetWorth);

export type Said = readonly [chinese: string, english: string];

/** Why the leases can't be handed in. Without a quotation nothing is known of the money. */
export function faultsOf(leases: readonly LeaseWithItems[], principal: number | undefined): Said[] {
  if (!leases.length) return [['租赁物列表不能为空!', 'There are no leased assets yet!']];
  const empty = leases.filter(({ content }) => !content.leaseItemsInfo?.length);
  if (empty.length === leases.length) {
    return [['所有租赁物都没有维护清单，请维护！', 'None of the leased assets has its items yet!']];
  }
  if (empty.length) {
    return empty.map(({ content }) => {
      const no = content.formData.LeaseItemNumber;
      return [`编号为：${no} 的租赁物清单为空，请维护!`, `${no} has no items yet!`];
    });
  }
  return compareAmounts(totalOf(leases), principal ?? 0) < 0
    ? [['租赁物总价值不能小于融资金额！', 'The leased assets are worth less than the financed amount!']]
    : [];
}
