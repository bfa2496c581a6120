import { Page } from '@/components/Page';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import CustomerDocumentListShow from '../documents/CustomerDocumentListShow';

/** What a customer has handed in, as a screen of its own: "?id=…", with "readonlyPage=true" only to be looked at. */
export default function CustomerMaterialsPage({ location: { query } }: ScreenProps) {
  return (
    <Page name={trStr('客户资料', 'Customer documents')}>
      <CustomerDocumentListShow key={query.id} custId={query.id} readonlyPage={query.readonlyPage === 'true'} />
    </Page>
  );
}
