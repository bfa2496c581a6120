/** What the lessees of a former programme owe. */
import { debtsOf, depositsIn } from '@backend/business/receipts/receivables';
import { formerProgramme, lent } from '@backend/story/manufacturer';
import { released, userId } from '@backend/story/records';
import { AMOUNT_TYPE, type Debt } from '@/business/receipts/receivables';
import { scheduleLent } from './rent_collection';

export const examples = (today: Date) =>
  lent.map((lessee) => {
    // Reckoned from the same lessee and day as in the rent examples, so that debts and schedule
    // agree.
    const { rentCells } = scheduleLent(lessee, today);
    const due = debtsOf(rentCells);
    // Makes one receipt for each debt, over the full planned amount and on the planned day, so
    // nothing of it is late or left over.
    const paid = due.map((debt): Debt => {
      const item = {
        ...{ itemId: `item${debt.id}`, flowid: `inflow${debt.id}`, amountType: AMOUNT_TYPE.rent },
        ...{ thisCollectDate: debt.planCollectDate, thisCollectAmount: debt.planCollectAmount, reverseState: '0' },
      };
      return { ...debt, collectItemInfo: [item] };
    });
    // For a lessee who has paid up, the debts are worked out a second time with the receipts in
    // hand. The others keep the debts without receipts. The id follows from the loan: loan7 would
    // give receivable7.
    return released(
      lessee.loan.replace('loan', 'receivable'),
      { custId: formerProgramme.manufacturer, custName: lessee.name, primaryMG: userId('sunli') },
      {
        on: -440,
        content: {
          loanId: lessee.loan,
          projectId: formerProgramme.id,
          debt: lessee.isPaidUp ? debtsOf(rentCells, paid) : due,
          margin: depositsIn(rentCells),
        },
      },
    );
  });
