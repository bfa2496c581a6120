/*
 * Shows the prospects in a query list whose file numbers link to their records, with buttons that
 * start an approval by credit code or open an empty record.
 */
import { openTab } from '@/core/routing/navigation';
import { QueryList } from '@/lists/QueryList';
import { linkTo, versionColumns } from '@/lists/versionColumns';
import { isOver } from '../records';
import { startForCompany } from '../starting';

const RECORD = '/Customer/BusinessInfoAdd';

/** Companies that are no customers yet. */
export default function BusinessCustomerList() {
  return (
    <QueryList
      code="businessCustBasicInfo"
      queryCode="businessCustBasicInfoQuery"
      serviceName="customer"
      hideSelection
      noAddButton
      noRemoveButton
      hideIndexColumn
      hideOperationColumn
      wrapColumns={linkTo({
        column: 'fileNumber',
        path: RECORD,
        // A row may come without content. The empty object has no status, so such a row counts as
        // open.
        isClosed: ({ content }) => isOver(content?.formData ?? {}),
      })}
      appendColumns={versionColumns('/Customer/BusinessCustEdition')}
      buttonOnClick={{ startFlow: startForCompany, addProspect: () => openTab(RECORD) }}
    />
  );
}
