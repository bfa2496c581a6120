/** What was decided on each label. */
import { discounts } from '@backend/story/discounts';
import { written } from '@backend/story/records';

/**
 * Each review carries its label's id as uniqueId and flowID, and is dated three days before the
 * label begins, one before its mapping.
 */
export const examples = discounts.map(({ id, code, name, from }) =>
  written(
    id.replace('discountlabel', 'labelreview'),
    {
      uniqueId: id,
      flowID: id,
      catalogId: 'flowCatalog',
      name: `${code}_审核意见.pdf`,
      typeName: 'pdf',
      exampleText: `同意设立折扣标签“${name}”。`,
    },
    { by: 'wutong', on: from - 3 },
  ),
);
