/**
 * Credit limits and their applications. An application grants or changes the limits of one deal: its `uniqueId` is the
 * `applyId` of the limits that are in its hands just now, of their amendments, requests and reports, and of the process.
 */

import { pick } from 'lodash-es';
import type { CustomerId, PartyKind } from '@/business/customers';
import { addMonthsMonment, getMonthLastDay } from '@/core/dateUtil';
import type { BusinessDocument } from '@/core/documents';
import { subtractAmounts } from '@/core/money';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'credit' }) as const;

export const APPLICATION = place('limit_credit_apply');
export const LIMIT = place('limit_credit_info');
export const AMENDMENT = place('limit_amend_info');
export const RATING = place('customer_rating_info');
/** Which customers hand in documents for an application. */
export const CHOICE = place('limit_annual_choose');
/** Where pages and queries look for the process of an application. */
export const PROCESS = place('flow_business_record');

/** The processes on limits; no limit is in two of them. */
export const FLOW = {
  newCredit: 'newCreditApproval:newCreditApproval',
  addition: 'LimitAddition:LimitAddition',
  review: 'LimitAnnualReview:LimitAnnualReview',
  amendment: 'LimitAmend:LimitAmend',
} as const;

/** The field of that choice; an addition has one of its own. */
export const choiceField = (procDefId: string) =>
  procDefId === FLOW.addition ? 'addCustomerChooseList' : 'annualCustomerChooseList';

/** What a party is to an application; not the roles of its customer record. */
export const PARTY = { own: '1', shares: '2', guarantor: '3', mortgagor: '4', pledgor: '5' } as const;

export interface Guarantee {
  guarantorId?: CustomerId;
  guarantorName?: string;
  guarantorEnglishName?: string;
  guarantorCode?: string;
  guarantorType?: PartyKind;
  /** "1" guarantee, "2" mortgage, "3" pledge. */
  guaranteeType?: string;
  assetsType?: string;
  assetsName?: string;
  relation?: string;
}

/** A priced limit has the type "0": return on equity, quotation and interest apply to it. */
export const PRICED = '0';

export interface Limit {
  applyId?: string;
  custId?: CustomerId;
  custName?: string;
  custEnglishName?: string;
  limitType?: string;
  limitCode?: string;
  limitStatus?: string;
  totalLimitAmount?: number;
  applyLimitAmount?: number;
  /** Of additions: the total before, and what is added to it. */
  totalLimitAmountLast?: number;
  applyLimitAmountAdd?: number;
  forfaitingAmount?: number;
  forfaitingUsedAmount?: number;
  leasingAmount?: number;
  /** What it has borrowed of other limits; below zero for what it has lent. */
  borrowAmount?: number;
  /** What drawdowns have taken of it, and what is left for them. */
  usedAmount?: number;
  availableAmount?: number;
  forfaitingAvailableAmount?: number;
  limitEndDate?: string;
  businessType?: readonly string[];
  guarantees?: readonly Guarantee[];
  shareCustomers?: readonly { custId?: CustomerId; custName?: string }[];
  creditor?: readonly CustomerId[];
  /** Their names, in the same order. */
  creditorDisplay?: string | readonly string[];
  introducerId?: CustomerId;
  /** What ties the customer to the firm itself. */
  relationWithQuorlen?: string | readonly string[];
  /** The chosen quotation. */
  pricingCode?: string;
  pricingUniqueId?: string;
  pricingUniqueCommitId?: string;
  applyDate?: string;
  reportApproveDate?: string;
  roe?: number | null;
  estimateRating?: string | null;
  _isValidate?: boolean;
}

export type LimitDocument = BusinessDocument<Limit>;

/** What a limit can lend to others: nothing that is set apart for leases, nor what is drawn. */
export const lendableOf = ({ totalLimitAmount, leasingAmount, forfaitingUsedAmount, usedAmount }: Limit): number =>
  Math.max(
    0,
    Math.min(
      subtractAmounts(totalLimitAmount, leasingAmount, forfaitingUsedAmount),
      subtractAmounts(totalLimitAmount, usedAmount),
    ),
  );

export interface Amendment extends Limit {
  limitCreditUniqueId?: string;
  totalLimitAmountBefore?: number;
  guaranteesBefore?: readonly Guarantee[];
  totalLimitAmountAfter?: number;
  forfaitingAmountAfter?: number;
  guaranteesAfter?: readonly Guarantee[];
  limitEndDateBefore?: string;
  /** What raises the limit; nothing when it only gets other terms. */
  limitIncrease?: readonly string[] | null;
  counterPartyChanges?: readonly string[] | null;
  ExtensionChanges?: readonly string[] | null;
}

/** What an application says of its amendments: these show and change other fields for it. */
export const AMENDED_KINDS = ['limitIncrease', 'counterPartyChanges', 'ExtensionChanges'] as const;

/** Terms that change only where the application names them. */
const AMENDED_TERMS = [
  ['counterPartyChanges', '1', ['creditor', 'creditorDisplay']],
  ['counterPartyChanges', '2', ['shareCustomers']],
  ['ExtensionChanges', '1', ['limitEndDate']],
] as const;

/** The same fields of a limit, as its amendment begins with them. */
export const TERMS = AMENDED_TERMS.flatMap(([, , fields]) => fields);

export const amendedTerms = (amendment: Amendment): Partial<Limit> =>
  pick(
    amendment,
    AMENDED_TERMS.flatMap(([kind, code, fields]) => (amendment[kind]?.includes(code) ? fields : [])),
  );

declare module '@/engine/handed' {
  interface Handed {
    onlineDocument: '_page' | 'primaryMG' | 'limitType';
    DocumentList: '_page';
    limitOPContractNo: '_page' | 'applyId';
    limitAmendOPContractNo: '_page' | 'applyId';
    limitCorrectApplyForApp: '_page';
    limitCorrectApplyShowForApp: '_page';
    AddCreditCustomerInfo: '_page' | 'creditorAccountQuery';
    AnnualCreditCustomerInfo: '_page' | 'creditorAccountQuery';
    ratingReviewCustomerChoose: '_page' | 'getRatingReportDataSource' | 'onRefresh';
    creditSplit: 'custId';
    creditBorrow: 'custId' | '_page';
  }
}

declare module '@/core/documents' {
  interface Records {
    limit_credit_info: Limit;
    limit_amend_info: Amendment;
  }
}

/** The chosen quotation, stored with the figures that were computed from it. */
export const QUOTATION = [
  'pricingCode',
  'startDateRent',
  'pricingUniqueId',
  'pricingUniqueCommitId',
  'annualInterestRate',
  'xirr',
  'selledReceivables',
];

/** The fields of the return on equity. An amendment that doesn't raise its limit keeps it under names of its own. */
export const ROE = { roe: 'roe', CalcId: 'CalcId', estimateRating: 'estimateRating' };
export const ROE0: typeof ROE = { roe: 'roe0', CalcId: 'CalcId0', estimateRating: 'estimateRating0' };

export const roeFieldsOf = ({ limitCreditUniqueId, limitIncrease }: Amendment): typeof ROE =>
  limitCreditUniqueId && !limitIncrease?.length ? ROE0 : ROE;

export interface Opinion {
  workItem?: string;
  userId?: string;
  department?: string;
  role?: string;
  name?: string;
  opinion?: string;
  time?: string;
}

/** A rating is reviewed at the end of a month, after a year if it doesn't say when. */
export const nextReviewAfter = (ratingDate: string, months?: number): string =>
  getMonthLastDay(addMonthsMonment(ratingDate, months || 12));

export interface Party {
  custId: CustomerId;
  custName?: string;
  custCode?: string;
  custRole: string;
  /** The party's own limit. */
  limitId?: string;
  guaranteeType?: string;
  /** "1": new in this process. */
  addState?: string;
}
