import { hrefOf, openTab } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { ActionButton } from '@/lists/ActionButton';
import type { ListColumn, ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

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
      wrapColumns={(columns) =>
        columns.map((column) => (column.key === 'companyNum' ? { ...column, render: numberOf } : column))
      }
      appendColumns={VERSIONS}
    />
  );
}

const numberOf = (_: unknown, { id, status, content }: ListRow) =>
  content && (
    <a href={hrefOf('/Customer/CompanyAdd', { id, ...(status === 'RELEASE' && { readonlyPage: true }) })}>
      {String(content.formData.companyNum ?? '')}
    </a>
  );

/** "V3.0", or "V2.0*" for what has been changed since. */
function versionOf({ status, version }: ListRow): string {
  if (status === 'NEW') return '-';
  if (status === 'RELEASE') return `V${version}.0`;
  return status === 'MODIFIED' ? `V${Number(version) - 1}.0*` : '';
}

const VERSIONS: ListColumn[] = [
  { key: 'version', title: trStr('版本号', 'Version'), width: 90, render: (_, row) => versionOf(row) },
  {
    key: 'versions',
    width: 50,
    render: (_, { id, status }) =>
      ['RELEASE', 'MODIFIED'].includes(String(status)) && (
        <ActionButton.Version onClick={() => openTab('/Customer/CompanyEdition', { id })} />
      ),
  },
];
