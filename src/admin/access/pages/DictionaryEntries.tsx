/*
 * Shows the entries of one dictionary in a full-size dialog, with a search by label. `openEntries`
 * opens the dialog for a given dictionary. Inside it, a reader dispatches the query for that
 * dictionary's id and flattens the answer into rows, `useRows` holds them, and `RowsView` draws
 * them as columns or cards. A search passes its conditions to `rows.ask`. Nothing is changed from
 * here.
 */
import { useCallback } from 'react';
import { Actions } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { openDialog } from '@/core/dialogs';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../calls';
import type { Dictionary, DictionaryEntry } from '../dictionary';

/** Shows what is in a dictionary. */
export const openEntries = (dictionary: Dictionary): Promise<unknown> =>
  openDialog((close) => <DictionaryEntries dictionary={dictionary} close={() => close()} />);

/**
 * Matches what the reader returns: `children` is taken off each entry before it becomes a row.
 */
type Row = Omit<DictionaryEntry, 'children'>;

function DictionaryEntries({ dictionary, close }: { dictionary: Dictionary; close: () => void }) {
  // Keeps its identity while `dictionary.id` stays the same, so a mere redraw doesn't hand
  // `useRows` a different reader.
  const read = useCallback<ReadRows<Row>>(
    async ({ conditions: { label } }) => {
      // `label` is undefined until the first search, because the conditions start out empty. An
      // answer without data counts as an empty list.
      const entries = dataIn(await dispatch({ type: 'dictionary/queryDictDetail', dict: dictionary.id, label })) ?? [];
      // The entries stand one below the other here, not as a tree.
      const dataArray = entries.map(({ children: _, ...entry }) => entry);
      // The query asks for no page, so the length of the answer is the total: 37 entries give a
      // count of 37.
      return { dataArray, count: dataArray.length };
    },
    [dictionary.id],
  );
  // The page size stays on this side, as the reader takes only the conditions from its query.
  const rows = useRows(read, { conditions: {}, pageSize: 1000 });
  return (
    <Dialog
      size="full"
      open
      title={trStr(`字典详情—${dictionary.name}`, `Dictionary — ${trStr(dictionary.name)}`)}
      onCancel={close}
      footer={<Actions actions={[{ text: trStr('关闭', 'Close'), onClick: close }]} />}
    >
      <SearchBoxes
        boxes={[{ name: 'label', label: trStr('字典标签', 'Label') }]}
        onSearch={(conditions) => rows.ask({ conditions })}
      />
      <RowsView<Row>
        rows={rows}
        isWhole
        nothing={<Nothing>{trStr('没有符合条件的字典项', 'No entry fits the search')}</Nothing>}
        columns={[
          { key: 'label', title: trStr('字典标签', 'Label'), isFilling: true, render: (_, { label }) => trStr(label) },
          { key: 'value', title: trStr('字典值', 'Value'), width: 240, dataIndex: 'value' },
          { key: 'sort', title: trStr('排序', 'Order'), width: 96, align: 'right', dataIndex: 'sort' },
        ]}
        card={({ label, value, sort }) => ({
          name: trStr(label),
          lines: [{ text: value, label: trStr('排序', 'Order'), value: sort }],
          // An entry has no further details to open, so a tap does nothing.
          onTap: () => undefined,
        })}
      />
    </Dialog>
  );
}
