/*
 * Spreads payments into their single bank instructions and adds to each its result as of today and
 * whether an accounting entry exists for it. A payment counts once it is released, or while a
 * running process names it.
 */
import { entryFor } from '@backend/business/accounting/entries';
import type { StoredQuery } from '@backend/server/contract';
import { namedIn } from '@backend/workflow/definitions';
import { runningRecords } from '@backend/workflow/records';
import { orderBy } from 'lodash-es';
import { BOOKED } from '@/business/accounting/records';
import { shownResult } from '@/business/receipts/payments';
import { dayOf } from '@/core/dateUtil';
import { instructionsOf, PAYMENTS } from '../payments';

/** What goes, or went, to the bank: a row for each instruction, the latest first. */
export const query: StoredQuery = (_, { internals: { store }, now }) => {
  const today = dayOf(now());
  // Leads from a payment's id to its running process. This both lets unreleased payments into the
  // list and supplies the flowId where the payment has none stored.
  const flows = new Map(runningRecords(store).map((process) => [namedIn(process, 'payoutId'), process.id]));
  const rows = store
    .all(PAYMENTS)
    .filter(({ id, status }) => status === 'RELEASE' || flows.has(id))
    .flatMap((payment) => {
      const { workFlowNO, paymentType, flowId, custId, custName } = payment.content.formData;
      // Rows of one payment share its id as their uniqueId; only id, which joins payment and
      // instruction, differs between them.
      return instructionsOf(payment).map(({ uniqueId: bankUniqueId, payeeAmount, isFail, ...to }) => ({
        id: `${payment.id} ${bankUniqueId}`,
        uniqueId: payment.id,
        ...{ bankUniqueId, workFlowNO, paymentType, paymentDate: to.paymentDate, custId, custName },
        flowId: flowId ?? flows.get(payment.id),
        ...{ payeeName: to.payee ?? to.bankAccountName, payeeAmount, isFail },
        workFlowResult: shownResult(to, today),
        isBooked: entryFor(store, BOOKED.paid, String(bankUniqueId)) ? '1' : '0',
      }));
    });
  return orderBy(rows, ['paymentDate', 'workFlowNO'], ['desc', 'desc']);
};
