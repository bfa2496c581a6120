import { useRef } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { saveAs } from '@/core/request';
import { openTab } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { ActionButton } from '@/lists/ActionButton';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { versionColumns } from '@/lists/versionColumns';
import '../models/financialReportTemplateSuite';
import { TEMPLATE_SUITES } from '../suites';

const EDITOR = '/system/FinancialReportTemplateSuite';

/** What customers' reports begin with. */
export default function FinancialReportTemplateSuiteList() {
  const list = useRef<QueryListHandle>(null);
  const remove = async (row: ListRow) => {
    const isDone = await askToDelete([{ name: nameOf(row) }], trStr('确定删除吗？', 'Delete it?'), () =>
      dispatch({ type: 'financialReportTemplateSuite/deleteTemplate', ...TEMPLATE_SUITES, id: row.id ?? '' }),
    );
    if (isDone) await list.current?.onQuery({ pageFlag: true });
  };
  return (
    <QueryList
      ref={list}
      code="FinancialReportTemplateSuite"
      queryCode="FinancialReportTemplateSuiteQuery"
      serviceName="customer"
      noAddButton
      noRemoveButton
      hideSelection
      hideOperationColumn
      onAdd={() => openTab(EDITOR)}
      link={{
        column: 'name',
        opens: ({ id, status }) => openTab(EDITOR, { id, readonlyPage: status === 'RELEASE' || undefined }),
      }}
      appendColumns={[
        ...versionColumns('/system/FinancialReportTemplateSuiteVersions'),
        {
          key: 'operation',
          title: trStr('操作', 'Actions'),
          width: 90,
          render: (_, row) => (
            <>
              <ActionButton.Download onClick={() => download(row)} />
              {row.status === 'NEW' && (
                <ActionButton.Delete disabled={row.content?.serviceName === 'hiden'} onClick={() => remove(row)} />
              )}
            </>
          ),
        },
      ]}
    />
  );
}

const nameOf = ({ content }: ListRow): string => String(content?.formData.name ?? '');

/** The whole record, which the list of a customer's reports takes over. */
const download = (row: ListRow): void =>
  saveAs(new Blob([JSON.stringify(row)], { type: 'application/json' }), `${nameOf(row)}.json`);
