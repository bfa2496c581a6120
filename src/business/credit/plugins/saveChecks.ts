/** Amounts that limits must add up to before they are saved. */
import type { FormValues } from '@/core/documents';
import { addAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';

export const beforeSave: Rules['beforeSave'] = {
  /** What the customers of a shared limit borrow, with what the limit holds besides leasing. */
  borrowSumLimit: refusing('warning', ({ data }) => {
    const { maxAmount, shareCustomers, totalLimitAmount, leasingAmount } = data;
    // Without a maximum there is nothing to compare, and the save isn't refused.
    if (isEmptyValue(maxAmount)) return false;
    const borrowed = sumOf((shareCustomers ?? []) as FormValues[], ({ borrowAmount }) => borrowAmount);
    // Customers borrowing 30 and 20, with a total of 100 of which 40 is leasing, give 50 + 60 =
    // 110. A maximum of 100 refuses that; one of 110 lets it pass, as only a larger sum is
    // refused.
    const sum = addAmounts(borrowed, subtractAmounts(totalLimitAmount, leasingAmount));
    return sum > readAmount(maxAmount) && `${trStr('保理额度总额大于限额', 'The factoring limits exceed the limit')}!`;
  }),

  checkSplit: refusing('error', ({ state }) => {
    const { totalLimitAmount, totalLimitAmountNew } = state.currentFormData;
    // Both sides go through addAmounts, so an amount typed as text equals the same number.
    if (addAmounts(totalLimitAmountNew) === addAmounts(totalLimitAmount)) return false;
    const differs = 'The factoring and the short-term limit after the split differ from the total limit';
    return `${trStr('拆分后保理额度+拆分后短融额度不等于借调后额度总额', differs)}!`;
  }),
};

export const titles: RuleTitles = {
  beforeSave: {
    borrowSumLimit: ['共享额度的借用合计', 'Borrowed of a shared limit'],
    checkSplit: ['额度拆分合计', 'Total of a split limit'],
  },
};
