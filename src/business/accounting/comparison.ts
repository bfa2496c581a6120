/** Each month the figures of the business are compared with the books: what is owed and kept at its end, and what was paid by then. */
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

declare module '@/core/documents' {
  interface Records {
    business_finance_compare: Comparison;
  }
}
