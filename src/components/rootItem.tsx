import { Fragment, useSyncExternalStore } from 'react';
import { openedDialogs } from '@/core/dialogs';

/** The dialogs that code has opened stand beside every screen. */
export default function Dialogs() {
  const dialogs = useSyncExternalStore(openedDialogs.subscribe, openedDialogs.get);
  return dialogs.map(({ id, content }) => <Fragment key={id}>{content}</Fragment>);
}
