import { Fragment, useSyncExternalStore } from 'react';
import { openedDialogs } from '@/core/dialogs';

/** Draws the dialogs that code has opened in one tab, or where there are no tabs. */
export function OpenedDialogs({ of }: { of: Element | null }) {
  const dialogs = useSyncExternalStore(openedDialogs.subscribe, openedDialogs.get);
  return dialogs.map(({ id, place, content }) => place === of && <Fragment key={id}>{content}</Fragment>);
}
