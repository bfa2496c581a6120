/** What is added to the remarks on bills, for each activation. */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store } from '@backend/server/contract';
import { firstBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';

export interface Adjustment {
  paymentType: string;
  adjustRemark: string;
}

const ADJUSTED = 'bill_remark_adjust';
/**
 * One document for each activation is expected; the rules of `bill_remark_adjust` refuse a second.
 */
const byActivation = firstBy(({ content }) => content.formData.activationUniqueId);

/**
 * No document, or one without a list, gives an empty list, so callers can map it unchecked.
 */
export const adjustmentsOf = (store: Store, activationUniqueId: string): readonly Adjustment[] =>
  (byActivation(store.all(ADJUSTED), activationUniqueId)?.content.formData.adjustList ?? []) as Adjustment[];

export const activations = (store: Store) =>
  store.all(releasedOf(LOANS)).map(({ id, content }) => {
    const { contractId, contractCode, activationNo, custId, custName } = content.formData;
    const contract = store.find(releasedOf('contract_main_info'), String(contractId ?? ''))?.content.formData ?? {};
    // The contract's `singleFactorProtocolCode` goes first, then its `ContractCode`, then the code
    // on the loan itself. `??` passes over null and undefined only: an empty string ends the
    // search.
    const agreement = contract.singleFactorProtocolCode ?? contract.ContractCode ?? contractCode;
    return {
      ...{ id, uniqueId: id, activationUniqueId: id, custId, custName },
      ...{ singleFactorProtocolCode: String(agreement ?? ''), activationNo: String(activationNo ?? '') },
    };
  });

/** By the numbers that a bill has. */
export function adjustmentsFor(store: Store, agreement: unknown, activationNo: unknown) {
  // Both sides are compared strictly and the rows hold strings: the number 1 doesn't find '1', and
  // undefined doesn't find ''.
  const found = activations(store).find(
    (one) => one.singleFactorProtocolCode === agreement && one.activationNo === activationNo,
  );
  // Shallow copies, so that a caller who sets a field leaves the stored texts alone.
  return found ? adjustmentsOf(store, found.activationUniqueId).map((one) => ({ ...one })) : [];
}
