/** How a message is called, and what happens when somebody opens one. */
import { onDemand } from '@/components/onDemand';
import { modal } from '@/core/notices';
import { messageContentField, messageTitleField } from '@/core/utilsI18n';
import styles from './messages.module.css';
import { readMessage } from './service';
import type { MessageRecord } from './types';

const MessageBody = onDemand(() => import('./MessageBody'), 'MessageBody');

export const isNew = ({ status }: MessageRecord) => status === '0';
export const titleOf = (message: MessageRecord) => message[messageTitleField()] || message.title || '';
export const originOf = ({ parameters, issTimeStr }: MessageRecord) =>
  [parameters?.issuerName, issTimeStr?.slice(0, 16)].filter(Boolean).join(' · ');

const listeners = new Set<(id: string) => void>();

/** Tells of each message that the user reads; answers how to stop that. */
export function onRead(listener: (id: string) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function openMessage(message: MessageRecord): void {
  modal.info({
    icon: null,
    width: 560,
    title: titleOf(message),
    content: (
      <>
        <p className={styles.origin}>{originOf(message)}</p>
        <MessageBody html={message[messageContentField()] || message.content} />
      </>
    ),
  });
  if (!isNew(message)) return;
  // It stays new when that fails, and the next look marks it.
  readMessage(message.id)
    .then(() => {
      for (const tell of listeners) tell(message.id);
    })
    .catch(console.error);
}
