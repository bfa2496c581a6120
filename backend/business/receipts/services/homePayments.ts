/** Money that waits for finance, as the home page tells it. */
import { few } from '@backend/home/few';
import type { Routes } from '@backend/server/contract';
import { withEnglishNames } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { RESULT } from '@/business/receipts/payments';
import { FLOW_STATE } from '@/business/receipts/records';
import type { FailedPayment, Few } from '@/home/panels/table';
import { flowsIn } from '../items';
import { instructionsOf, PAYMENTS } from '../payments';

export const callers = 'staff';

export const routes: Routes = {
  /** The oldest first. */
  'GET /api/archive/home/receipts': ({ store, internals }) => {
    // A receipt waits as long as it is unclaimed, or claimed but not yet settled.
    const isOpen = ({ verificationStatus }: { verificationStatus: string }) =>
      verificationStatus === FLOW_STATE.unclaimed || verificationStatus === FLOW_STATE.claimed;
    // Sorted before `few` gets them, so that the oldest come first; `transCode` settles the order
    // within a day.
    const { rows, total } = few(orderBy(flowsIn(store).filter(isOpen), ['transDate', 'transCode']));
    return { rows: withEnglishNames(internals.store, rows), total };
  },

  'GET /api/archive/home/failedPayments': ({ store, internals }): Few<FailedPayment> => {
    // One entry for each failed instruction, not for each payment: if two of three failed, the
    // payment appears twice. The customer and the number are the payment's, the date, amount and
    // payee the instruction's, and the id joins both ids to stay distinct.
    const failed = store.all(PAYMENTS).flatMap((payment) => {
      const { custName, workFlowNO } = payment.content.formData;
      return instructionsOf(payment)
        .filter(({ workFlowResult }) => workFlowResult === RESULT.failed)
        .map(({ uniqueId, payee, bankAccountName, payeeAmount, paymentDate }) => ({
          id: `${payment.id} ${uniqueId}`,
          custName: String(custName ?? ''),
          ...{ workFlowNO, paymentDate, payeeAmount, payeeName: payee ?? bankAccountName },
        }));
    });
    const { rows, total } = few(orderBy(failed, 'paymentDate'));
    // English names are added only to the rows that are shown.
    return { rows: withEnglishNames(internals.store, rows), total };
  },
};
