/** What a drawdown says once operations have looked it through: what is paid for, and what it costs. */
import type { FormValues } from '@/core/documents';
import { multiply, percentOf, readAmount, roundTo, subtractAmounts } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { withPlan } from './application';
import { FACTORING } from './kinds';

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

export function accepted(formData: FormValues): FormValues {
  const { applicationAmount, discount, chargeList, businessType, leasePeriod, startDate } = formData;
  const amount = readAmount(applicationAmount);
  const held = percentOf(amount, discount || 0);
  const charges = listIn<Charge>(chargeList);
  const periods = Math.trunc(Number(leasePeriod) || 0);
  const planned = withPlan({
    ...formData,
    // Here amounts are agreed on; a rate alone still costs what it says.
    chargeList: charges.map((charge) =>
      businessType === FACTORING.single && !isEmptyValue(charge.chargeAmount)
        ? charge
        : chargeOf(charge, amount, periods),
    ),
  });
  const [first, ...later] = listIn(planned.grantPlan);
  return {
    ...planned,
    accountsReceivableTransfer: roundTo(subtractAmounts(amount, held)),
    grantPlan: first ? [{ ...first, payDate: startDate ?? first.payDate }, ...later] : planned.grantPlan,
  };
}

/** With and without recourse are told apart for those drawdowns alone that stand on the debtor's own agreement. */
export const recourseOf = ({ businessType, BizType }: FormValues): string =>
  businessType === FACTORING.own && BizType === 'NCR' ? 'NCR' : 'CR';
