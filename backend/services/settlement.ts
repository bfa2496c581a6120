/** What a contract costs that ends before its plan does. */
import { getDateDiff } from '@/core/dateUtil';
import { percentOf, readAmount } from '@/core/money';
import { bodyOf, unprocessable } from '../calls';
import type { Routes } from '../contract';

export const callers = 'everybody';

export const routes: Routes = {
  /** The interest on what is left, from the last collection to the end. */
  'POST /api/param/earlyEnd/queryInterest': (call) => {
    const { collectedDate, endDate, annualInterestRate, yearCountDays, restPrincipal } = bodyOf(call);
    const days = getDateDiff('days', String(collectedDate), String(endDate));
    const interest = (percentOf(restPrincipal, annualInterestRate) * Number(days)) / readAmount(yearCountDays);
    if (days === '' || !Number.isFinite(interest)) throw unprocessable('请填写完整 / Something is missing');
    return interest;
  },
};
