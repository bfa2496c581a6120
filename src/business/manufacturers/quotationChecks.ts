/** What has to be there before the quotations of a manufacturer's project are decided on. */
import { uniqBy } from 'lodash-es';
import type { BusinessDocument } from '@/core/documents/types';
import { compareAmounts, formatAmount, subtractAmounts, sumOf } from '@/core/money';
import type { LeasedThing, LesseeQuotation } from './records';

type Quoted = BusinessDocument<LesseeQuotation>;
type Said = readonly [chinese: string, english: string];

/** Things of one kind count once in names and price, and each in the number. */
export function thingsOf(leases: readonly BusinessDocument<LeasedThing>[]) {
  const all = leases.map(({ content }) => content.formData);
  const kinds = uniqBy(all, 'leasesName');
  return {
    leasesName: kinds.map((one) => one.leasesName).join('、'),
    modelLeaseItem: kinds.map((one) => one.modelLeaseItem).join('、'),
    count0: sumOf(all, 'count0'),
    unitPrice: sumOf(kinds, 'unitPrice'),
  };
}

/** The quotations, each with what it leases. */
export function withThings<T extends Quoted>(
  quotations: readonly T[],
  leases: readonly BusinessDocument<LeasedThing>[],
) {
  return quotations.map((one): T => {
    const own = leases.filter(({ content }) => content.formData.projectQuotationUniqueId === one.uniqueId);
    return { ...one, content: { ...one.content, formData: { ...one.content.formData, ...thingsOf(own) } } };
  });
}

const REQUIRED: readonly (readonly [field: keyof LesseeQuotation, missing: Said])[] = [
  ['custName', ['请维护客户名称!', 'Please enter the lessee!']],
  ['selectQuotationCode', ['请维护方案名称!', 'Please choose a plan!']],
  ['assetsAmount', ['请维护设备价款（元）!', 'Please enter the price of the device!']],
  ['principal', ['请维护融资金额（元）!', 'Please enter the financed amount!']],
  ['leasePeriodStr', ['请维护期限（月）!', 'Please enter the months!']],
  ['annualInterestRate', ['请维护年利率（%）!', 'Please enter the interest rate!']],
  ['leasesName', ['请维护租赁物信息!', 'Please enter what is leased!']],
];

export interface CreditLine {
  creditAvailableAmount?: number;
  creditUsedAmount?: number;
}

/** What a lessee still lacks. All of them count, on whatever page of the list they stand. */
export function missingInQuotations(quotations: readonly Quoted[]): Said | undefined {
  if (!quotations.length) return ['承租人信息不能为空！', 'There are no lessees yet!'];
  for (const { content } of quotations) {
    const isMissing = (field: keyof LesseeQuotation) =>
      (content.formData[field] ?? null) === null || (field === 'leasesName' && !content.formData[field]);
    const [, missing] = REQUIRED.find(([field]) => isMissing(field)) ?? [];
    if (missing) return missing;
  }
  return undefined;
}

/** Why the quotations can't be handed in. */
export function faultOfQuotations(quotations: readonly Quoted[], credit: CreditLine = {}): Said | undefined {
  const missing = missingInQuotations(quotations);
  if (missing) return missing;
  const free = subtractAmounts(credit.creditAvailableAmount ?? 0, credit.creditUsedAmount ?? 0);
  const asked = sumOf(quotations, ({ content }) => content.formData.principal);
  if (compareAmounts(free, asked) >= 0) return undefined;
  return [
    `承租人的融资金额和大于授信额度${free.toFixed(2)}!`,
    `The lessees are financed with more than the ${formatAmount(free)} that is left of the manufacturer's limit!`,
  ];
}
