/*
 * Renders the creditAuthority form of the credit service without an id, so it starts on a new
 * document, with a button back to the query page.
 */
import { Page } from '@/components/Page';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';

/** A new authority to approve credit. */
export default function ApprovalAuthorityEdit() {
  return (
    <Page
      name={trStr('新增审批权限', 'Add an approval authority')}
      actions={[
        { text: trStr('返回', 'Back'), onClick: () => leaveFor('/business/credit/approvalAuthority/InforQuery') },
      ]}
    >
      <SysDocument code="creditAuthority" serviceName="credit" />
    </Page>
  );
}
