/*
 * Builds one saved amendment request by which a loan is paid back early. Names, amounts and dates
 * come from the shared story of customers and deals, so the request agrees with the loan's own
 * plan.
 */
import { englishOf, nameOf } from '@backend/story/customers';
import { find, loans } from '@backend/story/deals';
import { written } from '@backend/story/records';
import { termsOf } from '@backend/story/schedules';

const loan = find(loans, 'loan2');
/**
 * Terms are indexed from 0 here: `terms[9]` is the tenth, and `terms.at(-1)` gives the planned
 * end.
 */
const terms = termsOf(loan);

/** Paid back on the day of its tenth rent, with a compensation of 1 %. */
const row = {
  activationUniqueId: loan.id,
  loanNum: 'FK0002',
  contractCode: 'S0002',
  loanAmount: loan.principal,
  endDate: terms.at(-1)?.payDate,
  isSchedule: '1',
  select: '1',
  prepayDate: terms[9]?.payDate,
  prepayAmt: 5_656_000,
};

/**
 * The figures in the remark add up to `prepayAmt`: 5,600,000 + 56,000 = 5,656,000.
 */
export const examples = [
  written(
    'amend2b',
    {
      custId: 'cust1002',
      custName: nameOf('cust1002'),
      custEnglishName: englishOf('cust1002'),
      applyType: ['1'],
      prepaySchedule: [row],
      remark: '客户出售停车场后，在第十期还款日还清其后的全部本金 5,600,000 元，另付 1% 补偿金 56,000 元。',
      _isValidate: true,
    },
    { by: 'zhangwei', on: -5 },
  ),
];
