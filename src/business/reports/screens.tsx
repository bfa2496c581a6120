/** The list of a customer's reports under the names by which screens place it. */
import type { ReactNode } from 'react';
import { SuiteList, type SuiteListProps } from './view/SuiteList';

type Props = Pick<SuiteListProps, 'custId' | 'suiteReadOnly'>;

/** In the page of a customer. */
export const FinancialReportInstanceSuiteList = (props: Props): ReactNode => (
  <SuiteList key={props.custId} {...props} isInside />
);

/** Where reports are only read and compared. */
export const FinancialReportSuiteAnalysisList = (props: Props): ReactNode => (
  <SuiteList key={props.custId} {...props} isForAnalysis />
);

/** A screen of its own. */
export const FinancialReportSuitePage = ({ customerId }: { customerId: string }): ReactNode => (
  <SuiteList key={customerId} custId={customerId} suiteReadOnly={false} />
);
