/*
 * Lists the rows found for one contract id and heads the page with facts from the first of them.
 * The list does the loading: its afterQuery copies that row's form data into state, and the render
 * that follows fills in the facts and, where there is a contract code, the button to the
 * statement.
 */
import { useState } from 'react';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { useHandedPage } from '@/engine/handed';
import { SubDocumentList } from '@/lists/SubDocumentList';

declare module '@/engine/handed' {
  interface Handed {
    loanDetail: '_page';
  }
}

/** What was paid out under the contract that the address names. What came back stands in its statement. */
export default function LoanDetailPage({ location: { query } }: ScreenProps) {
  const _page = useHandedPage({ contractId: query.id });
  const [loan, setLoan] = useState<FormValues>();
  // Until the query has answered, loan is undefined. The empty object keeps the destructuring from
  // throwing, and neither facts nor button appear.
  const { contractCode, custName } = (loan ?? {}) as Record<string, string | undefined>;
  return (
    <Page
      name={trStr('放款明细', 'Payouts')}
      facts={
        loan && [
          [trStr('合同编号', 'Contract no.'), contractCode],
          [trStr('客户名称', 'Customer'), englishNameIn(loan, 'custName') ?? custName],
        ]
      }
      actions={
        contractCode
          ? [
              {
                text: trStr('对账单', 'Statement'),
                onClick: () => navigate('/Collection/statements', { contractCode }),
              },
            ]
          : []
      }
    >
      <Section>
        <SubDocumentList
          code="loanDetail"
          serviceName="contract"
          condition={{ contractId: query.id ?? '' }}
          refData={{ _page }}
          afterQuery={(rows) => {
            // An empty result sets undefined, which also clears the facts of an earlier query.
            setLoan(rows[0]?.content?.formData);
            return rows;
          }}
          hideOperationColumn
          readonlyPage
        />
      </Section>
    </Page>
  );
}
