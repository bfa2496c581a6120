import type { ChartRow } from '@/components/charts/periods';

/** What the charts of the home page are drawn from. */
export interface LoanCharts {
  today: string;
  /** What was paid out by departments and quarters. */
  business: ChartRow[];
  /** The principal that is left of each loan, with whose it is and what kind. */
  open: { value: number; product: string; custIndustry?: string; ISICCode?: string; location?: string }[];
}
