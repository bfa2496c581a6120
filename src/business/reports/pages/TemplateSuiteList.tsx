/*
 * Lists the report templates and leads from a row to its editor, its versions, a download or its
 * deletion. The name opens the editor, on phones a tap on the row does too. The status NEW decides
 * between two buttons: such a row can be deleted, any other offers its versions. A deletion runs
 * through the store's model, after which the list is queried again through its ref.
 */
import { useRef } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { isPhone } from '@/core/device';
import { saveAs } from '@/core/request';
import { openTab } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import { ActionButton } from '@/lists/ActionButton';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { versionColumn } from '@/lists/versionColumns';
import '../models/financialReportTemplateSuite';
import { TEMPLATE_SUITES } from '../suites';

/**
 * Both addresses must match those in routes.ts.
 */
const EDITOR = '/system/FinancialReportTemplateSuite';
const VERSIONS = '/system/FinancialReportTemplateSuiteVersions';

/** What customers' reports begin with. */
export default function FinancialReportTemplateSuiteList() {
  const list = useRef<QueryListHandle>(null);
  // The list is queried again only if `askToDelete` gives a truthy answer; otherwise the rows stay
  // as they are.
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
      link={{ column: 'name', opens: open }}
      onClickTableItem={isPhone() ? open : undefined}
      appendColumns={[
        versionColumn(),
        {
          key: OPERATION,
          title: trStr('操作', 'Actions'),
          width: 110,
          // A NEW row whose content has the serviceName 'hiden' still shows Delete, but disabled.
          render: (_, row) => (
            <>
              {row.status !== 'NEW' && <ActionButton.Version onClick={() => openTab(VERSIONS, { id: row.id })} />}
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

/**
 * `|| undefined` leaves `readonlyPage` without a value instead of false: RELEASE gives true, NEW
 * gives undefined.
 */
const open = ({ id, status }: ListRow) => openTab(EDITOR, { id, readonlyPage: status === 'RELEASE' || undefined });

/**
 * Without content or a name this is an empty text, and the row's download is then called ".json".
 */
const nameOf = ({ content }: ListRow): string => String(content?.formData.name ?? '');

/** The whole record, which the list of a customer's reports takes over. */
const download = (row: ListRow): void =>
  saveAs(new Blob([JSON.stringify(row)], { type: 'application/json' }), `${nameOf(row)}.json`);
