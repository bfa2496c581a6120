/** Interest up to a day that the plan doesn't know: of an early payment, and of an early end of the contract. */
import { dayOf, getDateDiff } from '@/core/dateUtil';
import { addAmounts, multiply, percentOf, readAmount, toCent } from '@/core/money';
import { isEmptyValue, orEmpty } from '@/core/values';
import { inTime, orTold } from '@/engine/rules/answers';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { costsOfSettlement } from '../settlement';

/**
 * Turns a yearly rate into one for a day. Only the early payment uses it; the early end sends
 * yearCountDays along with its question.
 */
const DAYS_OF_YEAR = 360;

export const linkCalc: Rules['linkCalc'] = {
  async calEarlyEndInterest({ formData, refData }, services) {
    const {
      planCollectDateLast: collectedDate,
      annualInterestRate,
      yearCountDays,
      restPrincipal,
      defaultRate,
      loanUniqueId,
    } = formData;
    const { contract, restRent } = (refData?.account ?? {}) as { contract?: { uniqueId?: string }; restRent?: unknown };
    // Everything in this object is required, because the check below goes through all its values.
    // loanUniqueId is added only when posting, so a missing one doesn't hold up the request.
    const question = {
      collectedDate,
      endDate: dayOf(formData.endDate),
      annualInterestRate,
      yearCountDays,
      restPrincipal,
      contractId: contract?.uniqueId,
    };
    // One empty value is enough to skip the request. The costs are still worked out then, with
    // interest undefined.
    const interest = Object.values(question).some(isEmptyValue)
      ? undefined
      : await orTold(
          inTime(services.post('/api/param/earlyEnd/queryInterest', { ...question, loanUniqueId })),
          services,
        );
    return costsOfSettlement({ interest, restPrincipal, restRent, defaultRate }).map(orEmpty);
  },

  calPrepaymentInterest({ changedValue, formData: { prePaymentDate, lastPayDate }, refData }) {
    const { remainingPrincipal, annualInterestRate } = (refData?.record ?? {}) as Record<string, unknown>;
    // The day just entered comes before the stored prePaymentDate, which counts only if the
    // changed value is empty.
    const days = getDateDiff(
      'days',
      dayOf(lastPayDate),
      dayOf(isEmptyValue(changedValue) ? prePaymentDate : changedValue),
    );
    // Rounded once, at the end. For 30 days, 120000 and 6 percent: 3600000, then 216000, divided
    // by 360 gives 600.
    const interest = toCent(
      percentOf(multiply(days, remainingPrincipal), annualInterestRate) / DAYS_OF_YEAR,
      Math.round,
    );
    // Adds the interest already rounded, so the two figures agree: 600 and 120600 in the example
    // above.
    return [interest, toCent(addAmounts(readAmount(remainingPrincipal), interest), Math.round)].map(orEmpty);
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    calEarlyEndInterest: ['提前结清利息', 'Interest at an early settlement'],
    calPrepaymentInterest: ['提前还款利息', 'Interest of an early payment'],
  },
};
