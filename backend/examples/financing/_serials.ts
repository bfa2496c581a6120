/*
 * Sets the last number used per module code from the lengths of the story's lists: three lenders
 * give `last: 3`.
 */
import { borrowings, lenders, withdrawals } from '../../story/financing';

export const examples = (today: Date) => [
  { moduleCode: 'financingCustomer', last: lenders.length },
  { moduleCode: 'financingWithdrawal', last: withdrawals.length },
  { moduleCode: `zlzj[${today.getFullYear()}]`, last: borrowings.length },
];
