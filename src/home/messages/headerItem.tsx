/*
 * Keeps the bell in the header up to date and opens a list of unread messages below it. One
 * loading method fills the state at the start, on opening the list, after a message was read and
 * on a retry. Drawing depends on that state alone: the dot on the messages, the popover on isOpen.
 * On a phone the bell leads to the screen of received messages instead.
 */
import { BellOutlined } from '@ant-design/icons';
import { Badge, Button, Empty, Popover } from 'antd';
import { Component, type ReactNode } from 'react';
import { ReadFailure } from '@/components/ReadFailure';
import { isPhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { RECEIVED } from '../constants';
import styles from './messages.module.css';
import { onRead, openMessage, originOf, titleOf } from './reading';
import { getMessageList } from './service';
import type { MessageRecord } from './types';

/**
 * After a failed request messages still holds the former answer, so hasFailed must be looked at
 * first.
 */
interface State {
  messages: readonly MessageRecord[];
  hasFailed: boolean;
  isOpen: boolean;
}

/** The newest messages that the user hasn't read; a dot says that there are some. */
export default class HeaderMessages extends Component<object, State> {
  override state: State = { messages: [], hasFailed: false, isOpen: false };
  /**
   * Ends the subscription made on mounting; without the call on unmounting, load would go on
   * setting the state of a component that is gone.
   */
  private stop?: () => void;

  // Only now, when the list opens and after reading: asking all the time would keep an idle session alive.
  override componentDidMount() {
    void this.load();
    this.stop = onRead(() => void this.load());
  }

  override componentWillUnmount() {
    this.stop?.();
  }

  /**
   * An arrow property, because it is handed on as the retry callback and must keep its this.
   */
  private readonly load = async () => {
    try {
      const { dataArray } = await getMessageList({ kind: '', status: '0' });
      this.setState({ messages: dataArray, hasFailed: false });
    } catch (failure) {
      console.error(failure);
      // Leaves messages alone, so the dot stays as it was while the list shows the failure.
      this.setState({ hasFailed: true });
    }
  };

  /**
   * The popover is controlled: it opens only if this sets isOpen. On a phone the early return
   * leaves isOpen false, so no popover appears over the new screen.
   */
  private readonly open = (isOpen: boolean) => {
    // There is room for a list only on a screen of its own, which the back key leaves.
    if (isOpen && isPhone()) {
      navigate(RECEIVED);
      return;
    }
    this.setState({ isOpen });
    // The list opens at once with the messages at hand, which are replaced when the answer comes.
    if (isOpen) void this.load();
  };

  /**
   * A click inside the popover doesn't close it, so it is closed here before the step that leads
   * away.
   */
  private leave(then: () => void) {
    this.setState({ isOpen: false });
    then();
  }

  override render(): ReactNode {
    const { messages, isOpen } = this.state;
    const label = trStr('消息', 'Messages');
    return (
      <Popover
        trigger="click"
        placement="bottomRight"
        title={label}
        open={isOpen}
        onOpenChange={this.open}
        content={
          <>
            {this.renderList()}
            <Button type="link" size="small" block onClick={() => this.leave(() => navigate(RECEIVED))}>
              {trStr('全部消息', 'All messages')}
            </Button>
          </>
        }
      >
        <button type="button" className={styles.trigger} aria-label={label}>
          <Badge dot={messages.length > 0}>
            <BellOutlined />
          </Badge>
        </button>
      </Popover>
    );
  }

  /**
   * The failure goes first: otherwise a failed first request, with its empty list, would read as
   * no new messages.
   */
  private renderList(): ReactNode {
    const { messages, hasFailed } = this.state;
    if (hasFailed) return <ReadFailure retry={this.load} />;
    if (!messages.length) {
      return <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} description={trStr('没有新消息', 'No new messages')} />;
    }
    return (
      <div className={styles.list}>
        {messages.map((message) => (
          <button type="button" key={message.id} onClick={() => this.leave(() => openMessage(message))}>
            {titleOf(message)}
            <span className={styles.origin}>{originOf(message)}</span>
          </button>
        ))}
      </div>
    );
  }
}
