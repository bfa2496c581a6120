/**
 * What prices are made by. A pricing label is the standard price for a kind of customer. A customer is assigned one for
 * factoring that goes on, and a limit without recourse may get a special price below it.
 */
import type { CustomerId } from '@/business/customers';
import type { BusinessDocument } from '@/core/documents';

export const LABEL = { collectionName: 'price_label', serviceName: 'customer' } as const;
export const ASSIGNMENT = { collectionName: 'allocation_price_Tab', serviceName: 'rent' } as const;
export const SPECIAL_PRICE = { collectionName: 'pricing_special_apply', serviceName: 'credit' } as const;

/** A label, or an assignment of one, that counts; "0" did so before. */
export const IN_FORCE = '1';
export const OVER = '0';

/** Third parties' receivables that are bought once: each limit has a price of its own, and no label is assigned. */
export const PRICED_ONCE = '2';

export interface PriceLabel {
  labelName?: string;
  /** The business unit of the customers for whom it is. */
  segment?: string;
  businessType?: string;
  /** "0" hospitals, "1" others in health care. */
  businessAttribute?: string;
  /** "0" public, "1" private. */
  hospitalCategory?: string;
  /** In percent, as all rates here. */
  standardAIR?: number;
  standardXIRR?: number;
  standardROE?: number;
  state?: string;
}

export interface Assignment {
  custId?: CustomerId;
  custName?: string;
  custCode?: string;
  custProperty?: unknown;
  segment?: string;
  businessType?: readonly string[];
  labelId?: string;
  labelName?: string;
  annualinterestrate?: number;
  xirr?: number;
  /** None while a process decides on it. */
  state?: string;
}

export type AssignmentDocument = BusinessDocument<Assignment>;

/** What a head of division may grant alone, from the label of the customer. */
export interface Standard {
  xirr: number;
  roe: number;
  leastRoe: number;
}

export interface SpecialPrice {
  limitId?: string;
  custId?: CustomerId;
  pricingCode?: string;
  pricingUniqueId?: string;
  startDate?: string;
  annualInterestRate?: number;
  xirr?: number;
  selledReceivables?: number;
  forfaitingAmount?: number;
  roe?: number | null;
  /** The standard by which it was saved last. */
  standard?: Standard;
  _isValidate?: boolean;
}

declare module '@/core/documents' {
  interface Records {
    price_label: PriceLabel;
    allocation_price_Tab: Assignment;
    pricing_special_apply: SpecialPrice;
  }
}

declare module '@/engine/handed' {
  interface Handed {
    specialPriceApply: '_page' | 'limitId' | 'custId' | 'StandardXIRR' | '_panelExtraWrapper';
    assignLabelsTabulate: 'custName' | 'custCode' | 'businessType' | 'custProperty' | 'segment';
  }
}
