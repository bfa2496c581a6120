/** What a contract costs that ends before its plan does. */
import { loansOf } from '@backend/business/receipts/contractDebts';
import { bodyOf, unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { getDateDiff } from '@/core/dateUtil';
import { percentOf, readAmount, sameAmount } from '@/core/money';
import { interestUntil, restOf } from '../earlyEnds';

export const callers = 'everybody';

export const routes: Routes = {
  /**
   * The interest on what is left, from the last collection to the end. A loan of the contract goes by its schedule; of several
   * that stand alike, the request may name its own.
   */
  'POST /api/param/earlyEnd/queryInterest': (call) => {
    const { collectedDate, endDate, annualInterestRate, yearCountDays, restPrincipal, contractId, ...asked } =
      bodyOf(call);
    const rest = loansOf(call.store, String(contractId))
      .filter(({ id }) => !asked.loanUniqueId || id === asked.loanUniqueId)
      .map(({ id }) => restOf(call.store, id))
      .find((one) => one?.from === collectedDate && sameAmount(one?.principal, restPrincipal as number));
    if (rest && endDate) return interestUntil(rest, String(endDate));
    const days = getDateDiff('days', String(collectedDate), String(endDate));
    const interest = (percentOf(restPrincipal, annualInterestRate) * Number(days)) / readAmount(yearCountDays);
    if (days === '' || !Number.isFinite(interest)) throw unprocessable('请填写完整 / Something is missing');
    return interest;
  },
};
