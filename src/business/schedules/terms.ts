/** The terms from which a rent schedule is made: fields of a quotation, a contract or a loan. */
import type { FormValues } from '@/core/documents/types';

/** How rents are reckoned: items of the parameter type "algTemplate". */
export const ALGORITHM = {
  agreed: '0',
  equalRents: '1',
  equalPrincipal: '2',
  principalAtEnd: '3',
  rising: '4',
  falling: '5',
  risingByRatio: '6',
  fallingByRatio: '7',
  segments: '8',
  imported: '9',
  flatRate: '10',
  agreedRents: '11',
  agreedRentsInAdvance: '12',
} as const;

/** The months between two rents, but for these. */
export const FREQUENCY = {
  /** Each agreed row has a pay day of its own. */
  agreedDays: '100',
  /** One rent, at the end. */
  once: '101',
} as const;

/** Amounts that were agreed for some terms; what is empty or 0 is computed. */
export interface AgreedRow extends FormValues {
  key?: number;
  /** The number of the row. */
  term?: number;
  /** The first and the last term that it is for. */
  startTerm?: number;
  endTerm?: number;
  algTemplate?: string;
  payDate?: string;
  agreedPrincipal?: number;
  agreedInterest?: number;
  agreedRent?: number;
  /** Of a contract that is being adjusted: "1" lies before the adjustment and stays. */
  payStatus?: string;
}

/** A part of the whole term with a rate, and perhaps a way of reckoning, of its own. */
export interface Segment extends FormValues {
  index?: number;
  /** In months. */
  leasePeriod?: number;
  algTemplate?: string;
  rentalFrequency?: string;
  annualInterestRate?: number;
  /** What each rent differs by from the one before … */
  tolerance?: number;
  /** … or is multiplied with. */
  commonRatio?: number;
  agreedPrincipal?: number;
  agreedInterest?: number;
}

export interface ChargeRow extends FormValues {
  chargeType?: string;
  chargeScale?: number;
  chargeAmount?: number;
  custId?: string;
}

export interface DepositRow extends FormValues {
  payer?: string;
  marginCollectScale?: number;
  marginCollectAmount?: number;
}

/** The loan by which the firm funds a deal, where there is one for it alone. */
export interface Funding {
  ifFinancing?: string;
  /** An item of the parameter type "financeRepayMethod". */
  financeRepayMethod?: string;
  financeAmount?: number;
  financeRetDate?: string;
  /** In months. */
  financePeriod?: number;
  financialRepayMent?: readonly { planPayDate?: string; planPrincipal?: number }[];
}

export interface ScheduleTerms extends Pick<Segment, 'tolerance' | 'commonRatio'>, Funding {
  principal?: number;
  /** In percent. */
  annualInterestRate?: number;
  algTemplate?: string;
  rentalFrequency?: string;
  /** "1": the rate changes in segments. */
  rateSubsection?: string;
  /** In months from the rent start. */
  leasePeriod?: number;
  /** Its first months, in which only interest is paid. */
  gracePeriod?: number;
  /** "1": rents fall due at the start of each term. */
  payTag?: string;
  /** "0": interest is reckoned by days, of a year with `yearCountDays`. */
  chargeInterestType?: string;
  yearCountDays?: number;
  /** The day of the month on which rents fall due. */
  repaymentDate?: number;
  /** The months from the payout to the rent start, until the day itself is known. */
  preRentPeriod?: number;
  onHireStartDate?: string;
  /** The day of the payout. */
  startDate?: string;
  /** What the lessee pays for the asset at the end. */
  purchasePrice?: number;
  chargeList?: ChargeRow[];
  marginList?: DepositRow[];
  agreedRepayMent?: AgreedRow[];
  algorithmItemInfo?: Segment[];
}

export interface Quotation extends ScheduleTerms {
  quotationCode?: string;
  quotationName?: string;
  /** What it earns a year, in percent. */
  xirr?: number;
  custId?: string;
  custName?: string;
}

declare module '@/core/documents' {
  interface Records {
    quotation_collection: Quotation;
  }
}

type Steering = Partial<Record<'algTemplate' | 'rentalFrequency' | 'rateSubsection', unknown>>;

const codesOf = ({ algTemplate, rentalFrequency, rateSubsection }: Steering) =>
  [algTemplate, rentalFrequency, rateSubsection].map((code) => String(code ?? '')) as [string, string, string];

/** Whether whole rents are agreed on, not what is repaid with them. */
export const isByRent = (algTemplate: unknown): boolean =>
  [ALGORITHM.agreedRents, ALGORITHM.agreedRentsInAdvance].some((one) => one === String(algTemplate ?? ''));

/** Whether agreed rows don't count, so that nobody enters any. */
export function disableAgreedMent(quotation: Steering): boolean {
  const [algorithm, frequency, rateSubsection] = codesOf(quotation);
  const { agreed, equalPrincipal, principalAtEnd, flatRate } = ALGORITHM;
  if (isByRent(algorithm)) return false;
  if (algorithm === agreed && rateSubsection !== '1') return false;
  const dated = [agreed, equalPrincipal, principalAtEnd, flatRate].some((one) => one === algorithm);
  return !(dated && frequency === FREQUENCY.agreedDays);
}

/** The same for segments. */
export function disableSegment(quotation: Steering): boolean {
  const [algorithm, frequency, rateSubsection] = codesOf(quotation);
  if (frequency === FREQUENCY.once) return true;
  if (algorithm === ALGORITHM.segments) return false;
  return rateSubsection !== '1' || isByRent(algorithm);
}

export type Plan = 'agreed' | 'segments';

/** Which plans count for these terms. */
export const openPlans = (terms: Steering): Plan[] => [
  ...(disableAgreedMent(terms) ? [] : (['agreed'] as const)),
  ...(disableSegment(terms) ? [] : (['segments'] as const)),
];

/** From which a schedule follows. */
export const TERMS = [
  ...['principal', 'applicationAmount', 'annualInterestRate', 'algTemplate', 'rentalFrequency', 'rateSubsection'],
  ...['leasePeriod', 'gracePeriod', 'payTag', 'chargeInterestType', 'yearCountDays', 'repaymentDate'],
  ...['preRentPeriod', 'onHireStartDate', 'startDate', 'purchasePrice', 'tolerance', 'commonRatio'],
  ...['chargeList', 'marginList', 'agreedRepayMent', 'algorithmItemInfo'],
  // As lessees' quotations call their months.
  'leasePeriodStr',
];
