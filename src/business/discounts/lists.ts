/*
 * Describes two lists of discount labels: one for keeping them, whose rows open the label for
 * editing, and one showing their use, without buttons for changes and opening the label read-only.
 */
import type { ListRoute } from '@/lists/contract';

const LABEL_PAGE = '/quotationManage/discountLabel';

export const lists: ListRoute[] = [
  {
    path: '/quotationManage/discountLabels',
    title: ['折扣标签', 'Discount labels'],
    list: 'discountLabelQuery',
    record: LABEL_PAGE,
    link: { column: 'discountLabelName', opens: `${LABEL_PAGE}?id={uniqueId}` },
    service: 'rent',
    props: {
      // The functions are loaded on the first removal, and each deletion ends before the next one
      // starts.
      async onRemove(keys) {
        const { deleteDiscountLabel } = await import('./discountLabelFunctions');
        for (const key of keys) await deleteDiscountLabel({ discountLabelId: String(key) });
      },
    },
  },
  {
    path: '/quotationManage/discountLabelUse',
    title: ['折扣标签使用情况', 'Discounts in use'],
    list: 'DiscountLabelUseingList',
    service: 'rent',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'discountLabelName', opens: `${LABEL_PAGE}?id={discountLabelId}&readonlyPage=true` },
  },
];
