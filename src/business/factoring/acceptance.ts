/** What a drawdown says once operations have looked it through: what is paid for, and what it costs. */

import { isEqual, pick } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { multiply, readAmount, roundTo } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { withPlan } from './application';
import { FACTORING, lessDiscount } from './kinds';
import { paidForSold, receivablesIn } from './receivables';

/** How a charge is reckoned: a fee for each period, or a part of the amount. */
const FEE = '1';
const BY_SCALE = '2';

interface Charge extends FormValues {
  chargeType?: string;
  chargeScale?: number;
  factoringFeeRate?: number;
  chargeAmount?: number;
}

function chargeOf(charge: Charge, amount: number, periods: number): Charge {
  const percent = { [FEE]: charge.factoringFeeRate, [BY_SCALE]: charge.chargeScale }[charge.chargeType ?? ''];
  // Without a rate the amount is what was agreed.
  if (isEmptyValue(percent)) return charge;
  const times = charge.chargeType === FEE ? periods : 1;
  return { ...charge, chargeAmount: roundTo(multiply(amount, readAmount(percent), 0.01, times)) };
}

/** Rows of charges with their amounts. */
function charged({ applicationAmount, chargeList, businessType, leasePeriod }: FormValues): Charge[] {
  const periods = Math.trunc(Number(leasePeriod) || 0);
  return listIn<Charge>(chargeList).map((charge) =>
    // Here amounts are agreed on; a rate alone still costs what it says.
    businessType === FACTORING.single && !isEmptyValue(charge.chargeAmount)
      ? charge
      : chargeOf(charge, readAmount(applicationAmount), periods),
  );
}

export const paidFor = ({ applicationAmount, discount }: FormValues): FormValues => ({
  accountsReceivableTransfer: lessDiscount(applicationAmount, discount),
});

export function accepted(formData: FormValues): FormValues {
  const { startDate } = formData;
  const planned = withPlan({ ...formData, chargeList: charged(formData) });
  const [first, ...later] = listIn(planned.grantPlan);
  return {
    ...planned,
    ...paidFor(formData),
    grantPlan: first ? [{ ...first, payDate: startDate ?? first.payDate }, ...later] : planned.grantPlan,
  };
}

/** A contract in force that a supplementary agreement changes: what is lent on it stays, what was sold may have changed. */
export const supplemented = (formData: FormValues): FormValues => ({
  ...formData,
  chargeList: charged(formData),
  ...paidForSold(formData),
});

const RESTS_ON = ['startDate', 'annualInterestRate', 'leasePeriod', 'algTemplate', 'rentalFrequency'];

/** Whether the plan of a contract is made anew. Without recourse it is the receivables that pay it back. */
export function changesPlan(before: FormValues, now: FormValues): boolean {
  const basisOf = (one: FormValues) => [
    pick(one, RESTS_ON),
    listIn<Charge>(one.chargeList).map(({ chargeType, chargeAmount }) => [chargeType, chargeAmount]),
    one.BizType === 'NCR' && receivablesIn(one).map(({ amount }) => amount),
  ];
  return !isEqual(basisOf(before), basisOf(now));
}

/** With and without recourse are told apart for those drawdowns alone that stand on the debtor's own agreement. */
export const recourseOf = ({ businessType, BizType }: FormValues): string =>
  businessType === FACTORING.own && BizType === 'NCR' ? 'NCR' : 'CR';
