/*
 * Shows a single chart, the one whose template has the code custIndustryLoanChart, in a titled
 * section; the page itself fetches nothing and keeps no state.
 */
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { ChartOfTemplate } from '@/lists/charts/ChartOfTemplate';

/** Which industries owe the firm how much. */
export default function IndustryLoanChartPage() {
  return (
    <Page name={trStr('行业放款分布', 'Loans by industry')}>
      <Section title={trStr('剩余本金', 'Principal left')}>
        <ChartOfTemplate code="custIndustryLoanChart" isEnlarge />
      </Section>
    </Page>
  );
}
