/*
 * Records which debtors satisfy each discount, two days before the discount begins.
 */
import { discounts } from '../../story/discounts';
import { written } from '../../story/records';

export const examples = discounts.map(({ id, from, meantFor }) =>
  written(id.replace('discountlabel', 'satisfied'), { discountLabelId: id, debtorIdList: meantFor }, { on: from - 2 }),
);
