/** What customers owe on a loan. One service writes it, from the loan's rent schedule and the money that came in. */
import type { BusinessDocument, FormValues } from '@/core/documents/types';
import { subtractAmounts } from '@/core/money';

/** Kinds of money that came in for an amount due. */
export const AMOUNT_TYPE = {
  rent: '1',
  /** A late charge; it counts beside `collectedAmount`. */
  lateCharge: '3',
  /** No money: it isn't owed any more. */
  waived: '8',
  /** No money: it has left the books, and is owed as before. */
  writtenOff: '9',
} as const;

export const isMoney = ({ amountType }: Partial<Pick<Collected, 'amountType'>>): boolean =>
  amountType !== AMOUNT_TYPE.waived && amountType !== AMOUNT_TYPE.writtenOff;

/** Money that was booked on an amount due. */
export interface Collected {
  itemId: string;
  /** The receipt that it came with. */
  flowid?: string;
  amountType: string;
  thisCollectDate?: string;
  thisCollectAmount: number;
  /** "1": booked back. */
  reverseState?: string;
  /** The days on which the books took it, and took it back, where these aren't that of the money. */
  bookedOn?: string;
  bookedBackOn?: string;
  /** What of a rent's principal and interest it was in the books. Items of earlier versions don't say it. */
  booked?: PaidParts;
}

export interface PaidParts {
  principal: number;
  interest: number;
}

/** An amount that falls due by the schedule: a rent, or a charge or deposit, which lists of rents skip. */
export interface Debt {
  /** The id of its row in the schedule. */
  id: string;
  /** As in the schedule: charges have -3, deposits -4. */
  term: number;
  rentType?: string;
  chargeType?: string;
  /** Who pays a charge or deposit, where that isn't the customer. */
  payer?: string;
  planCollectDate: string;
  planCollectAmount: number;
  principal?: number;
  interest?: number;
  collectedAmount: number;
  /** What the customer was let off. */
  waivedAmount?: number;
  overdueDays?: number;
  planOverdueInterest?: number;
  preStatus?: string;
  collectItemInfo: Collected[];
}

/** Whether it was held back from the payout of the loan: no receipt brought it. */
export const isHeldBack = ({ id }: Pick<Debt, 'id'>, { itemId, flowid }: Collected): boolean =>
  itemId === `${flowid}${id}`;

/** What is still to be paid of an amount due. */
export const openOf = ({
  planCollectAmount,
  collectedAmount,
  waivedAmount,
}: Pick<Debt, 'planCollectAmount' | 'collectedAmount' | 'waivedAmount'>) =>
  subtractAmounts(planCollectAmount, collectedAmount, waivedAmount);

export const isWrittenOff = ({ collectItemInfo }: Pick<Debt, 'collectItemInfo'>): boolean =>
  collectItemInfo.some(({ amountType, reverseState }) => {
    return amountType === AMOUNT_TYPE.writtenOff && reverseState !== '1';
  });

/** What was paid of a rent: money pays the interest first. */
export function paidPartsOf(interest = 0, collected = 0): PaidParts {
  const paidInterest = Math.min(interest, collected);
  return { principal: subtractAmounts(collected, paidInterest), interest: paidInterest };
}

/** What was taken from a deposit, or given back to it. */
export interface DepositMove {
  /** The document that decided on it. */
  id: string;
  kind: 'deduction' | 'refund' | 'fill';
  date: string;
  amount: number;
}

export interface Deposit {
  payer?: string;
  marginCollectAmount: number;
  marginRemain: number;
  moves?: DepositMove[];
}

export interface Receivable extends BusinessDocument {
  content: {
    formData: FormValues;
    loanId: string;
    projectId?: string;
    debt: Debt[];
    margin?: Deposit[];
    /** The bank hasn't paid the loan out: nothing on it is late or billed. */
    awaitsPayout?: boolean;
  };
}
