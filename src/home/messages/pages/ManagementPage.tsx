/*
 * Lists the messages of one type and lets staff search, write, publish, withdraw and delete them.
 * The query held by useRows drives everything: the tree of types and the search boxes change its
 * conditions, and read turns them into a request. After each change the rows are asked for again,
 * and new rows clear the selection. At a desk actions work on the selected rows; on a phone there
 * is no selection, the type is a search box, and each card has its own actions.
 */
import { Checkbox } from 'antd';
import { useEffect, useState } from 'react';
import { getDictdetail, type Options, optionsOf } from '@/admin/access/dictionary';
import { type Action, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { usePhone } from '@/core/device';
import { message as notice } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { DictionaryTree } from '@/lists/SearchTree';
import styles from '../messages.module.css';
import { titleOf } from '../reading';
import { dataOf, deleteMessInfo, getInfoList, getParamByType, setMessState } from '../service';
import type { MessageRecord } from '../types';
import { editMessage } from './editMessage';

/**
 * Conditions are texts, so the checkbox is kept as this word or as ''.
 */
const YES = 'yes';

/** Nothing is asked for until a type is chosen. */
const read: ReadRows<MessageRecord> = async ({ currentPage, pageSize, conditions }) => {
  // Conditions that were never set go out as empty texts instead of undefined.
  const { type, below, title = '', issuerName = '', state = '' } = conditions;
  if (!type) return { dataArray: [], count: 0 };
  const treeSearch = below === YES;
  const { data } = await getInfoList({
    messageDirectoryType: type,
    treeSearch,
    messageQueryCondition: { title, issuerName, state, treeSearch },
    param: { currentPage, pageSize, conditions: {} },
  });
  // A reply without data becomes an empty table with a count of 0.
  return { dataArray: data?.pageIterator ?? [], count: data?.totalCount ?? 0 };
};

/**
 * Any other state, or none, counts as not published, so a phone then offers to publish.
 */
const isPublished = ({ state }: MessageRecord) => state === 'publish';
/**
 * One direction of the change: state is sent to the service, text labels the button and done is
 * the notice after success.
 */
interface Turn {
  state: 'publish' | 'withdraw';
  text: readonly [string, string];
  done: readonly [string, string];
}
const PUBLISH: Turn = { state: 'publish', text: ['发布', 'Publish'], done: ['发布成功', 'Published'] };
const WITHDRAW: Turn = { state: 'withdraw', text: ['撤销发布', 'Withdraw'], done: ['撤销发布成功', 'Withdrawn'] };

/** Where staff write the messages of the firm, publish and withdraw them. */
export default function ManagementPage() {
  const isPhone = usePhone();
  // The first reading has no type and therefore comes back empty without a request; the types
  // looked up below start the real one.
  const rows = useRows(read, { conditions: { below: YES }, pageSize: 10 });
  const [selected, select] = useState<readonly MessageRecord[]>([]);
  // What can be done counts for the rows on show.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rows decide
  useEffect(() => select([]), [rows.rows]);
  // Types and states are asked for together, and if either fails, the whole lookup does.
  const { value, ...lookUp } = useLookUp('types', async () => {
    const [types, states] = await Promise.all([
      optionsOf(getDictdetail({ code: 'message_type' })),
      getParamByType({ paramType: 'message.messagestate' }),
    ]);
    // Whoever comes wants to see messages, not an empty table.
    const [first] = types;
    // Not awaited, so the tree and the boxes don't wait for the rows. The value becomes text
    // because it is compared with the selected type later on.
    if (first) void rows.ask({ conditions: { below: YES, type: String(first.value) } });
    return { types, states: (states.data ?? []).map(({ code, name }) => ({ value: code, label: trStr(name) })) };
  });
  const { type } = rows.query.conditions;
  // The desk's search boxes have no type, so the one chosen in the tree is carried over; a type
  // from the boxes, as on a phone, comes later and wins. Each search starts on page 1, since the
  // former page may not exist in the new result.
  const search = (conditions: Record<string, string>) =>
    rows.ask({ currentPage: 1, conditions: { ...(type && { type }), ...conditions } });

  // Builds the button for one direction and any number of messages, so the selection at a desk and
  // a single card on a phone share it.
  const turn = ({ state, text, done }: Turn, messages: readonly MessageRecord[]): Action => ({
    text: trStr(...text),
    async onClick() {
      const change = { messageDirectoryDetail: { messageState: { state } }, messageStateFileListId: idsOf(messages) };
      // If the request or the reading of its reply throws, neither the notice nor the new reading
      // of the rows follows.
      dataOf(await setMessState(change));
      notice.success(trStr(...done));
      await rows.ask();
    },
  });
  const deletion = (messages: readonly MessageRecord[]): Action => ({
    text: trStr('删除', 'Delete'),
    kind: 'refusal',
    async onClick() {
      // Handed to the question instead of being run here, so that deleting happens only after the
      // user agrees.
      const remove = async () => dataOf(await deleteMessInfo({ deleteFileListId: idsOf(messages) }));
      if (
        !(await askToDelete(
          messages.map((one) => ({ name: titleOf(one) })),
          undefined,
          remove,
        ))
      )
        return;
      // Reached only when askToDelete has answered with yes; otherwise the rows and the selection
      // stay as they are.
      notice.success(trStr('删除成功', 'Deleted'));
      await rows.ask();
    },
  });
  // Without a message the editor starts a new one. The rows are asked for again through the
  // callback that it is given.
  const edit = (message?: MessageRecord) => editMessage(message, () => rows.ask());

  return (
    <RowsPage
      name={trStr('消息管理', 'Manage messages')}
      actions={[
        ...(selected.length ? [deletion(selected), turn(WITHDRAW, selected), turn(PUBLISH, selected)] : []),
        adding(() => edit()),
      ]}
      beside={
        !isPhone && (
          <aside className={styles.types}>
            <h2>{trStr('消息类型', 'Types')}</h2>
            <LookUpFailure {...lookUp} />
            {value && (
              <DictionaryTree
                treeData={nodesOf(value.types)}
                selectedKeys={type ? [type] : []}
                onSelect={([chosen]) =>
                  chosen && rows.ask({ currentPage: 1, conditions: { ...rows.query.conditions, type: String(chosen) } })
                }
              />
            )}
          </aside>
        )
      }
      search={
        <SearchBoxes
          boxes={[
            ...(isPhone ? [{ name: 'type', label: trStr('类型', 'Type'), options: [...(value?.types ?? [])] }] : []),
            { name: 'title', label: trStr('标题', 'Title') },
            { name: 'issuerName', label: trStr('发布者', 'Published by') },
            { name: 'state', label: trStr('发布状态', 'State'), options: value?.states ?? [] },
            { name: 'below', label: '', initial: YES, control: <LowerToo /> },
          ]}
          onSearch={search}
        />
      }
      rows={rows}
      nothing={
        <Nothing>
          {type
            ? trStr('没有符合条件的消息', 'No message fits the search')
            : trStr('请选择消息类型', 'Please choose a type')}
        </Nothing>
      }
      columns={[
        {
          key: 'title',
          title: trStr('标题', 'Title'),
          isFilling: true,
          render: (_, message) => <NameLink onClick={() => edit(message)}>{titleOf(message)}</NameLink>,
        },
        {
          key: 'directory',
          title: trStr('所在目录', 'Directory'),
          width: 144,
          render: (_, { parameters }) => trStr(parameters?.directoryName),
        },
        {
          key: 'issuer',
          title: trStr('发布者', 'Published by'),
          width: 120,
          // Shown as it stands, without trStr, unlike the names of directories and states.
          render: (_, { parameters }) => parameters?.issuerName,
        },
        { key: 'state', title: trStr('发布状态', 'State'), width: 112, render: (_, message) => <State of={message} /> },
        {
          key: 'time',
          title: trStr('发布时间', 'Published'),
          width: 144,
          // Cuts the time after the minutes: '2024-03-01 09:05:30' becomes '2024-03-01 09:05'. A
          // message without a time leaves the cell empty.
          render: (_, { issTimeStr }) => issTimeStr?.slice(0, 16),
        },
        {
          key: 'top',
          title: trStr('置顶状态', 'On top'),
          width: 96,
          render: (_, { parameters }) => trStr(parameters?.hotName),
        },
      ]}
      card={(message) => ({
        name: titleOf(message),
        state: <State of={message} />,
        lines: [{ text: trStr(message.parameters?.directoryName), value: message.issTimeStr?.slice(0, 16) }],
      })}
      selected={selected}
      onSelect={isPhone ? undefined : select}
      operations={(message) => [
        { text: trStr('编辑', 'Edit'), onClick: () => edit(message) },
        ...(isPhone ? [turn(isPublished(message) ? WITHDRAW : PUBLISH, [message]), deletion([message])] : []),
      ]}
    />
  );
}

/**
 * The service takes the ids as one text: 'a' and 'b' become 'a,b'. An empty list would give '',
 * but the actions exist only for at least one message.
 */
const idsOf = (messages: readonly MessageRecord[]) => messages.map(({ id }) => id).join(',');
/**
 * Ids become texts so that they match the type in the query, by which the tree marks the selected
 * node.
 */
const nodesOf = (types: Options) => types.map(({ value, label }) => ({ id: String(value), label: String(label) }));

/**
 * The look follows the state code, while the words come from the name that the service sends
 * along.
 */
const State = ({ of }: { of: MessageRecord }) => (
  <StateMark kind={isPublished(of) ? 'good' : 'over'}>{trStr(of.parameters?.stateName)}</StateMark>
);

/** Whether the directories below count, too. */
const LowerToo = ({ value, onChange }: { value?: string; onChange?: (value: string) => void }) => (
  <Checkbox
    style={{ alignItems: 'center' }}
    checked={value === YES}
    onChange={({ target }) => onChange?.(target.checked ? YES : '')}
  >
    {trStr('检索下级目录', 'With lower directories')}
  </Checkbox>
);
