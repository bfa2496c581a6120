import { multiply, readAmount, roundTo, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { lessDiscount } from '../kinds';

/** The part that is paid for is agreed in whole percents: 1.25 % less pays for 99 %. */
const paidFor = (amount: number, discount: unknown): number =>
  roundTo(multiply(amount, roundTo(1 - readAmount(discount || 0) / 100)));

export const linkCalc: Rules['linkCalc'] = {
  receivablesTransferred: ({ changedValue }) => sumOf(listIn(changedValue), 'amount'),
  /** A supplementary agreement leaves the amount of the contract as it is. */
  receivablesLeft: ({ changedValue, formData }) =>
    lessDiscount(sumOf(listIn(changedValue), 'amount'), formData.discount),
  /** What is applied for is what is sold. */
  receivablesApplied({ changedValue, formData }) {
    const rows = listIn(changedValue);
    if (!rows.length) return [undefined, undefined];
    const amount = sumOf(rows, 'amount');
    return [amount, paidFor(amount, formData.discount)];
  },
  discountedTransfer: ({ changedValue, formData: { applicationAmount } }) =>
    applicationAmount ? paidFor(readAmount(applicationAmount), changedValue) : undefined,
};

export const titles: RuleTitles = {
  linkCalc: {
    receivablesTransferred: ['转让应收账款合计', 'Receivables in total'],
    receivablesLeft: ['应收账款变更后的受让金额', 'Paid for the receivables that are left'],
    receivablesApplied: ['按应收账款申请', 'Applied for by the receivables'],
    discountedTransfer: ['折扣后受让金额', 'Paid for after the discount'],
  },
};
