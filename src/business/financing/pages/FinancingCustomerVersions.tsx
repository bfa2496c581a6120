/*
 * Lists the released versions of the lender whose id is in the address, in the reverse of the
 * order in which the service returns them. RecordVersions gets the name to show and the words for
 * an empty list; both questions about belongings are answered with none.
 */
import { type BusinessDocument, strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { RecordVersions } from '@/lists/RecordVersions';
import { LENDER, type Lender } from '../records';

/** The released states of a lender. */
export default function FinancingCustomerVersions({ location }: ScreenProps) {
  const { id = '' } = location.query;
  return (
    <RecordVersions<BusinessDocument<Lender>>
      id={id}
      relation="financingCustomerRelation"
      service="financing"
      ask={async () => (await strict.versions({ ...LENDER, id })).reverse()}
      documentOf={(lender) => lender as BusinessDocument}
      nameOf={({ custName = '' }: Lender) => custName}
      hasBelongings={() => false}
      belongingsIn={async () => []}
      nothing={trStr('该融资客户还没有发布过', 'This lender has not been released yet')}
    />
  );
}
