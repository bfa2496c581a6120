/**
 * Money that came in. A receipt is a line of the bank's statement; items say where its money goes. One module of the server
 * writes both, `backend/business/receipts/flows.ts`: what a receipt has left follows from its items.
 */
import type { BusinessDocument } from '@/core/documents';

export const FLOW = { collectionName: 'transflow_collection', serviceName: 'rent' } as const;
export const ITEM = { collectionName: 'verficationItem_collection', serviceName: 'contract' } as const;

export const FLOW_STATE = {
  verified: '1',
  /** Nobody has said yet what it is for, or that was taken back. */
  unclaimed: '2',
  claimed: '3',
  /** All that was left went to later terms, or is to be refunded. */
  carried: '4',
  refunded: '6',
} as const;
export type FlowState = (typeof FLOW_STATE)[keyof typeof FLOW_STATE];

/** A receipt on the firm's account. */
export interface Flow {
  flowid: string;
  /** Its number in the bank's statement. */
  transCode: string;
  /** The number of the receipt whose items are its own. */
  bankAccTransCode?: string;
  transDate: string;
  transType?: string;
  currency?: string;
  transAmount: number;
  /** Booked on what was owed. */
  verifiedAmount: number;
  /** Booked on later terms. */
  mountedAmount: number;
  /** Refunded, or to be refunded. */
  backAmount: number;
  /** Kept for other things than loans. */
  otherAmount: number;
  /** What is left of it. */
  unVerifiedAmount: number;
  custAccountName?: string;
  /** Customers it may be from, joined by commas. */
  custId?: string;
  custCode?: string;
  custName?: string;
  verificationStatus: FlowState;
  /** What was booked of it as money that nobody had claimed, so that the bank isn't booked again. */
  unclaimedAmount?: number;
}

/**
 * What the money of an item does: it pays what is due, or a later term, it goes back to the customer, or it is for something
 * besides loans. A receipt has an amount for each.
 */
export type ItemKind = 'due' | 'carried' | 'rest' | 'other';

/** A part of a receipt, or of a deposit, with what it pays. */
export interface VerificationItem {
  itemId: string;
  kind: ItemKind;
  /** The receipt that pays. */
  flowid?: string;
  /** Or the deposit, by the document that decided on it. */
  deductionId?: string;
  payer?: string;
  /** What it is booked on: an amount due of a loan. A rest and other money have none. */
  loanId?: string;
  debtId?: string;
  /** As in `AMOUNT_TYPE`. */
  amountType?: string;
  thisCollectAmount: number;
  /** What of it the books had as unclaimed money. */
  fromUnclaimed?: number;
  /** The day for which it counts: late charges end then. */
  tradeDate: string;
  /** The day on which it is entered in the books. */
  verificationDate?: string;
  /** "1": booked. Until then somebody has only claimed it. */
  detailVerificationStatus: '0' | '1';
  /** "1": booked back. */
  reverseState: '0' | '1';
  custId?: string;
  custName?: string;
  remark?: string;
}

export interface ItemDocument extends BusinessDocument<VerificationItem> {
  itemId: string;
  /** "1" while a refund has taken the rest. */
  isOverFlow: '0' | '1';
}

declare module '@/core/documents' {
  interface Records {
    transflow_collection: Flow;
    verficationItem_collection: VerificationItem;
  }
}
