/**
 * Whoever hears of a failure may look at rows that are out of date: somebody else was faster, or the server has done what it
 * couldn't answer to. Lists read theirs anew then, once no dialog lies over them.
 */
import { openedDialogs } from '@/core/dialogs';
import { isLost, RequestFailure } from './failure';

/** After a lost answer it may be done already what was meant for the ticked rows. */
type Renew = (wasLost: boolean) => unknown;

const renewals = new Set<Renew>();
/** Something was written since the rows were renewed last. What merely can't be read says nothing about them. */
let isWritten = false;
let isDue = false;
let wasLost = false;
let isRenewing = false;

export function noteWrite(): void {
  isWritten = true;
}

/** What a list does to bring its rows up to date, for as long as it is there: the answer ends that. */
export function renewAfterFailure(renew: Renew): () => void {
  renewals.add(renew);
  return () => void renewals.delete(renew);
}

/** The user hears of a failure. Entries that couldn't be stored stay where they are: only what lies behind a dialog is read. */
export function noteFailure(error: unknown, isOfEntries = false): void {
  if (!isWritten || isRenewing || !isAboutRows(error) || (isOfEntries && !isCovered())) return;
  isDue = true;
  wasLost ||= isLost(error);
  renew();
}

/** Without a connection, or a session, the rows on show are the best there is. */
const isAboutRows = (error: unknown) =>
  !(error instanceof RequestFailure) || isLost(error) || error.kind === 'refused' || error.kind === 'missing';

/** Tabs that were closed took their dialogs along. */
const isCovered = () =>
  openedDialogs.get().some(({ place }) => !place || (place.isConnected && !place.hasAttribute('hidden')));

function renew(): void {
  if (!isDue || isCovered()) return;
  isRenewing = true;
  void Promise.allSettled([...renewals].map(async (read) => read(wasLost))).then(() => {
    isRenewing = false;
  });
  isDue = false;
  wasLost = false;
  isWritten = false;
}
openedDialogs.subscribe(renew);
