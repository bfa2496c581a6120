import { BellOutlined } from '@ant-design/icons';
import { Badge, Empty, Popover } from 'antd';
import { Component, type ReactNode } from 'react';
import { onDemand } from '@/components/onDemand';
import { ReadFailure } from '@/components/ReadFailure';
import { modal } from '@/core/notices';
import { STAYS } from '@/core/request';
import { getState } from '@/core/store';
import { messageContentField, messageTitleField, trStr } from '@/core/utilsI18n';
import styles from './headerItem.module.css';
import { getMessageList } from './service';
import type { MessageRecord, ReceiveQuery } from './types';

const MessageBody = onDemand(() => import('./MessageBody'), 'MessageBody');

interface State {
  messages: MessageRecord[];
  hasFailed: boolean;
  isOpen: boolean;
  /** When the newest message came that the user has seen in the list. */
  seen: string;
}

/** Several users may share a device. */
const seenKey = () => `messagesSeen ${getState().user.currentUser.id}`;

/** The newest messages that the user has received; a dot tells of those that came since the last look. */
export default class HeaderMessages extends Component<object, State> {
  override state: State = {
    messages: [],
    hasFailed: false,
    isOpen: false,
    seen: localStorage.getItem(seenKey()) ?? '',
  };

  // Only now and whenever the list opens: asking all the time would keep an idle session alive.
  override componentDidMount() {
    void this.load();
  }

  private readonly load = async () => {
    const lists = await Promise.all([newest('process'), newest('warning')]);
    const messages = lists.flatMap((list) => list ?? []).sort((one, other) => timeOf(other).localeCompare(timeOf(one)));
    this.setState({ messages, hasFailed: lists.includes(undefined) });
    if (this.state.isOpen && messages[0]) this.keepSeen(timeOf(messages[0]));
  };

  private readonly open = (isOpen: boolean) => {
    this.setState({ isOpen });
    if (isOpen) void this.load();
  };

  private keepSeen(seen: string) {
    localStorage.setItem(seenKey(), seen);
    this.setState({ seen });
  }

  private read(message: MessageRecord) {
    this.setState({ isOpen: false });
    modal.info({
      icon: null,
      title: titleOf(message),
      content: (
        <>
          <MessageBody html={message[messageContentField()] || message.content} />
          <p className={styles.origin}>{originOf(message)}</p>
        </>
      ),
    });
  }

  override render(): ReactNode {
    const { messages, isOpen, seen } = this.state;
    const label = trStr('消息', 'Messages');
    return (
      <Popover
        trigger="click"
        placement="bottomRight"
        title={label}
        open={isOpen}
        onOpenChange={this.open}
        content={this.renderList()}
      >
        <button type="button" className={styles.trigger} aria-label={label}>
          <Badge dot={timeOf(messages[0]) > seen}>
            <BellOutlined />
          </Badge>
        </button>
      </Popover>
    );
  }

  private renderList(): ReactNode {
    const { messages, hasFailed } = this.state;
    if (hasFailed) return <ReadFailure retry={this.load} />;
    if (!messages.length) {
      return <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description={trStr('没有新消息', 'No new messages')} />;
    }
    return (
      <div className={styles.list}>
        {messages.map((message) => (
          <button type="button" key={message.id} onClick={() => this.read(message)}>
            {titleOf(message)}
            <span className={styles.origin}>{originOf(message)}</span>
          </button>
        ))}
      </div>
    );
  }
}

/** The ten newest unread messages of a kind; nothing when they could not be read. */
async function newest(directoryType: ReceiveQuery['directoryType']): Promise<MessageRecord[] | undefined> {
  const conditions = { issTime: '', issuerName: '', status: ['0'] };
  const param = { currentPage: 1, pageSize: 10, total: 0, conditions };
  const query = { directoryType, messageFlag: 'true', messageStatus: 'messageReceive', param };
  const reply = await getMessageList(query, STAYS);
  return reply instanceof Response ? undefined : reply?.data?.dataArray;
}

const timeOf = (message: MessageRecord | undefined) => message?.issTimeStr ?? '';
const titleOf = (message: MessageRecord) => message[messageTitleField()] || message.title;
const originOf = ({ parameters, issTimeStr }: MessageRecord) =>
  [parameters?.issuerName, issTimeStr].filter(Boolean).join(' · ');
