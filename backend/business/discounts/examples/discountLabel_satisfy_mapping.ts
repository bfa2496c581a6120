/*
 * Derives one example mapping per discount, giving each label the debtors it is meant for.
 */
import { discounts } from '@backend/story/discounts';
import { written } from '@backend/story/records';

export const examples = discounts.map(({ id, from, meantFor }) =>
  written(id.replace('discountlabel', 'satisfied'), { discountLabelId: id, debtorIdList: meantFor }, { on: from - 2 }),
);
