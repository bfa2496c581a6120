/** The loans that were paid out, with the principal that was left when they were last classified, and now. */
import { companyOf } from '@backend/story/customers';

const LOANS = [
  ['1', 'cust1001', 'F0001', 'FK0001', 6_119_021.1, 5_475_023.65],
  ['2', 'cust1002', 'S0002', 'FK0002', 7_200_000, 6_000_000],
  ['3', 'cust1003', 'F00070003', 'FK0003', 1_200_000, 1_200_000],
  ['3b', 'cust1003', 'F00070003', 'FK0004', 0, 1_000_000],
  ['5', 'cust1005', 'F00080005', 'FK0006', 1_670_200, 1_670_200],
  ['5b', 'cust1005', 'F00080015', 'FK0007', 300_000, 300_000],
  ['10', 'cust1006', 'F0010', 'FK0009', 0, 3_000_000],
] as const;

export const loans = LOANS.map(([ending, custId, contractCode, loanNum, before, now]) => ({
  ...{ ending, before, now, isLate: custId === 'cust1005' },
  about: { loanNum, custId, custName: companyOf(custId).name, contractCode },
}));
