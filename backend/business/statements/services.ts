import { bodyOf, unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { adviceRowsByContract } from './advices';

export const callers = 'everybody';

export const routes: Routes = {
  /** Answers the advice that a contract has on a day; its file is fetched by that. */
  'POST /api/contract/paymentAdviceDownload': (call) => {
    const { custId, contractId, collectedDate } = bodyOf(call);
    const advice = adviceRowsByContract(call.store).find(
      (one) => one.custId === custId && one.contractId === contractId && one.collectedDate === collectedDate,
    );
    if (!advice) throw unprocessable('该合同当日没有应付款项 / Nothing is due on this contract on that day');
    return { id: advice.id };
  },
};
