/*
 * Lists open tasks and opens `AgentDialog` for one row or for the selection. `selected` is what is
 * ticked in the table and `given` is what the dialog works on. The dialog does the handover itself
 * and only reports whether it happened, after which the page clears up and reads again.
 */
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { useRows } from '@/lists/rows/useRows';
import { cardOf, columnsNamed, type Row } from '../lists/row';
import { workLists } from '../lists/workLists';
import { AgentDialog } from './AgentDialog';
import { isWhole, readWork, useConditionBoxes } from './searching';

/**
 * This list is read through an action of the store, with the query that `readWork` builds from the
 * conditions and the page.
 */
const read = readWork((query) => dispatch({ type: 'taskguide/getAgentQueryList', ...query }));

/** Open work, of which single items or several at once are handed to an agent. */
export default function InProcessAgencyPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const [selected, select] = useState<readonly Row[]>([]);
  // Kept apart from the selection so that the button of a row can hand over that row alone,
  // whatever is ticked. An empty list means that no dialog is shown.
  const [given, give] = useState<readonly Row[]>([]);
  const giveSelected = () => {
    // An empty selection would leave the dialog closed without a word, hence the warning.
    if (selected.length) give(selected);
    else message.warning(trStr('请勾选要代理的数据', 'Please select the tasks to hand over'));
  };
  return (
    <RowsPage
      name={trStr('事中代理', 'Hand over tasks')}
      search={
        <SearchBoxes
          boxes={useConditionBoxes()}
          onSearch={async (conditions) => {
            // Half a condition stops here, before the selection is lost. `isWhole` has already
            // told the user what is lacking.
            if (!isWhole(conditions)) return;
            // Ticked rows may be absent from the new result, and a batch must not include tasks
            // that the user no longer sees.
            select([]);
            await rows.ask({ currentPage: 1, conditions });
          }}
        />
      }
      actions={[{ text: trStr('批量设置代理', 'Set an agent for selected'), onClick: giveSelected }]}
      rows={rows}
      nothing={<Nothing>{trStr('没有可以代理的任务', 'No task to hand over')}</Nothing>}
      columns={columnsNamed(
        ['customer', 'process', 'station', 'holder', 'number', 'startedBy', 'started', 'state'],
        (_, name) => name,
      )}
      card={(row) => cardOf(row, workLists.underWay.card)}
      operations={(row) => [{ text: trStr('设置代理', 'Set an agent'), onClick: () => give([row]) }]}
      selected={selected}
      onSelect={select}
    >
      {given.length > 0 && (
        <AgentDialog
          rows={given}
          onClose={(isDone) => {
            give([]);
            // After a cancel the selection stays, so the user can try again without ticking the
            // rows anew.
            if (!isDone) return;
            select([]);
            void rows.ask();
          }}
        />
      )}
    </RowsPage>
  );
}
