import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { lessDiscount } from '../kinds';

export const linkCalc: Rules['linkCalc'] = {
  /** A supplementary agreement leaves the amount of the contract as it is. */
  receivablesLeft: ({ changedValue, formData }) =>
    lessDiscount(
      sumOf(listIn(changedValue), ({ amount, FFAmount }) => amount ?? FFAmount),
      formData.discount,
    ),
};

export const titles: RuleTitles = {
  linkCalc: { receivablesLeft: ['应收账款变更后的受让金额', 'Paid for the receivables that are left'] },
};
