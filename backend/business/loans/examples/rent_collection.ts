/*
 * Makes one released rent schedule for each loan and for each quotation. Loans take theirs from
 * `scheduleOfLoan`, while both sorts of quotation go through `ofQuotation`, which works a schedule
 * out from their terms. Both ways need `today` and end in the same shape of content.
 */
import { scheduleOfLoan, taxOf } from '@backend/business/receipts/examples/parts/rents';
import { scheduleOf } from '@backend/business/schedules/schedule';
import { identified } from '@backend/business/schedules/storedSchedules';
import { withDates } from '@backend/exampleData/dates';
import { contracts, find, loans } from '@backend/story/deals';
import { type Offer, projectQuotations, quotations } from '@backend/story/quotations';
import { released } from '@backend/story/records';

export const examples = (today: Date) => [
  ...loans.map((loan) => {
    const { customer } = find(contracts, loan.contract);
    const rentSchedule = scheduleOfLoan(loan, today);
    // The loan's own id serves as the quotation's: 'loan2' gives the commit id 'loan2_1' and a
    // record called 'rent2'.
    const content = { quotationId: loan.id, quotationCommitId: `${loan.id}_1`, rentSchedule };
    return released(
      loan.id.replace('loan', 'rent'),
      { custId: customer },
      { by: 'chenjing', on: loan.paidOut, content },
    );
  }),
  ...quotations.map((quotation) => ofQuotation(quotation, today)),
  ...projectQuotations.map((quotation) => ofQuotation(quotation, today)),
];

/**
 * `by` and `on` may be missing, and are then handed to `released` as undefined.
 */
type Priced = Pick<Offer, 'id' | 'custId' | 'terms' | 'isDirect'> & Partial<Pick<Offer, 'by' | 'on'>>;

function ofQuotation({ id, custId, terms, isDirect, by, on }: Priced, today: Date) {
  // The cells are taken out so that `identified` can work on them with the quotation's id; the
  // rest of the schedule goes back in as it was.
  const { rentCells, ...more } = scheduleOf(withDates(terms, today), taxOf(isDirect ? 'direct lease' : 'leaseback'));
  const rentSchedule = { rentCells: identified(rentCells, id), ...more };
  const content = { quotationId: id, quotationCommitId: `${id}_1`, rentSchedule };
  return released(`rentof${id}`, { custId }, { by, on, content });
}
