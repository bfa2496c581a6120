/*
 * Registers the job that runs followDates on the labels within one store.together call and reports
 * the count it returns.
 */
import type { Jobs } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { followDates } from './discounts';

export const jobs: Jobs = {
  discountLabels: {
    name: text(['更新折扣标签的有效状态', 'Brings discount labels in line with their dates']),
    run: ({ internals: { store }, now }) => `已更新${store.together(() => followDates(store, now()))}个折扣标签`,
  },
};
