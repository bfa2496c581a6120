import type { Jobs } from '@backend/server/contract';
import { followDates } from './discounts';

export const jobs: Jobs = {
  discountLabels: {
    name: '更新折扣标签的有效状态',
    run: ({ internals: { store }, now }) => `已更新${store.together(() => followDates(store, now()))}个折扣标签`,
  },
};
