/**
 * The firm takes debtors to court. A case has its parties and the agreements that it is about; what happens in it are
 * documents of their own, each with the id of the case in `litigationUniqueId`.
 */
import type { CustomerId } from '@/business/customers';
import type { FormValues } from '@/core/documents';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'contract' }) as const;

export const CASES = place('litigation_management_info');
export const AGENCIES = place('litigation_management_agency');
export const FILINGS = place('litigation_management_registerCase');
export const HEARINGS = place('litigation_management_hear');
export const JUDGMENTS = place('litigation_management_judgment');
export const ENFORCEMENTS = place('litigation_management_enforce');
export const DISPOSALS = place('litigation_management_debtAsset');
export const COMPROMISES = place('litigation_management_compromise');
export const PRESERVATIONS = place('guard_or_protect');
export const FEES = place('litigation_management_fee');
export const SITUATIONS = place('litigation_management_receivable_situation');

/** Answers of the forms. */
export const YES = '1';
export const NO = '0';

export interface Party {
  id: number;
  customerBP?: string;
  customerName?: string;
  /** "债务人", "债权人" or "担保人". */
  customerRole: string;
  linkman?: string;
  contactDetails?: string;
  contactUniqueId?: string;
  /** 1: the case is against this party. */
  Select: 0 | 1;
}

/** An agreement of the customer on which something is owed. */
export interface ContractDetail {
  id?: string;
  _id?: string;
  ContractCodeSchedule?: string;
  singleFactorProtocolCode?: string;
  /** What was late on it when it was applied for, and what that had cost. */
  overdueRent?: number;
  overdueInterest?: number;
  /** "1": the firm sues for it. */
  isSued?: string;
}

export interface LawCase {
  /** Ids, joined by ",". */
  custId?: string;
  sellerId?: string;
  guarantorId?: string;
  customerBP?: string;
  custName?: string;
  sellerName?: string;
  guarantorName?: string;
  singleFactorProtocolCode?: string;
  litigationOperator?: string;
  litigationTime?: string;
  accuseds?: Party[];
  contractInfo?: FormValues[];
  /** "1": a law firm is engaged. */
  isAgent?: string;
  /** "1": the court is asked to preserve the debtor's assets. */
  isSecurityGuard?: string;
  /** "1": nothing more happens in it. */
  isCaseOver?: string;
  litigationContractDetail?: ContractDetail[];
  operateList?: FormValues[];
  bondsmanList?: FormValues[];
}

interface OfCase {
  litigationUniqueId?: string;
}

export interface Agency extends OfCase {
  debtorUniqueId?: CustomerId;
  lawsuitAgencyFee?: number | string;
  securityAgencyFee?: number | string;
  vendorID?: string;
  lawUniqueId?: string;
  agency?: string;
  taxBank?: string;
  taxBankAcc?: string;
}

export interface Enforcement extends OfCase {
  executionFee?: number | string;
  court?: string;
  courtBank?: string;
  courtBankAcc?: string;
}

/** What a fee is for. */
export const FEE_TYPE = { preservation: '02', lawsuit: '04', enforcement: '05' } as const;

export interface LawFee extends OfCase {
  feeType?: string;
  feeMoney?: number;
  unCollectAmount?: number;
  /** "0": follows from an agency or an enforcement, and isn't deleted by hand. */
  isRemove?: string;
  /** "1" from the beginning of its payment on. */
  isLawFeeFlow?: string;
  /** When it is to be paid: set from the beginning of its payment on, and what all checks go by. */
  planCollectDate?: string;
  /** When it was paid. */
  collectDate?: string;
  AgencyIUniqueId?: string;
  EnforceUniqueId?: string;
  lawUniqueId?: string;
  payeeID?: string;
  payeeName?: string;
  lawFirmName?: string;
  /** The name of the holder; the bank stands in `taxBankName`. */
  taxBank?: string;
  taxBankName?: string;
  taxBankAcc?: string;
  isLowAdvance?: string;
  payContent?: string;
  singleFactorProtocolCode?: string;
  debtorUniqueId?: CustomerId;
  fileUploadId?: string;
}

interface Compromise extends OfCase {
  waysOfResslution?: string;
  causeOfBankruptcy?: number | string;
}

/** How the receivables of a case are collected since it was settled. */
interface Situation extends OfCase {
  compromiseUniqueId?: string;
  /** "1" as was settled, "2" as before. */
  receivableWay?: string;
  singleFactorProtocolCode?: string;
  amount?: number;
  settledOn?: string;
}

declare module '@/core/documents' {
  interface Records {
    litigation_management_info: LawCase;
    litigation_management_agency: Agency;
    litigation_management_enforce: Enforcement;
    litigation_management_fee: LawFee;
    litigation_management_compromise: Compromise;
    litigation_management_receivable_situation: Situation;
  }
}

export const isOver = ({ isCaseOver }: LawCase): boolean => Boolean(isCaseOver) && isCaseOver !== NO;
