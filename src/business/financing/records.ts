/** The firm's own money: whom it borrows from, under which contracts, what it draws on them and pays back. */
import type { BusinessDocument } from '@/core/documents/types';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'financing' }) as const;

export const LENDER = place('financing_customer_info');
export const CONTRACT = place('financing_contract_info');
export const WITHDRAWAL = place('financing_contract_withdrawal');
export const REPAYMENT = place('financing_repayment_apply');

/** How the principal is paid back: items of the parameter type "financingAlgTemplate". */
export const METHOD = {
  once: '01',
  byPlan: '02',
  /** Whoever draws the money brings the schedule of the lender. */
  manual: '03',
  equalPrincipal: '6',
  /** The contract comes with the lender's schedule. */
  imported: '7',
  principalAtEnd: '8',
} as const;

const among = (code: unknown, ...codes: string[]) => codes.includes(String(code));

/** The pay days follow from the months between them. */
export const isByMonths = (method: unknown): boolean => among(method, METHOD.equalPrincipal, METHOD.principalAtEnd);
/** Whether the principal of a contract is agreed day by day. */
export const hasPrincipalPlan = (method: unknown): boolean => !isByMonths(method) && !among(method, METHOD.imported);

/** "10" lends within the group: the money goes back without a process. */
export const WITHIN_GROUP = '10';
/** Lends from day to day, as the firm does itself. */
export const INTERBANK = '3';

export const WITHDRAWAL_STATUS = { open: '1', repaying: '2', repaid: '3' } as const;

export interface Lender {
  custCode?: string;
  custName?: string;
  custEnName?: string;
  /** An item of the parameter type "financingCustType". */
  custBusiType?: string;
  /** The most that it lends; without it nobody counts. */
  creditAmount?: number;
  primaryMG?: string;
}

export interface FinancingContract {
  financingCustId?: string;
  financingCustCommitId?: string;
  financingCustName?: string;
  financingCustEnName?: string;
  contractCode?: string;
  paperContractCode?: string;
  financingAmount?: number;
  creditAvailableAmount?: number;
  annualInterestRate?: number;
  yearCountDays?: number;
  startDate?: string;
  dueDate?: string;
  algTemplate?: string;
  /** How what is drawn is paid back. */
  principalPayWay?: string;
  /** The months between two pay days. */
  interestPeriod?: number;
}

export interface PlannedRepayment {
  planDate: string;
  planAmount: number;
}

export interface Withdrawal {
  financingCustName?: string;
  financingCustEnName?: string;
  contractId?: string;
  withdrawalCode?: string;
  withdrawalAmount?: number;
  withdrawalDate?: string;
  withdrawalEndDate?: string;
  finanContractRemainAmount?: number;
  principalPayPlan?: PlannedRepayment[];
  algTemplate?: string;
  withdrawalStatus?: string;
}

export interface Repayment {
  withdrawalId?: string;
  /** The period as it was chosen. */
  uniqueId?: string;
  payDate?: string;
  /** Which period of the withdrawal's schedule it pays. */
  planPayDate?: string;
  planPayPrincipal?: number;
  planPayInterest?: number;
  planPayAmount?: number;
  realPayPrincipal?: number;
  realPayInterest?: number;
  realRepayment?: { realPayDate?: string }[];
}

export type ContractDocument = BusinessDocument<FinancingContract>;

/** What the application reads of the period that is paid back, and of the page around it. */
type OfPeriod =
  | ('repaymentType' | 'withdrawalId' | 'planPayDate' | 'planPayPrincipal' | 'planPayInterest' | 'planPayAmount')
  | ('payDate' | 'advPayDate' | 'cellId' | 'rentType' | 'aheadrepaymentWay' | 'algTemplate')
  | ('rowEditable' | 'editableInList' | 'readonlyPage' | '_page');

declare module '@/engine/handed' {
  interface Handed {
    financingRepaymentQuery: 'recentlyInDate' | 'recentlyOutDate';
    financingRepaymentApply: OfPeriod;
    financingFundTransfer: 'applyPeople' | 'applyDept';
  }
}

declare module '@/core/documents' {
  interface Records {
    financing_customer_info: Lender;
    financing_contract_info: FinancingContract;
    financing_contract_withdrawal: Withdrawal;
    financing_repayment_apply: Repayment;
  }
}
