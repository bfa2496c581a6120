/*
 * Gives a sole payee the whole payout: with one row and an actualAmount of 500, its chargeAmount
 * becomes 500, while no rows or several come back unchanged.
 */
import { listIn } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const linkCalc: Rules['linkCalc'] = {
  /** Several share what is paid out, as the user says. */
  payoutToOnlyPayee({ formData: { payeeInfo, actualAmount } }) {
    const [only, ...others] = listIn(payeeInfo);
    return only && !others.length ? [{ ...only, chargeAmount: actualAmount }] : payeeInfo;
  },
};

export const titles: RuleTitles = {
  linkCalc: { payoutToOnlyPayee: ['唯一收款人收取全部放款', 'A single payee gets all that is paid out'] },
};
