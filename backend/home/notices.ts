/** Notices that the server itself sends; those of screens go through the message service. */
import type { Store } from '@backend/server/contract';
import { timeText } from '@backend/store/store';

interface Notice {
  receivers: readonly string[];
  title: string;
  enTitle: string;
  content: string;
  enContent: string;
}

export function notify(
  store: Store,
  { enTitle: subTitle, enContent: description, ...notice }: Notice,
  { by, at }: { by: string; at: Date },
): void {
  const published = { kind: 'warning', state: 'publish', issuerId: by, issTimeStr: timeText(at) };
  store.put('_message', { content: { formData: { ...notice, subTitle, description, ...published } } }, by);
}
