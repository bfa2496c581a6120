/** What the receipts have paid, what one is claimed for, and what another one left over. */
import { nameOf } from '@backend/story/customers';
import { receipts } from '@backend/story/receipts';
import { written } from '@backend/story/records';
import { AMOUNT_TYPE, type Receivable } from '@/business/receipts/receivables';
import type { VerificationItem } from '@/business/receipts/records';
import { examples as receivablesOn } from './account_receivable';

/**
 * Shared by all three groups of items below. Whoever needs another state has to set it after
 * spreading this.
 */
const BOOKED = { detailVerificationStatus: '1', reverseState: '0' } as const;

const documentOf = (item: VerificationItem) => ({
  ...written(item.itemId, { ...item }, { by: 'wangqiang' }),
  itemId: item.itemId,
  // A refund has taken what was left over.
  isOverFlow: item.kind === 'rest' ? '1' : '0',
});

/** The first rent of deal 3 with six days' late charge, which nobody has verified yet. */
const claimed = (
  [
    [AMOUNT_TYPE.rent, 21_600],
    [AMOUNT_TYPE.lateCharge, 64.8],
  ] as const
).map(([amountType, thisCollectAmount]): VerificationItem => {
  const customer = { custId: 'cust1003', custName: nameOf('cust1003') };
  const due = { loanId: 'loan3', debtId: 'receivable3term1', amountType, thisCollectAmount, tradeDate: '{today-1d}' };
  // The two claims are on the same debt and need ids of their own: `item3term1` for the rent,
  // `item3term1late` for the late charge.
  const itemId = `item3term1${amountType === AMOUNT_TYPE.lateCharge ? 'late' : ''}`;
  // The '0' has to come after `BOOKED`, whose '1' would otherwise make these claims verified.
  return { itemId, kind: 'due', flowid: 'inflow3term1', ...due, ...BOOKED, detailVerificationStatus: '0', ...customer };
});

/** Too much was paid when deal 6 was closed. */
const rests = receipts
  .filter(({ refundable }) => refundable)
  .map(({ id, refundable = 0, date, customers: [custId = ''] = [] }): VerificationItem => {
    // Only the first customer of a receipt gets its rest; without customers, `custId` is an empty
    // string.
    const customer = { custId, custName: nameOf(custId) };
    return {
      itemId: id,
      kind: 'rest',
      flowid: id,
      thisCollectAmount: refundable,
      tradeDate: date,
      ...BOOKED,
      ...customer,
    };
  });

/**
 * A function, as the receivables that the paid items are read from are made for a given day.
 */
export const examples = (today: Date) => {
  const paid = receivablesOn(today).flatMap(({ content }) => {
    const { formData, loanId, debt } = content as unknown as Receivable['content'];
    const { custId, custName } = formData as { custId: string; custName: string };
    return debt.flatMap(({ id, term, collectItemInfo }) =>
      collectItemInfo.map(({ itemId, flowid = '', amountType, thisCollectAmount, thisCollectDate: date = '' }) => {
        // A receipt named after one term that pays another was carried there: `inflow2term10` is
        // 'due' on term 10 and 'carried' on term 11. Ids without 'term', such as `inflow2deposit`,
        // and debts of term 0 stay 'due'. The word is part of the suffix compared, so `term11`
        // doesn't pass for term 1.
        const isCarried = flowid.includes('term') && term > 0 && !flowid.endsWith(`term${term}`);
        const item: VerificationItem = {
          ...{ itemId, kind: isCarried ? 'carried' : 'due', flowid, loanId, debtId: id, amountType },
          ...{ thisCollectAmount, tradeDate: date, verificationDate: date, ...BOOKED, custId, custName },
        };
        return item;
      }),
    );
  });
  return [...paid, ...claimed, ...rests].map(documentOf);
};
