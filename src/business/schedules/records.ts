/**
 * Rent schedules, as the rent service keeps and answers them. Quotations, contracts, loans and the firm's own financing
 * all have one, and all views draw this record.
 */
import type { BusinessDocument, FormValues } from '@/core/documents/types';

/** What stands in a schedule beside its terms, by its `term`. Only views put words in their place. */
export const ROW = { loanDay: -1, total: -2, charge: -3, deposit: -4 } as const;

export const RENT_TYPE = {
  rent: '1',
  /** Interest that falls due before the rent starts; these terms have numbers of their own. */
  preRent: '2',
} as const;

export const PAY_STATUS = { open: '0', paid: '1', partlyPaid: '2' } as const;

export interface RentCell {
  /** Stays the same whatever becomes of the schedule; the loan's receivable, receipts and bills name it. */
  id?: string;
  /** Counts from 1, or one of `ROW`. */
  term: number;
  /** "YYYY-MM-DD". */
  payDate?: string;
  currentRent?: number;
  principal?: number;
  interest?: number;
  /** After this term. The loan day has its amount only here, so that sums don't count it. */
  remainingPrincipal?: number;
  interestDays?: number;
  chargeAmount?: number;
  /** An item of the parameter type "chargeType", in factoring "factorChargeType". */
  chargeType?: string;
  /** Who pays a charge or a deposit. */
  payer?: string;
  rentType?: string;
  payStatus?: string;
  excludingTaxPrincipal?: number;
  excludingTaxInterest?: number;
  principalVAT?: number;
  interestVAT?: number;
  handlingFee?: number;
  margin?: number;
  purchasePrice?: number;
  /** The day on which a repayment is asked for ahead of its time. */
  advPayDate?: string;
}

export interface CashFlow {
  payDate: string;
  margin?: number;
  chargeFee?: number;
  currentRent?: number;
  interest?: number;
  principal?: number;
  purchasePrice?: number;
  billAcceptanceAmt?: number;
  billDiscountAmt?: number;
  outputTax?: number;
  inputTax?: number;
  /** What the firm gets that day, less what it pays. */
  cashflow: number;
  noTaxCashflow: number;
}

/** Yields are in percent a year; one that can't be computed is missing. */
export interface Profit {
  projectBenefit?: number;
  actualUseFunds?: number;
  averageReturnRate?: number;
  acceptanceBillExposure?: number;
  xirr?: number;
  excludingTaxXIRR?: number;
  irr?: number;
  excludingTaxIRR?: number;
  accountingIRR?: number;
}

export interface RentSchedule {
  rentCells: RentCell[];
  /** The funding side of the same deal. */
  financeRentCells?: RentCell[];
  cashFlows?: CashFlow[];
  profit?: Profit;
  /** Why it isn't the schedule of its quotation any more. The server says it with its answer. */
  outdated?: string;
}

/** A generation answers with rows, or with the reason why there are none. */
export interface ScheduleReply extends Partial<RentSchedule> {
  message?: string;
}

/** Schedules of the firm's own financing have their rows under another name. */
export interface FinancingSchedule extends Omit<RentSchedule, 'rentCells'> {
  rentCell: RentCell[];
}

export interface ScheduleDocument<S = RentSchedule> extends BusinessDocument {
  content: {
    formData: FormValues;
    /** The quotation, contract or loan whose schedule this is, and the version from which it was made. */
    quotationId: string;
    quotationCommitId?: string;
    /** What the start of the rent said when it was made. */
    madeFor?: string;
    /** All terms from which it was made. */
    madeOf?: string;
    rentSchedule: S;
  };
}

/**
 * What a customer pays for ending a loan early, among its charges. Nobody chooses it for a contract, so the parameter types
 * of charges have it as an item that isn't offered. A code without an item is its own name.
 */
export const COMPENSATION = '违约金';

type Due = Pick<RentCell, 'term' | 'chargeType' | 'payDate'> & { planCollectDate?: string };

/** Rows of earlier versions have the code of another charge for it. Those fall due with the payout, this one with the last rent. */
export function withCompensation<R extends Due>(rows: readonly R[]): readonly R[] {
  const dayOf = ({ payDate, planCollectDate }: Due) => payDate ?? planCollectDate;
  const last = rows.findLast(isRent);
  const isIt = (row: R) => row.term === ROW.charge && row.chargeType === '3' && last && dayOf(row) === dayOf(last);
  return rows.some(isIt) ? rows.map((row) => (isIt(row) ? { ...row, chargeType: COMPENSATION } : row)) : rows;
}

export const isRent = ({ term }: Pick<RentCell, 'term'>): boolean => term > 0;

/** Whether money is still to come for a rent. One that comes to nothing, as without interest, waits for none. */
export const isOwed = ({ payStatus, currentRent }: Pick<RentCell, 'payStatus' | 'currentRent'>): boolean =>
  payStatus !== PAY_STATUS.paid && Boolean(currentRent);

/** Success means rows, whatever else a service says. */
export const hasRows = (reply: ScheduleReply | null | undefined): reply is ScheduleReply & RentSchedule =>
  Array.isArray(reply?.rentCells) && reply.rentCells.length > 0;

declare module '@/engine/handed' {
  interface Handed {
    startingRent: 'DirectContract' | 'loanDateReal';
    earlyEndQueryRentTable1: '_page' | 'contractId';
  }
}
