/** What each loan still brings in, and what it has brought. */
import { companyOf } from '@backend/story/customers';
import { contracts, find, type Loan, loans } from '@backend/story/deals';
import { duesOf } from '@backend/story/receipts';
import { released, userId } from '@backend/story/records';
import { AMOUNT_TYPE, type Debt } from '@/business/receipts/receivables';
import { isRent, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';
import { debtsOf, depositsIn } from '../receivables';
import { scheduleOfLoan } from './parts/rents';

/** Which receipt paid for a row, by its ending. */
function receiptFor(loan: Loan, { term, rentType, chargeType }: RentCell): string {
  // Rows with the same result are paid by the same receipt. Charges of a type other than '1' come
  // in with the term that closed the loan, and the prefix keeps pre-rent apart from the rent of
  // the same term number.
  if (term === ROW.deposit) return 'deposit';
  if (term === ROW.charge) return chargeType === '1' ? 'fee' : `term${loan.closedWith}`;
  return rentType === RENT_TYPE.preRent ? `pre${term}` : `term${term}`;
}

function debtsOfLoan(loan: Loan, cells: readonly RentCell[]): Debt[] {
  // For loan2 the ending is 2, which gives ids such as item2term11 and inflow2term11.
  const ending = loan.id.slice('loan'.length);
  const dues = new Map(duesOf(loan).map((due) => [due.term, due]));
  const paid = cells.map((cell) => {
    // Dues are keyed by term alone, so just plain rent may look them up; otherwise pre-rent or a
    // charge with the same number would take the rent's payment.
    const due = cell.rentType === RENT_TYPE.rent ? dues.get(cell.term) : undefined;
    const whole = isRent(cell) ? cell.currentRent : cell.chargeAmount;
    // A due decides by what was collected, which may be a part. Other rows are paid in full or not
    // at all, and an amount of 0 leaves the debt without an item.
    const amount = due ? due.collected : cell.payStatus === '1' ? (whole ?? 0) : 0;
    const receipt = receiptFor(loan, cell);
    // A carried term points at the receipt of the last paid term: if that is 10, term 11 has the
    // item item2term11 but the flow inflow2term10. The final c of the itemId keeps a closing
    // charge apart from the rent paid by the same receipt.
    const paidWith = due?.isCarried ? `term${loan.paid}` : receipt;
    const item = {
      itemId: `item${ending}${receipt}${isRent(cell) ? '' : 'c'}`,
      flowid: `inflow${ending}${paidWith}`,
      amountType: AMOUNT_TYPE.rent,
      // What was carried on came in with the term before.
      thisCollectDate: due?.isCarried ? cells.find(({ term }) => term === loan.paid)?.payDate : cell.payDate,
      thisCollectAmount: amount,
      reverseState: '0',
    };
    const { id = '', term, payDate = '' } = cell;
    return {
      id,
      term,
      planCollectDate: payDate,
      planCollectAmount: 0,
      collectedAmount: 0,
      preStatus: '1',
      ...(due && { overdueDays: due.lateDays, planOverdueInterest: due.lateCharge }),
      collectItemInfo: amount ? [item] : [],
    };
  });
  return debtsOf(cells, paid);
}

export const examples = (today: Date) =>
  loans.map((loan) => {
    const contract = find(contracts, loan.contract);
    const customer = companyOf(contract.customer);
    const formData = {
      custId: customer.id,
      custName: customer.name,
      contractId: contract.id,
      contractCode: contract.code,
      primaryMG: userId(customer.manager),
      collector: customer.more?.collector,
    };
    const { rentCells } = scheduleOfLoan(loan, today);
    const content = {
      loanId: loan.id,
      projectId: contract.project,
      debt: debtsOfLoan(loan, rentCells),
      margin: depositsIn(rentCells),
    };
    // The id keeps the loan's number, so loan2 has its debts under receivable2.
    return released(loan.id.replace('loan', 'receivable'), formData, { by: 'wangqiang', on: loan.paidOut, content });
  });
