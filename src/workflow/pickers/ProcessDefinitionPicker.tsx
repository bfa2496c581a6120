/*
 * Shows the process definitions page by page in a dialog and hands the chosen one to `closeModal`.
 * A search asks `useRows` for new rows, which come through `read` and the
 * `taskguide/getProdefList` action; the model is imported for its side effects alone. Tapping a
 * card and pressing the row's operation end in the same callback, while cancelling calls it
 * without a definition.
 */
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import type { ListedDefinition } from '../calls';
import { rowsIn } from '../service';
import '../models/taskguide';

interface Props {
  /** With the chosen definition; without one when nothing was chosen. */
  closeModal: (definition?: ListedDefinition) => void;
}

/**
 * The first read has no conditions, so `defId` falls back to an empty text. Standing outside the
 * component, the function stays the same one across renders.
 */
const read: ReadRows<ListedDefinition> = ({ conditions: { defId = '' }, currentPage: page, pageSize }) =>
  rowsIn(dispatch({ type: 'taskguide/getProdefList', defId, page, pageSize }));

/** Chooses a process among all that are defined. */
export function ProcessDefinitionPicker({ closeModal }: Props) {
  const rows = useRows(read, { conditions: {}, pageSize: 10 });
  const columns = [
    {
      key: 'name',
      title: trStr('流程名称', 'Process'),
      render: (_: unknown, { name }: ListedDefinition) => trStr(name),
    },
    { key: 'id', title: trStr('流程定义编号', 'Definition'), dataIndex: 'id' },
    { key: 'modleVersion', title: trStr('流程版本', 'Version'), dataIndex: 'modleVersion', width: 96 },
  ];
  // There is no footer because a choice takes effect at once and leaves nothing to confirm.
  return (
    <Dialog size="full" open title={trStr('流程信息列表', 'Processes')} footer={null} onCancel={() => closeModal()}>
      <SearchBoxes
        boxes={[{ name: 'defId', label: trStr('流程定义编号', 'Definition') }]}
        onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
      />
      <RowsView
        rows={rows}
        nothing={<Nothing>{trStr('没有符合条件的流程', 'No process fits the search')}</Nothing>}
        columns={columns}
        card={(one) => ({
          name: trStr(one.name),
          lines: [{ text: one.id, value: one.modleVersion }],
          onTap: () => closeModal(one),
        })}
        operations={(one) => [{ text: trStr('选择', 'Choose'), onClick: () => closeModal(one) }]}
      />
    </Dialog>
  );
}
