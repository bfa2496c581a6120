/*
 * Shows the latest news in a panel that leads to all received messages. The panel asks for the
 * messages and hands them to the list, which marks the unread ones. The list hears of each message
 * read while it is on show and takes the mark off without asking again.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/store';
import { RECEIVED } from '../constants';
import styles from '../home.module.css';
import { isNew, onRead, openMessage, titleOf } from '../messages/reading';
import { getMessageList } from '../messages/service';
import type { MessageRecord } from '../messages/types';
import { Panel } from '../panels';

const FIRST = 4;

/** What the firm tells its staff; what the user hasn't read yet is bold. */
export default function News() {
  const isPartner = useStore(({ user }) => user.userRole.some(({ code }) => code === 'custAccount'));
  // Leaves before the panel exists, so nothing is asked for on behalf of partners.
  if (isPartner) return null;
  return (
    <Panel
      title={['公告', 'News']}
      more={RECEIVED}
      ask={async () => (await getMessageList({ kind: 'news', pageSize: FIRST })).dataArray}
      isEmpty={(messages) => !messages.length}
      nothing={['暂无公告', 'No news']}
    >
      {(messages) => <NewsList messages={messages} />}
    </Panel>
  );
}

function NewsList({ messages }: { messages: readonly MessageRecord[] }) {
  // Ids read since the list was fetched. The messages themselves stay as they came, so isNew alone
  // would keep them bold.
  const [opened, open] = useState<readonly string[]>([]);
  // The bell offers them, too.
  useEffect(() => onRead((id) => open((before) => [...before, id])), []);
  return (
    <ul className={styles.news}>
      {messages.map((message) => (
        <li key={message.id}>
          <button
            type="button"
            data-new={(isNew(message) && !opened.includes(message.id)) || undefined}
            onClick={() => openMessage(message)}
          >
            <span>{titleOf(message)}</span>
            <time>{message.issTimeStr?.slice(0, 10)}</time>
          </button>
        </li>
      ))}
    </ul>
  );
}
