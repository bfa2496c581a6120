/*
 * Lists the tasks that agents hold and returns them to the people they were done for. The button
 * of a row and the one for the selection both lead to `takeBack`, which asks for confirmation,
 * calls the engine, clears the selection and reads the rows again.
 */
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { ask, message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { UserBox } from '@/lists/people/UserBox';
import { RowsPage } from '@/lists/rows/RowsPage';
import { useRows } from '@/lists/rows/useRows';
import { cardOf, columnsNamed, type Row } from '../lists/row';
import { callEngine, dataIn } from '../service';
import { isWhole, readWork, useConditionBoxes } from './searching';

/**
 * Built once outside the component, so `useRows` gets the same function on every render.
 */
const read = readWork((query) => callEngine('getAgentWorkList', query));

/** What agents hold for others, and the way to take it back. */
export default function AgentWorkList() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // Holds whole rows, not ids. The button for several tasks appears only while this isn't empty.
  const [selected, select] = useState<readonly Row[]>([]);
  // Takes a list in both cases; a single row arrives as `[row]`. With three rows selected the
  // question counts 3 tasks.
  const takeBack = async (taken: readonly Row[]) => {
    const isWanted = await ask({
      title: trStr(`回收${taken.length}项代理任务？`, `Take back ${taken.length} task(s)?`),
      content: trStr('任务将退还给被代理人。', 'The tasks go back to those for whom they were done.'),
      okText: trStr('回收', 'Take back'),
    });
    if (!isWanted) return;
    await dataIn(callEngine('takeBackAgent', { multipleSelection: taken.map(({ id }) => ({ id })) }));
    message.success(trStr('回收成功', 'Taken back'));
    // Cleared after a single row too. Rows that were taken back would otherwise stay selected, and
    // the next batch would send their ids again.
    select([]);
    await rows.ask();
  };
  // The two names are condition keys that go into the query beside those of `useConditionBoxes`.
  const users = [
    { name: 'taskExecutor', label: trStr('被代理人', 'For') },
    { name: 'agentUser', label: trStr('代理人', 'Agent') },
  ].map((box) => ({ ...box, control: <UserBox label={box.label} /> }));
  // `useConditionBoxes` is a hook and is called inside this JSX, so an early return must not be
  // put before it.
  return (
    <RowsPage
      name={trStr('代理任务', 'Tasks with agents')}
      search={
        <SearchBoxes
          boxes={[...useConditionBoxes(), ...users]}
          onSearch={(conditions) => isWhole(conditions) && rows.ask({ currentPage: 1, conditions })}
        />
      }
      actions={
        selected.length
          ? [{ text: trStr('批量代理回收', 'Take back selected'), onClick: () => takeBack(selected) }]
          : undefined
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有由他人代理的任务', 'No task is with an agent')}</Nothing>}
      columns={columnsNamed(
        ['customer', 'process', 'station', 'masters', 'agent', 'number', 'startedBy', 'started', 'state'],
        (_, name) => name,
      )}
      card={(row) =>
        cardOf(row, [
          ['process', 'masters'],
          ['station', 'agent'],
        ])
      }
      operations={(row) => [{ text: trStr('回收', 'Take back'), onClick: () => takeBack([row]) }]}
      selected={selected}
      onSelect={select}
    />
  );
}
