import { QueryList } from '@/lists/QueryList';
import { linkTo, versionColumns } from '@/lists/versionColumns';

/** Companies with the versions of their records: the released one is only looked at. */
export default function CompanyInfoList() {
  return (
    <QueryList
      queryCode="companyInfoQuery"
      serviceName="customer"
      recordPath="/Customer/CompanyAdd"
      noRemoveButton
      hideIndexColumn
      hideOperationColumn
      wrapColumns={linkTo({ column: 'companyNum', path: '/Customer/CompanyAdd' })}
      appendColumns={versionColumns('/Customer/CompanyEdition')}
    />
  );
}
