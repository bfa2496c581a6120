/** What was agreed with customers and isn't paid out yet. */
import { paramUtil } from '@/admin/params/paramUtil';
import { formatAmountByScale, multiply, readAmount, roundTo, subtractAmounts } from '@/core/money';
import type { ListRow } from '@/lists/contract';

/** Ratings of parties that aren't judged by themselves: any other one counts before them. */
const UNRATED: readonly string[] = ['1', '2'];

/** The better of the ratings of the debtor and of those who guarantee. */
export const combinedRating = (debtor: string, guarantees: readonly { guaranteeRating?: string }[] = []): string =>
  guarantees.reduce((best, { guaranteeRating = '' }) => {
    const isBetter =
      Number.parseInt(guaranteeRating, 10) < Number.parseInt(best, 10) && !UNRATED.includes(guaranteeRating);
    return guaranteeRating && (isBetter || UNRATED.includes(best)) ? guaranteeRating : best;
  }, debtor);

/** Bought receivables take what they were bought for; all others are open until there is a payout. */
export function backlogOf({
  BizType,
  NowAmount1Sum,
  discount,
  accountsReceivableTransfer,
  resInfoExists,
}: ListRow): number {
  const transferred = readAmount(accountsReceivableTransfer || 0);
  if (BizType === 'NCR') {
    const amount = readAmount(NowAmount1Sum || 0);
    const paid = subtractAmounts(amount, roundTo(multiply(amount, readAmount(discount || 0), 0.01)));
    return subtractAmounts(transferred, paid);
  }
  return resInfoExists === '1' ? 0 : transferred;
}

export async function toBacklog(rows: readonly ListRow[]): Promise<ListRow[]> {
  const products = await paramUtil.get('productList');
  return rows.map((row) => {
    const [first = '', second] = products.find(({ name }) => name === row.productMix)?.description?.split(',') ?? [];
    const rating = combinedRating(String(row.debtorRating ?? ''), row.guaranteeInfo as { guaranteeRating?: string }[]);
    return {
      ...row,
      discount: `${formatAmountByScale(readAmount(row.discount || 0), 2)}%`,
      annualInterestRate: `${formatAmountByScale(readAmount(row.annualInterestRate || 0), 4)}%`,
      unit: second ?? first,
      textRating: rating,
      numRating: rating,
      backlogAmount: backlogOf(row),
      flowDate: String(row.flowDate ?? '').slice(0, 10),
    };
  });
}
