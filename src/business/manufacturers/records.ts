/** What a manufacturer brings: its project, the lessees with their quotations and leased things, and their loans. */
import type { ScheduleTerms } from '@/business/schedules/terms';
import type { FormValues } from '@/core/documents/types';

/** Deals of manufacturers stand apart from the others, in collections of the same names. */
const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'manufacturer' }) as const;

export const PROJECT = place('project_basic_info');
export const QUOTATION = place('project_quotation_info');
export const LEASE = place('assets_lease_info');
export const LOAN = place('contract_loan_info');

/** The quotation of one lessee. */
export interface LesseeQuotation extends ScheduleTerms {
  projectUniqueId?: string;
  custName?: string;
  selectQuotationCode?: string;
  assetsAmount?: number;
  /** In months. */
  leasePeriodStr?: string;
  /** Paid by the lessee, … */
  chargeAmount?: number;
  marginCollectAmount?: number;
  /** … and to the manufacturer. */
  serverAmount?: number;
  leasesName?: string;
  modelLeaseItem?: string;
  count0?: number;
  unitPrice?: number;
}

export interface LeasedThing {
  projectUniqueId?: string;
  projectQuotationUniqueId?: string;
  leasesName?: string;
  modelLeaseItem?: string;
  unitPrice?: number;
  count0?: number;
}

/** What is to be collected or paid with a loan: "1" deposit, "2" handling fee, "3" service fee, "6" others. */
export interface PlannedRow extends FormValues {
  uniqueId?: string;
  collOrExpType?: string;
  planCollOrExpAmount?: number;
  planCollOrExpDate?: string;
  /** "1" comes from the lessee, "2" goes to the manufacturer. */
  collectOrExpend?: string;
}

export interface LesseeLoan {
  loanNum?: string;
  /** The application that it belongs to. */
  manufactureLoanId?: string;
  projectUniqueId?: string;
  projectQuotationUniqueId?: string;
  custId?: string;
  custName?: string;
  loanAmount?: number;
  estimateLoanDate?: string;
  actualLoanDate?: string;
  zeroRentAndCharge?: readonly PlannedRow[];
}

export const DEPOSIT = '1';
export const HANDLING = '2';
export const SERVICE = '3';
const CHARGES: readonly unknown[] = [HANDLING, SERVICE, '6'];

export const COLLECTED = '1';
export const PAID_OUT = '2';

interface Planned {
  id: string;
  content: { formData: object };
}

/** The planned rows of loans as charges and deposits, each with the loan that it belongs to. */
export function chargesPlannedIn(loans: readonly Planned[], newId: () => string) {
  const rows = loans.flatMap(({ id: loanId, content }) => {
    const { zeroRentAndCharge = [], custName } = content.formData as LesseeLoan;
    return zeroRentAndCharge.map((row) => ({ loanId, custName, row }));
  });
  const common = ({ loanId, custName, row }: (typeof rows)[number]) => {
    const id = newId();
    const { planCollOrExpAmount: amountReceived, collOrExpType: chargeType, collectOrExpend } = row;
    return { id, uniqueId: id, loanId, custName, amountReceived, chargeType, collectOrExpend };
  };
  return {
    chargeList: rows
      .filter(({ row }) => CHARGES.includes(row.collOrExpType))
      .map((one) => ({
        ...common(one),
        chargeAmount: one.row.planCollOrExpAmount,
        chargeDate: one.row.planCollOrExpDate,
      })),
    marginList: rows
      .filter(({ row }) => row.collOrExpType === DEPOSIT)
      .map((one) => ({
        ...common(one),
        marginCollectAmount: one.row.planCollOrExpAmount,
        marginCollectDate: one.row.planCollOrExpDate,
      })),
  };
}

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The manufacturer, a customer, and its number. */
    manufacturerId?: string;
    custCode?: string;
    /** The loans that are applied for together, their bank accounts, and what is collected with them. */
    manufactureLoanId?: string;
    accountId?: string;
    zeroRentChargeId?: string;
    /** An application for fees: which ones, with their loans, joined by commas. */
    manufactureChargeId?: string;
    chargeIds?: string;
    loanIds?: string;
  }
}
