import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { SubDocumentList } from '@/lists/SubDocumentList';

/** What was paid out under the contract that the address names. */
export default function LoanDetailPage({ location: { query } }: ScreenProps) {
  return (
    <Page name={trStr('放款明细', 'Payouts')}>
      <Section>
        <SubDocumentList
          code="loanDetail"
          serviceName="contract"
          condition={{ contractId: query.id ?? '' }}
          hideOperationColumn
          readonlyPage
        />
      </Section>
    </Page>
  );
}
