import type { ScreenProps } from '@/core/routing/routes';
import { FinancialReportSuiteAnalysisList, FinancialReportSuitePage } from '../screens';

/** The reports of the customer that the address names, to compare them. */
export const AnalysisPage = ({ location: { query } }: ScreenProps) => (
  <FinancialReportSuiteAnalysisList custId={query.custId ?? ''} />
);

/** The same, to enter and change them. */
export const ReportsPage = ({ location: { query } }: ScreenProps) => (
  <FinancialReportSuitePage customerId={query.customerId ?? ''} />
);
