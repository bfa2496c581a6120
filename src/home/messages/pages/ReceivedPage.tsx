/*
 * Lists the received messages as a table or as cards, with a search by kind, state and sender.
 * Conditions flow from the search boxes through rows.ask, which starts again at page 1, into read
 * and on to getMessageList. A tap on a title or card goes to openMessage; once the server has
 * marked a new message as read, onRead calls back and the rows are read again.
 */
import { useEffect } from 'react';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { useReturn } from '@/core/routing/location';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { isNew, onRead, openMessage, titleOf } from '../reading';
import { getMessageList } from '../service';
import type { MessageRecord, ReceiveQuery } from '../types';

/**
 * An absent kind becomes '', which asks for all kinds. An absent status stays undefined, and
 * getMessageList turns it into an empty list, while '0' becomes ['0'].
 */
const read: ReadRows<MessageRecord> = ({ currentPage, pageSize, conditions: { kind = '', status, issuerName } }) =>
  getMessageList({ kind: kind as ReceiveQuery['directoryType'], status, issuerName, currentPage, pageSize });

/**
 * Only the exact status '0' counts as new, so a message without a status shows as read.
 */
const ReadMark = ({ of }: { of: MessageRecord }) =>
  isNew(of) ? (
    <StateMark kind="waiting">{trStr('未读', 'New')}</StateMark>
  ) : (
    <StateMark kind="over">{trStr('已读', 'Read')}</StateMark>
  );

/** Notices and news that the user has received, read or not. */
export default function ReceivedPage() {
  // With no conditions the list begins with new and read messages of all kinds; 20 rows replace
  // getMessageList's default of 10.
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const { renew } = rows;
  // onRead returns its own unsubscriber, which the effect passes on as its cleanup. Without it, a
  // closed page would stay in the listener set and go on renewing.
  useEffect(() => onRead(() => void renew()), [renew]);
  useReturn(renew);
  // Keeps 16 characters, so a text shaped "YYYY-MM-DD HH:mm:ss" loses its seconds; an absent time
  // gives ''.
  const dayOf = ({ issTimeStr = '' }: MessageRecord) => issTimeStr.slice(0, 16);
  return (
    <RowsPage
      name={trStr('我的消息', 'My messages')}
      search={
        <SearchBoxes
          boxes={[
            {
              name: 'kind',
              label: trStr('类型', 'Kind'),
              options: [
                { value: 'news', label: trStr('公告', 'News') },
                { value: 'process', label: trStr('流程消息', 'Processes') },
                { value: 'warning', label: trStr('预警消息', 'Notices') },
              ],
            },
            {
              name: 'status',
              label: trStr('状态', 'State'),
              options: [
                { value: '0', label: trStr('未读', 'New') },
                { value: '1', label: trStr('已读', 'Read') },
              ],
            },
            { name: 'issuerName', label: trStr('发布者', 'From') },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有消息', 'No messages')}</Nothing>}
      columns={[
        {
          key: 'title',
          title: trStr('标题', 'Title'),
          isFilling: true,
          render: (_, message) => <NameLink onClick={() => openMessage(message)}>{titleOf(message)}</NameLink>,
        },
        {
          key: 'issuer',
          title: trStr('发布者', 'From'),
          width: 144,
          // Messages may come without parameters; the cell then stays empty.
          render: (_, { parameters }) => parameters?.issuerName,
        },
        { key: 'time', title: trStr('发布时间', 'Published'), width: 152, render: (_, message) => dayOf(message) },
        { key: 'state', title: trStr('状态', 'State'), width: 96, render: (_, message) => <ReadMark of={message} /> },
      ]}
      card={(message) => ({
        name: titleOf(message),
        state: <ReadMark of={message} />,
        lines: [{ text: message.parameters?.issuerName, value: dayOf(message) }],
        onTap: () => openMessage(message),
      })}
    />
  );
}
