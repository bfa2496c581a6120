/*
 * Shows the loans of lessees in two groups. Those of the current programme hang on the application
 * loanapplication9, which has their charges in a record of its own; those of the former one are
 * released and carry their charges themselves.
 */
import { formerProgramme, lent, lessees, loanOf, programme } from '@backend/story/manufacturer';
import { released, written } from '@backend/story/records';
import { chargesPlannedIn } from '@/business/manufacturers/records';

const schemaUniqueCode = 'tenantLoanInfo';

export const examples = [
  ...lessees.flatMap((lessee, at) => {
    // A lessee without a loan still takes up a number, so the numbers can have gaps.
    const formData = {
      ...loanOf(lessee),
      ...{ loanNum: `CS000${at + 1}`, manufactureLoanId: 'loanapplication9', custId: programme.manufacturer },
      _isValidate: true,
    };
    return lessee.loan ? written(lessee.loan, formData, { by: 'huangbo', on: -4, schemaUniqueCode }) : [];
  }),
  ...lent.map((lessee, at) => {
    const loan = loanOf(lessee);
    // The count begins anew for each loan; the loan's id in front keeps the row ids apart.
    let row = 0;
    const charges = chargesPlannedIn([{ id: lessee.loan, content: { formData: loan } }], () => {
      row += 1;
      return `${lessee.loan}row${row}`;
    });
    const more = { loanNum: `CS100${at + 1}`, custId: formerProgramme.manufacturer, actualAmount: lessee.amount };
    return released(
      lessee.loan,
      { ...loan, ...charges, ...more, _isValidate: true },
      { by: 'sunli', on: -440, schemaUniqueCode },
    );
  }),
];
