/*
 * Lists the lenders and turns the cells of their code and name into links to the record screen.
 * Adding opens the same screen without an id, and two more columns show the version and lead to
 * the history of versions. What a link carries depends on the signed-in user and on the status of
 * the row: the flags in its address tell the record screen whether to open for reading and whether
 * to hide its buttons.
 */
import type { ReactNode } from 'react';
import { hrefOf, navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListColumn, ListRow, WrapColumns } from '@/lists/contract';
import { HoverTooltip } from '@/lists/HoverTooltip';
import { QueryList } from '@/lists/QueryList';
import { versionLabel } from '@/lists/versionColumns';
import type { Lender } from '../records';

const RECORD = '/business/financing/CustomerManage/InforEdit';
const VERSIONS = '/business/financing/CustomerManage/inforVersions';

/** Whom the firm borrows from. Only the primary manager of a lender changes it. */
export default function FinancingCustomerList() {
  return (
    <QueryList
      queryCode="financingCustomerQuery"
      code="financingCustomer"
      serviceName="financing"
      onAdd={() => navigate(RECORD)}
      noRemoveButton
      hideOperationColumn
      wrapColumns={withLinks}
      appendColumns={versionColumns()}
    />
  );
}

/** What is in force opens to be read; its manager finds the button for a new version there. */
function addressOf({ uniqueId: id, status, content }: ListRow): string {
  const isOwn = (content?.formData as Lender | undefined)?.primaryMG === signedInUser().currentUser?.id;
  if (!isOwn) return hrefOf(RECORD, { id, readonlyPage: true, isShowButton: false });
  // Spreading false adds nothing, so the manager's link to a row that is not in RELEASE carries
  // the id alone.
  return hrefOf(RECORD, { id, ...(status === 'RELEASE' && { readonlyPage: true }) });
}

/**
 * The columns changed for custCode are handed on to the change for custName, so both end up
 * linked.
 */
const withLinks: WrapColumns = (columns) =>
  ['custCode', 'custName'].reduce<ListColumn[]>(
    (all, key) =>
      changeColumn(all, key, (column) => ({
        ...column,
        render(value, row, index) {
          // The column's own render goes first, so that its formatting is kept inside the link.
          const text = column.render ? column.render(value, row, index) : (value as ReactNode);
          return row.content && <a href={addressOf(row)}>{text}</a>;
        },
      })),
    columns,
  );

const versionColumns = (): ListColumn[] => [
  { key: 'version', title: trStr('版本号', 'Version'), dataIndex: 'version', width: 80 },
  {
    key: 'versions',
    title: trStr('历史版本号', 'Versions'),
    width: 80,
    render: (_, row) => {
      const label = versionLabel(row);
      // An empty label or a dash is shown as it stands, with neither link nor tooltip.
      if (!label || label === '–') return label;
      return (
        <HoverTooltip title={trStr('历史版本', 'Versions')}>
          <a href={hrefOf(VERSIONS, { id: row.uniqueId })}>{label}</a>
        </HoverTooltip>
      );
    },
  },
];
