import { sumOf } from '@/core/money';
import { contracts, depositOf, feeOf, find, type Loan, loans } from '../../story/deals';
import { closingFeeOf, duesOf } from '../../story/receipts';
import { day, released } from '../../story/records';

/** What stands in a schedule beside its terms. */
const LOAN_DAY = -1;
const TOTAL = -2;
const CHARGE = -3;
const DEPOSIT = -4;

const RENT = '1';

const PAID = '1';
const PARTLY_PAID = '2';

const cellsOf = (loan: Loan) => {
  const first = day(loan.paidOut);
  const dues = duesOf(loan);
  const closingFee = closingFeeOf(loan);
  return [
    { term: LOAN_DAY, payDate: first, remainingPrincipal: loan.principal },
    { term: CHARGE, payDate: first, chargeType: '1', chargeAmount: feeOf(loan), currentRent: feeOf(loan) },
    ...(loan.deposit ? [{ term: DEPOSIT, payDate: first, margin: depositOf(loan), currentRent: depositOf(loan) }] : []),
    ...dues.map(({ term, payDate, rent, principal, interest, left, collected }) => ({
      term,
      rentType: RENT,
      payDate,
      currentRent: rent,
      principal,
      interest,
      remainingPrincipal: left,
      payStatus: collected === rent ? PAID : collected ? PARTLY_PAID : '0',
    })),
    ...(closingFee
      ? [{ term: CHARGE, payDate: dues.at(-1)?.payDate, chargeType: '3', chargeAmount: closingFee, payStatus: PAID }]
      : []),
    {
      term: TOTAL,
      currentRent: sumOf(dues, 'rent'),
      principal: sumOf(dues, 'principal'),
      interest: sumOf(dues, 'interest'),
    },
  ];
};

export const examples = loans.map((loan) => {
  const { customer } = find(contracts, loan.contract);
  const content = {
    quotationId: loan.id,
    quotationCommitId: `${loan.id}_1`,
    rentSchedule: { rentCells: cellsOf(loan) },
  };
  return released(loan.id.replace('loan', 'rent'), { custId: customer }, { by: 'chenjing', on: loan.paidOut, content });
});
