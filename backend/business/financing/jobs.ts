/*
 * Closes withdrawals repaid as of today, in one store.together call and under the id of the
 * running user; the result text counts them.
 */
import type { Jobs } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { dayOf } from '@/core/dateUtil';
import { closeRepaid } from './borrowing';

export const jobs: Jobs = {
  repaidWithdrawals: {
    name: text(['结清已还完的提款', 'Closes withdrawals that were repaid']),
    run: ({ internals: { store }, now, user }) =>
      `已结清${store.together(() => closeRepaid(store, dayOf(now()), user.id))}笔提款`,
  },
};
