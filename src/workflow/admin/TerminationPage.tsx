/*
 * Lists running processes and ends those the user picks, from a row, from the drawer or as a
 * selection. All three ways go through `end`, which leaves asking, sending and reporting to
 * `terminate`. Once anything was tried, it clears the selection, closes the drawer and reads the
 * list again.
 */
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { ask, message, modal } from '@/core/notices';
import { reasonOf } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { cardOf, columnsNamed, type Row, rowOfProcess } from '../lists/row';
import { conditionsOf, useSearchBoxes } from '../lists/searching';
import { workLists } from '../lists/workLists';
import { ProcessDrawer } from '../progress/ProcessDrawer';
import { callEngine, dataIn, listedIn } from '../service';

const read: ReadRows<Row> = (param) => listedIn(callEngine('getRunningProcessList', { param }), rowOfProcess);

/** The running processes of everybody, for those who may end them. */
export default function TerminationPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const [selected, select] = useState<readonly Row[]>([]);
  const [shown, show] = useState<Row>();
  const end = async (ended: readonly Row[]) => {
    // After a refusal to confirm or an empty selection, the ticks and the open drawer stay as they
    // were.
    if (!(await terminate(ended))) return;
    // The selection may hold rows that have just ended, so it is dropped as a whole, even when a
    // single row was ended by its own button.
    select([]);
    show(undefined);
    await rows.ask();
  };
  // Serves both the row and the drawer; it ends just this process, whatever else is ticked.
  const endOne = (row: Row) => ({
    text: trStr('终止', 'End'),
    kind: 'refusal' as const,
    onClick: () => end([row]),
  });
  return (
    <RowsPage
      name={trStr('流程终止', 'End processes')}
      search={
        <SearchBoxes
          boxes={useSearchBoxes()}
          onSearch={(values) => rows.ask({ currentPage: 1, conditions: conditionsOf(values) })}
        />
      }
      actions={[{ text: trStr('批量终止', 'End selected'), onClick: () => end(selected), disabled: !selected.length }]}
      rows={rows}
      nothing={<Nothing>{trStr('没有运行中的流程', 'No running process')}</Nothing>}
      columns={columnsNamed(
        ['customer', 'process', 'station', 'holder', 'number', 'startedBy', 'started', 'group'],
        (row, name) => <NameLink onClick={() => show(row)}>{name}</NameLink>,
      )}
      card={(row) => cardOf(row, workLists.underWay.card, () => show(row))}
      operations={(row) => [endOne(row)]}
      selected={selected}
      onSelect={select}
    >
      <ProcessDrawer
        process={shown}
        history="termination"
        actions={shown && [endOne(shown)]}
        onClose={() => show(undefined)}
      />
    </RowsPage>
  );
}

/** Ends what the user agrees to; false when nothing was tried. */
async function terminate(rows: readonly Row[]): Promise<boolean> {
  // An empty list has no first row, so the user is warned before any question is asked.
  const [first] = rows;
  if (!first) {
    message.warning(trStr('请勾选要终止的流程', 'Please select the processes to end'));
    return false;
  }
  // Has the same order as `rows`, so that `names[at]` below finds the name of the process that
  // failed.
  const names = rows.map(({ customer, process, number }) => `${customer} ${trStr(process)} ${number}`);
  const isWanted = await ask({
    title: trStr(`终止${rows.length}个流程？`, `End ${rows.length} process(es)?`),
    content: names.map((name) => <div key={name}>{name}</div>),
    okText: trStr('终止', 'End'),
    okButtonProps: { danger: true },
    autoFocusButton: 'cancel',
  });
  if (!isWanted) return false;

  const failures: string[] = [];
  // The requests go out one after another, and a failure is noted without stopping the rest. If
  // the second of three fails, the first and third are still ended and the dialog reports 1
  // process with its reason.
  for (const [at, { contextId }] of rows.entries()) {
    const request = { taskGuideContextId: contextId, context: {}, param: { operationName: '终止' } };
    // The key contains the `contextId`, so each process has its own and different processes are
    // not taken for the same request.
    await dataIn(callEngine('terminate', request, { once: `terminate ${contextId}` })).catch((error) =>
      failures.push(`${names[at]}：${reasonOf(error)}`),
    );
  }
  // Success is reported only when every process was ended; otherwise the dialog lists just the
  // failures.
  if (!failures.length) message.success(trStr('终止成功', 'Ended'));
  else {
    modal.error({
      title: trStr(`${failures.length}个流程未能终止`, `${failures.length} process(es) could not be ended`),
      content: failures.map((failure) => <div key={failure}>{failure}</div>),
    });
  }
  // True even if some or all failed: the list may have changed, and the caller has to read it
  // again.
  return true;
}
