import { Nothing } from '@/components/Nothing';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { FinancialReportSuiteAnalysisList, FinancialReportSuitePage } from '../screens';

/** The reports of the customer that the address names, to compare them. */
export const AnalysisPage = ({ location: { query } }: ScreenProps) =>
  query.custId ? <FinancialReportSuiteAnalysisList custId={query.custId} /> : <NoCustomer />;

/** The same, to enter and change them. */
export const ReportsPage = ({ location: { query } }: ScreenProps) =>
  query.customerId ? <FinancialReportSuitePage customerId={query.customerId} /> : <NoCustomer />;

/** A report that is entered here would belong to nobody. */
const NoCustomer = () => (
  <Nothing>{trStr('请从客户信息中打开财报', 'Please open the reports from their customer')}</Nothing>
);
