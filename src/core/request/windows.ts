/**
 * The windows of one browser share a user's session, although session storage is each window's own: a new window asks
 * the others for it, and all of them follow a renewal, activity in one of them, a new sign-in and the sign-out.
 */
import { dispatchByName } from '@/core/store';
import { signedInUser } from '@/core/user';
import { forcedSignOut } from './routing';
import { keepValues, type StoredSession, sessionValue, storedSession } from './session';

type Word =
  | { says: 'who has a session?' }
  | { says: 'session'; user: string; values: StoredSession }
  | { says: 'signed out'; user: string }
  | { says: 'who has unsaved content?'; user: string }
  | { says: 'unsaved content'; user: string };

const channel =
  'document' in globalThis && 'BroadcastChannel' in globalThis ? new BroadcastChannel('session') : undefined;
const tell = (word: Word) => channel?.postMessage(word);
const ownUser = () => signedInUser().currentUser?.id ?? '';

let join: (() => void) | undefined;
let hearOfUnsaved: (() => void) | undefined;

channel?.addEventListener('message', ({ data: word }: MessageEvent<Word>) => {
  const user = ownUser();
  if (word.says === 'who has a session?') tellSession();
  else if (word.says === 'signed out') user && word.user === user && dispatchByName('login/leave', { isTold: true });
  else if (word.says === 'who has unsaved content?') {
    if (user && word.user === user && document.querySelector('[data-unsaved]')) tell({ says: 'unsaved content', user });
  } else if (word.says === 'unsaved content') word.user === user && hearOfUnsaved?.();
  else if ((user ? word.user === user : join) && !isPast(word.values)) {
    if (word.values.currentToken !== sessionValue('currentToken')) forcedSignOut.cancel();
    keepValues(word.values);
    join?.();
    // Signing in again in one window is enough for all.
    if (user) void dispatchByName('global/setVisible', false);
  }
});

const MINUTE = 60_000;

/** Windows hear of each other within seconds. One that the browser had frozen tells what was true when it fell asleep. */
const isPast = ({ lastActiveTime }: StoredSession) =>
  sessionValue('currentToken') !== '' && Number(lastActiveTime) + MINUTE < Number(sessionValue('lastActiveTime'));

/** A renewal and a new sign-in are told at once, mere activity now and then. */
const SELDOM = 10_000;
let told = { at: 0, token: '' };

export function tellActivity(): void {
  const token = sessionValue('currentToken');
  if (!ownUser()) return;
  if (token === told.token && Date.now() - told.at < SELDOM) return;
  told = { at: Date.now(), token };
  tellSession();
}

function tellSession(): void {
  const user = ownUser();
  if (user && sessionValue('currentToken')) tell({ says: 'session', user, values: storedSession() });
}

export const tellSignOut = (): void => void tell({ says: 'signed out', user: ownUser() });

const PATIENCE = 150;

/** Resolves when another window has handed its session over, or when it is clear that none will. */
export function joinSession(): Promise<void> {
  if (!channel) return Promise.resolve();
  return new Promise((resolve) => {
    join = () => {
      join = undefined;
      resolve();
    };
    setTimeout(() => join?.(), PATIENCE);
    tell({ says: 'who has a session?' });
  });
}

/** Whether another window, which a sign-out would close as well, holds what the user typed and didn't save. */
export function isUnsavedElsewhere(): Promise<boolean> {
  return new Promise((resolve) => {
    hearOfUnsaved = () => resolve(true);
    setTimeout(() => resolve(false), PATIENCE);
    tell({ says: 'who has unsaved content?', user: ownUser() });
  });
}
