/** What a contract's late rents cost on a day, and what was paid of that. */
import { allocateOverdueInterest } from '@/business/pricing/overdue';
import { isRent } from '@/business/pricing/schedules';
import { AMOUNT_TYPE, type Debt } from '@/business/receipts/receivables';
import { compareAmounts, readAmount, subtractAmounts } from '@/core/money';
import { value } from '../calls';
import type { Routes } from '../contract';
import { receivableOf } from '../rents/receivables';
import { need } from '../versions';

/**
 * From a contract and a day the call goes to the contract's loans, from these to their
 * receivables, and picks the rents that were due before that day and are still partly open. Each
 * of them is handed with its collections to `allocateOverdueInterest`, whose rows are joined into
 * one list. Nothing is stored.
 */
export const callers = 'staff';

/** A day, where the contract says nothing else. */
const RATE = 0.0005;

export const routes: Routes = {
  'GET /api/rent/overdue/overdueCalculate': (call) => {
    const { store } = call;
    const date = value(call, 'planOverdueDate');
    const contract = need(store.find('contract_main_info', value(call, 'contractId')));
    const { overdueRate, graceDays } = contract.content.formData;
    // A rate that is missing, empty or zero gives way to `RATE`; missing grace days count as 0.
    const terms = { date, rate: readAmount(overdueRate || RATE), graceDays: readAmount(graceDays || 0) };
    const loans = store.all('contract_loan_info').filter(({ content }) => content.formData.contractId === contract.id);
    // A loan without a receivable adds nothing.
    const debts = loans.flatMap(({ id }) => receivableOf(store, id)?.content.debt ?? []);
    // A rent due on the day itself is not late yet. Grace days play no part in this choice, they
    // only go along in the terms.
    return debts
      .filter((debt) => isRent(debt) && debt.planCollectDate < date && compareAmounts(openOf(debt), 0) > 0)
      .flatMap((debt, rowIndex) => {
        const { id, term, planCollectDate: dueDate, planCollectAmount, collectItemInfo } = debt;
        // Reversed collections are left out of both lists below.
        const items = collectItemInfo.filter(({ reverseState }) => reverseState !== '1');
        const isCharge = ({ amountType }: { amountType: string }) => amountType === AMOUNT_TYPE.lateCharge;
        // The open rest joins the collections as an entry without a day. For a rent of 1000 with
        // 600 collected, the entries are the 600 and an `overduePayment` of 400. Payments of late
        // charges go in separately as receipts.
        return allocateOverdueInterest(
          {
            row: { id, term, planCollectDate: dueDate, planCollectAmount },
            rowIndex,
            dueDate,
            collections: [...items.filter((item) => !isCharge(item)), { overduePayment: openOf(debt) }],
            receipts: items.filter(isCharge),
          },
          terms,
        );
      });
  },
};

const openOf = ({ planCollectAmount, collectedAmount }: Debt) => subtractAmounts(planCollectAmount, collectedAmount);
