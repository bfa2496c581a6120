import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { useHandedPage } from '@/engine/handed';
import { SubDocumentList } from '@/lists/SubDocumentList';

declare module '@/engine/handed' {
  interface Handed {
    loanDetail: '_page';
  }
}

/** What was paid out under the contract that the address names. */
export default function LoanDetailPage({ location: { query } }: ScreenProps) {
  const _page = useHandedPage({ contractId: query.id });
  return (
    <Page name={trStr('放款明细', 'Payouts')}>
      <Section>
        <SubDocumentList
          code="loanDetail"
          serviceName="contract"
          condition={{ contractId: query.id ?? '' }}
          refData={{ _page }}
          hideOperationColumn
          readonlyPage
        />
      </Section>
    </Page>
  );
}
