/** Each month the figures of the business are compared with the books: what is owed and kept at its end, and what was paid by then. */
import { fiscalYear } from '@/core/dateUtil';
import { PK } from './records';

export const COMPARISONS = { collectionName: 'business_finance_compare', serviceName: 'archive' } as const;

export const COMPARED = {
  leases: ['融资租赁款余额', 'Leases outstanding'],
  factoring: ['保理款余额', 'Factoring outstanding'],
  deposits: ['保证金余额', 'Deposits kept'],
  payouts: ['累计付款', 'Paid out in all'],
} as const;
export type Compared = keyof typeof COMPARED;

export interface Comparison {
  /** Financial year and period. */
  year: string;
  period: string;
  /** The last day of the month. */
  accountantDate: string;
  item: Compared;
  businessAmount: number;
  financeAmount: number;
  difference: number;
}

/** Where the books have it, and on which side it grows. */
export const ACCOUNTS: Readonly<Record<Compared, readonly [subjectNumber: string, side: string, isOneSided?: true]>> = {
  leases: ['112201', PK.debit],
  factoring: ['112202', PK.debit],
  deposits: ['220501', PK.credit],
  payouts: ['100201', PK.credit, true],
};

/** The financial period of a day, when the year begins with a month of 1 to 12: "2027-03". */
export function periodOf(date: string, firstMonth = 10): string {
  const month = ((Number(date.slice(5, 7)) - firstMonth + 12) % 12) + 1;
  return `${fiscalYear(date, firstMonth)}-${String(month).padStart(2, '0')}`;
}

declare module '@/core/documents' {
  interface Records {
    business_finance_compare: Comparison;
  }
}
