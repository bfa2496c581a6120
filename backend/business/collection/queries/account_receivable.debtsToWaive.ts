/*
 * Returns one row with two lists, the customer's loans that still have something open and the
 * entries of `securityOf`, all of them unselected at first.
 */
import { securityOf } from '@backend/business/loans/security';
import type { StoredQuery } from '@backend/server/contract';
import { openOf } from '@/business/receipts/receivables';
import { ROW } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { receivablesOf } from '../waivers';

/** What a customer still owes, loan by loan, and who stands in for it. */
export const query: StoredQuery = ({ custId }, { store }) => {
  const activationInfo = receivablesOf(store, custId).flatMap(({ content }) => {
    const loan = store.find('contract_loan_info_res', content.loanId)?.content.formData;
    // Deposits are left out of the sum: with 500 open in rent and 200 in deposit, 500 counts.
    // Where only the deposit is open, the loan drops out below.
    const openAmount = sumOf(
      content.debt.filter(({ term }) => term !== ROW.deposit),
      openOf,
    );
    if (!loan || openAmount <= 0) return [];
    const { limitId } = store.find('contract_main_info_res', String(loan.contractId))?.content.formData ?? {};
    const { contractCode, loanNum } = loan;
    const own = { id: content.loanId, uniqueId: content.loanId, activationUniqueId: content.loanId };
    return [{ ...own, limitId, contractCode, loanNum, openAmount, select: false }];
  });
  // The number counts from 1 and stands before the spread, so an entry that brings its own `id`
  // keeps it.
  const guaranteeInfo = securityOf(store, custId).map((one, at) => ({ id: String(at + 1), ...one, select: false }));
  return [{ activationInfo, guaranteeInfo }];
};
