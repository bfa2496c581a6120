/*
 * Supplies the input for trial runs of the financing processes, keyed by process. Each entry names
 * the users who act and either the fields to fill in or, for an adjustment, the contract to
 * choose. Withdrawal and repayment point to a contract and a withdrawal by id.
 */
import { withDates } from '@backend/exampleData/dates';
import type { Trials } from '@backend/testing';

const BORROWED = { financingAmount: 1000, startDate: '2026-01-01', dueDate: '2026-12-31', algTemplate: '02' };
const DRAWN = { withdrawalAmount: 1000, withdrawalDate: '2026-01-01', withdrawalEndDate: '2026-12-31' };

/**
 * The planned day of the repayment is worked out once, when this module is loaded, as 130 days
 * from then.
 */
export const trials: Trials = {
  financingContract: { hands: 'wangqiang tangli', filledIn: BORROWED },
  financingContractAdjust: { hands: 'wangqiang tangli', chosen: { contractUniqueId: 'fincontract1' } },
  financingWithdrawal: { hands: 'wangqiang tangli', filledIn: { ...DRAWN, contractId: 'fincontract1' } },
  financingRepayment: {
    hands: 'wangqiang tangli',
    filledIn: {
      withdrawalId: 'withdrawal1',
      planPayDate: withDates('{today+130d}', new Date()),
      realPayPrincipal: 1_600_000,
      realPayInterest: 57_600,
    },
  },
  financingFundTransfer: {
    hands: 'wangqiang tangli',
    filledIn: { transferAmount: 1000, payerAccount: '6222 01', payeeAccount: '6222 02' },
  },
};
