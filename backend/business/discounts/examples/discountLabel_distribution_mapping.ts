/** Who holds which label: one document for all, which every change rewrites. */
import { discounts } from '@backend/story/discounts';
import { day, written } from '@backend/story/records';
import { MAPPING_ID } from '@/business/discounts/records';

const mappinglist = discounts.flatMap(({ id, held }) =>
  held ? [{ custId: held.by, discountLabelId: id, labelDistributionDate: day(held.on) }] : [],
);

export const examples = [written(MAPPING_ID, { mappinglist }, { on: -60 })];
