/*
 * Gathers the charges and deposits planned in the lessees' loans into one record of the payout
 * application.
 */
import { lessees, loanOf } from '@backend/story/manufacturer';
import { written } from '@backend/story/records';
import { chargesPlannedIn } from '@/business/manufacturers/records';

/**
 * Lessees without a loan add nothing.
 */
const loans = lessees.flatMap((lessee) =>
  lessee.loan ? { id: lessee.loan, content: { formData: loanOf(lessee) } } : [],
);
/**
 * Counting up gives the same ids on each load: zerorent9row1, zerorent9row2 and so on.
 */
let row = 0;
const newId = () => {
  row += 1;
  return `zerorent9row${row}`;
};

export const examples = [
  written(
    'zerorent9',
    { manufactureLoanId: 'loanapplication9', ...chargesPlannedIn(loans, newId), _isValidate: true },
    { by: 'huangbo', on: -3, schemaUniqueCode: 'zeroRentAndChargeList' },
  ),
];
