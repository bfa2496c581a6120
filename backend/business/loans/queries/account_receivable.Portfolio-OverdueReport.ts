import { receivableOf } from '@backend/business/receipts/receivables';
import type { StoredQuery } from '@backend/server/contract';
import { COMPENSATION, isRent, ROW, withCompensation } from '@/business/schedules/records';

/** What falls due on a loan, with what was paid of it. Deposits are held, not earned. */
export const query: StoredQuery = ({ activationUniqueId, trStr, compensation }, { store }) => {
  const { debt = [], awaitsPayout } = receivableOf(store, activationUniqueId)?.content ?? {};
  return withCompensation(debt)
    .filter((one) => isRent(one) || one.term === ROW.charge)
    .map(({ collectItemInfo, ...one }) => ({
      id: one.id,
      term: isRent(one) ? one.term : String((one.chargeType === COMPENSATION && compensation) || trStr),
      planCollectAmount: one.planCollectAmount,
      debt: awaitsPayout ? { ...one, preStatus: '0' } : one,
      collectItemInfo,
    }));
};
