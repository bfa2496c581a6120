/*
 * Lists the configurations and leads to the edit page for adding or changing one. A press on a row
 * and its edit button share `edit`, while `remove` asks, deletes and then queries the list again
 * through its handle. The buttons stand in a column appended to those that the query brings.
 */
import { useRef } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { strictRequest, tellFailure } from '@/core/request';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import { ActionButton } from '@/lists/ActionButton';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';

/**
 * Adding and editing share this address; `isAdd` in the query tells them apart, and with 'false'
 * the edit page leaves out its check for duplicates.
 */
const EDIT = '/MailApprove/ProcessWorkitemEdit';

/** Which operations of each process can be answered by mail. */
export default function WorkitemOperConfigList() {
  const list = useRef<QueryListHandle>(null);
  const edit = ({ uniqueId }: ListRow) => navigate(EDIT, { isAdd: 'false', id: uniqueId });
  // Declining the question ends it before anything is sent. A failed request goes to
  // `tellFailure`, and the new query waits for the deletion so that it can't still show the row.
  const remove = async ({ uniqueId = '', content }: ListRow) => {
    const name = String(content?.formData.flowName ?? '');
    if (!(await askToDelete([{ name }], trStr('确定删除吗？', 'Delete this entry?')))) return;
    const query = new URLSearchParams({ collectionName: 'process_workitem_oper_info', id: uniqueId });
    await strictRequest(`/api/archive/document?${query}`, { method: 'DELETE' }).catch(tellFailure);
    await list.current?.onQuery();
  };
  return (
    <QueryList
      ref={list}
      queryCode="ProcessWorkitemOperQuery"
      serviceName="archive"
      single
      hideSelection
      noRemoveButton
      hideOperationColumn
      onAdd={() => navigate(EDIT, { isAdd: 'true' })}
      onClickTableItem={edit}
      wrapColumns={(columns) => [
        ...columns,
        {
          key: OPERATION,
          title: trStr('操作', 'Operation'),
          width: 80,
          // A press on the row itself opens it.
          onCell: () => ({ onClick: (event) => event.stopPropagation() }),
          // Without the stop in `onCell`, pressing Delete would also reach the row and open the
          // editor.
          render: (_, row) => (
            <>
              <ActionButton.Edit onClick={() => edit(row)} />
              <ActionButton.Delete onClick={() => remove(row)} />
            </>
          ),
        },
      ]}
    />
  );
}
