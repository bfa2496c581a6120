/** Money that waits for finance, as the home page tells it. */
import { few } from '@backend/home/few';
import type { Routes } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { RESULT } from '@/business/receipts/payments';
import { FLOW_STATE } from '@/business/receipts/records';
import type { FailedPayment, Few } from '@/home/panels/table';
import { flowsIn } from '../items';
import { instructionsOf, PAYMENTS } from '../payments';

export const callers = 'staff';

export const routes: Routes = {
  /** The oldest first. */
  'GET /api/archive/home/receipts': ({ store }) => {
    const isOpen = ({ verificationStatus }: { verificationStatus: string }) =>
      verificationStatus === FLOW_STATE.unclaimed || verificationStatus === FLOW_STATE.claimed;
    return few(orderBy(flowsIn(store).filter(isOpen), ['transDate', 'transCode']));
  },

  'GET /api/archive/home/failedPayments': ({ store }): Few<FailedPayment> => {
    const failed = store.all(PAYMENTS).flatMap((payment) => {
      const { custName, workFlowNO, paymentDate } = payment.content.formData;
      return instructionsOf(payment)
        .filter(({ workFlowResult }) => workFlowResult === RESULT.failed)
        .map(({ uniqueId, payee, bankAccountName, payeeAmount }) => ({
          id: `${payment.id} ${uniqueId}`,
          custName: String(custName ?? ''),
          ...{ workFlowNO, paymentDate, payeeAmount, payee: payee ?? bankAccountName },
        }));
    });
    return few(orderBy(failed, 'paymentDate'));
  },
};
