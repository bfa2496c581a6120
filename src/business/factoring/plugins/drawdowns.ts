import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { paidForAsked } from '../receivables';

export const linkCalc: Rules['linkCalc'] = {
  /** A supplementary agreement leaves the amount of the contract as it is. */
  receivablesLeft: ({ changedValue, formData }) =>
    paidForAsked(
      sumOf(listIn(changedValue), ({ amount, FFAmount }) => amount ?? FFAmount),
      formData,
    ),
};

export const titles: RuleTitles = {
  linkCalc: { receivablesLeft: ['应收账款变更后的受让金额', 'Paid for the receivables that are left'] },
};
