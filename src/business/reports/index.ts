/** What other areas use of financial reports. */
import { later } from '@/components/later';

export * from './panes';
export { monthOf, periodLabel } from './periods';
export { NON_HOSPITAL, SUITES, type Suite } from './suites';
export { yuanIn } from './units';

/** The reports of a customer, for its page. */
export const FinancialReportInstanceSuiteList = later(async () => ({
  default: (await import('./screens')).FinancialReportInstanceSuiteList,
}));
