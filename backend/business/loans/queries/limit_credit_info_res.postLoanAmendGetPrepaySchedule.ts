/*
 * Offers the loans that changeableLoans finds for a customer, each with its open rents cut down to
 * day and principal.
 */
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { StoredQuery } from '@backend/server/contract';
import { changeableLoans } from '../amendments';

/** The loans of a customer on which something is still due, with what that is. */
export const query: StoredQuery = ({ custId }, { store }) =>
  changeableLoans(store, custId).map(({ id, content: { formData } }) => {
    const { loanNum, contractCode, loanAmount } = formData;
    const dues = openRentsOf(receivableOf(store, id)).map(({ planCollectDate, principal }) => ({
      planCollectDate,
      principal,
    }));
    // Takes the last due as the end, which relies on openRentsOf giving the rents in order of
    // date; without dues it is undefined.
    const endDate = dues.at(-1)?.planCollectDate;
    return { id, activationUniqueId: id, loanNum, contractCode, loanAmount, endDate, isSchedule: '1', dues };
  });
