/*
 * Lists agencies and lets users add, edit and delete them. `useRows` drives the table through
 * `read`, and searching, deleting and saving each ask it again, so the rows come from the server
 * and are not patched here. `edited` decides whether the form is mounted and which record it gets.
 */
import { useState } from 'react';
import { adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { trStr } from '@/core/utilsI18n';
import { UserBox } from '@/lists/people/UserBox';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import type { ListedAgency } from '../calls';
import { callEngine, dataIn, rowsIn } from '../service';
import { AgentInfoForm } from './AgentInfoForm';
import { accessScope, agentQuery } from './searching';

/**
 * `agentQuery` adds the scope on each read, so a user without the right for agents asks with
 * "self" and one who has it asks with "admin".
 */
const read: ReadRows<ListedAgency> = (query) => rowsIn(callEngine('workagentQuery', agentQuery(query)));

/**
 * The keys are compared with `stateName` before it is translated, so they must stay exactly as the
 * server writes them. A name that isn't listed here gets the mark 'over'.
 */
const KINDS = { 生效中: 'good', 未生效: 'waiting' } as const;

const State = ({ name }: { name: string }) => (
  <StateMark kind={KINDS[name as keyof typeof KINDS] ?? 'over'}>{trStr(name)}</StateMark>
);

/** Who stands in for whom in a period to come, so that work goes to the agent as soon as it arrives. */
export default function AdvanceAgencyPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // Undefined keeps the form closed, 'new' opens it without a record, and a row opens it filled
  // with that row.
  const [edited, edit] = useState<ListedAgency | 'new'>();
  const remove = async ({ id, parameters, startDateStr }: ListedAgency) => {
    const name = trStr(
      `${parameters.agentName}代理${parameters.consignorName}`,
      `${parameters.agentName} for ${parameters.consignorName}`,
    );
    // Declining ends here, before anything is sent. The start day goes along as `number`, which
    // tells apart several agencies between the same two people.
    if (!(await askToDelete([{ name, number: startDateStr }]))) return;
    // The call takes a list even for a single agency. It is awaited before the rows are asked for
    // again, since a read that overtook it could still bring the deleted row.
    await dataIn(callEngine('workAgentDelete', { multipleSelection: [{ id }] }));
    await rows.ask();
  };
  // These names become keys of the search conditions, and `agentQuery` spreads them over its
  // defaults. A chosen agent thus replaces the empty `agentUser`, so renaming a box here would
  // silently detach it from the query.
  const boxes = [
    { name: 'taskExecutor', label: trStr('被代理人', 'For') },
    { name: 'agentUser', label: trStr('代理人', 'Agent') },
  ];
  return (
    <RowsPage
      name={trStr('事前代理', 'Agents')}
      search={
        <SearchBoxes
          boxes={boxes.map((box) => ({ ...box, control: <UserBox label={box.label} /> }))}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      actions={[adding(() => edit('new'))]}
      rows={rows}
      nothing={<Nothing>{trStr('没有代理', 'Nobody stands in for anybody')}</Nothing>}
      columns={[
        {
          key: 'consignor',
          title: trStr('被代理人', 'For'),
          width: 128,
          render: (_, row) => <NameLink onClick={() => edit(row)}>{row.parameters.consignorName}</NameLink>,
        },
        { key: 'agent', title: trStr('代理人', 'Agent'), width: 128, dataIndex: 'parameters.agentName' },
        {
          key: 'state',
          title: trStr('代理状态', 'State'),
          width: 112,
          render: (_, { parameters }) => <State name={parameters.stateName} />,
        },
        { key: 'start', title: trStr('代理起始日', 'From'), width: 112, dataIndex: 'startDateStr' },
        { key: 'end', title: trStr('代理截止日', 'Until'), width: 112, dataIndex: 'endDateStr' },
        { key: 'modified', title: trStr('创建时间', 'Written'), width: 160, dataIndex: 'modifyTimeStr' },
        { key: 'cause', title: trStr('代理原因', 'Reason'), dataIndex: 'cause' },
      ]}
      card={(row) => ({
        name: `${row.parameters.consignorName} → ${row.parameters.agentName}`,
        state: <State name={row.parameters.stateName} />,
        lines: [{ text: row.cause, value: `${row.startDateStr} – ${row.endDateStr}` }],
      })}
      operations={(row) => [
        { text: trStr('编辑', 'Edit'), onClick: () => edit(row) },
        { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(row) },
      ]}
    >
      {edited && (
        <AgentInfoForm
          record={edited === 'new' ? undefined : edited}
          systemType={accessScope()}
          closeModal={(isSaved) => {
            // The form is unmounted in either case, so the next opening starts from fresh initial
            // values. The rows are read again only after a save.
            edit(undefined);
            if (isSaved) void rows.ask();
          }}
        />
      )}
    </RowsPage>
  );
}
