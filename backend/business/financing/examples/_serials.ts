/*
 * Tells the last serial that the examples take, counted from their lists.
 */
import { borrowings, lenders, withdrawals } from './parts/borrowing';

export const examples = (today: Date) => [
  { moduleCode: 'financingCustomer', last: lenders.length },
  { moduleCode: 'financingWithdrawal', last: withdrawals.length },
  { moduleCode: `zlzj[${today.getFullYear()}]`, last: borrowings.length },
];
