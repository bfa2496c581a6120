/** What other areas use of financial reports. */
import { later } from '@/components/later';

export * from './panes';

/** The reports of a customer, for its page. */
export const FinancialReportInstanceSuiteList = later(async () => ({
  default: (await import('./screens')).FinancialReportInstanceSuiteList,
}));
