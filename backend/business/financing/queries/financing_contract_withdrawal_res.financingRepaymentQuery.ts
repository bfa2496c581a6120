/*
 * Lists the repayment periods of withdrawals, ordered by planned date, with their amounts, lender
 * kind and state of repayment. The state depends on the current day, so the same data can give
 * another answer tomorrow.
 */
import type { StoredQuery } from '@backend/server/contract';
import { pick, sortBy } from 'lodash-es';
import { dayOf } from '@/core/dateUtil';
import { isPaidBy, kindOfLender, periodsOf } from '../borrowing';

/** All periods of all withdrawals. Those of one withdrawal have its ids, so that each row needs a key of its own. */
export const query: StoredQuery = (_, { store, now }) => {
  const isPaid = isPaidBy(dayOf(now()));
  // The state is 1 once the period counts as paid today, 2 if a repayment exists but doesn't count
  // yet, and 0 without one. Term 2 of withdrawal w1 gets the periodId "w1 2".
  return sortBy(
    periodsOf(store).map(({ withdrawal, contract, cell, repayment }) => {
      const { formData } = withdrawal.content;
      return {
        id: withdrawal.id,
        uniqueId: withdrawal.id,
        periodId: `${withdrawal.id} ${cell.term}`,
        withdrawalId: withdrawal.id,
        ...pick(formData, ['financingCustName', 'financingCustEnName']),
        planPayDate: cell.payDate,
        payDate: cell.payDate,
        planPayPrincipal: cell.principal,
        planPayInterest: cell.interest,
        planPayAmount: cell.currentRent,
        repaymentState: isPaid({ cell, repayment }) ? 1 : repayment ? 2 : 0,
        custBusiType: Number(kindOfLender(store, contract)),
        content: { formData: pick(formData, ['withdrawalCode', 'contractId']) },
      };
    }),
    'planPayDate',
  );
};
