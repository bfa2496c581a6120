/**
 * The windows of one browser share a user's session, although session storage is each window's own: a new window asks
 * the others for it, and all of them follow a renewal, activity in one of them, a new sign-in and the sign-out.
 */
import { dispatchByName } from '@/core/store';
import { hasUnsaved } from '@/core/unsavedMarks';
import { signedInUser } from '@/core/user';
import { forcedSignOut } from './routing';
import { keepValues, type StoredSession, sessionValue, storedSession } from './session';

type Word =
  | { says: 'who has a session?'; from: number }
  | { says: 'session'; user: string; values: StoredSession }
  | { says: 'signed out'; user: string }
  | { says: 'who has unsaved content?'; from: number; user: string }
  | { says: 'unsaved content'; user: string }
  | { says: 'nothing'; to: number };

const channel =
  'document' in globalThis && 'BroadcastChannel' in globalThis ? new BroadcastChannel('session') : undefined;
const tell = (word: Word) => channel?.postMessage(word);
const ownId = Math.random();
const ownUser = () => signedInUser().currentUser?.id ?? '';

/** There while this window waits for what it asked the others. */
let hear: ((isFound: boolean) => void) | undefined;

channel?.addEventListener('message', ({ data: word }: MessageEvent<Word>) => {
  const user = ownUser();
  if (word.says === 'who has a session?') tell(ownSession() ?? { says: 'nothing', to: word.from });
  else if (word.says === 'signed out') user && word.user === user && dispatchByName('login/leave', { isTold: true });
  else if (word.says === 'who has unsaved content?') {
    const isUnsaved = user && word.user === user && hasUnsaved();
    tell(isUnsaved ? { says: 'unsaved content', user } : { says: 'nothing', to: word.from });
  } else if (word.says === 'unsaved content') word.user === user && hear?.(true);
  else if (word.says === 'nothing') word.to === ownId && hear?.(false);
  else if ((user ? word.user === user : hear) && !isPast(word.values)) {
    if (word.values.currentToken !== sessionValue('currentToken')) forcedSignOut.cancel();
    keepValues(word.values);
    // Signing in again in one window is enough for all.
    if (user) void dispatchByName('global/setVisible', false);
    else hear?.(true);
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
  if (token === told.token && Date.now() - told.at < SELDOM) return;
  const session = ownSession();
  if (!session) return;
  told = { at: Date.now(), token };
  tell(session);
}

function ownSession(): Word | undefined {
  const user = ownUser();
  if (user && sessionValue('currentToken')) return { says: 'session', user, values: storedSession() };
}

export const tellSignOut = (): void => void tell({ says: 'signed out', user: ownUser() });

/** Every window holds it, so that each knows how many answers will come. Without HTTPS a browser has no locks. */
const LOCK = 'window';
const locks = channel && (navigator.locks as LockManager | undefined);
void locks?.request(LOCK, { mode: 'shared' }, () => new Promise(() => {}));

/** Resolves with true at the first window that has what is asked for, with false when all have answered. */
async function askWindows(question: Word): Promise<boolean> {
  const windows = (await locks?.query())?.held?.filter(({ name }) => name === LOCK).length;
  let left = windows ? windows - 1 : Number.POSITIVE_INFINITY;
  if (!channel || !left) return false;
  const answer = await new Promise<boolean>((resolve) => {
    hear = (isFound) => {
      left -= 1;
      if (isFound || !left) resolve(isFound);
    };
    // A window that the browser has frozen says nothing; a busy one takes its time.
    setTimeout(() => resolve(false), windows ? 2000 : 150);
    tell(question);
  });
  hear = undefined;
  return answer;
}

/** Resolves when another window has handed its session over, or when it is clear that none will. */
export const joinSession = (): Promise<boolean> => askWindows({ says: 'who has a session?', from: ownId });

/** Whether another window, which a sign-out would close as well, holds what the user typed and didn't save. */
export const isUnsavedElsewhere = (): Promise<boolean> =>
  askWindows({ says: 'who has unsaved content?', from: ownId, user: ownUser() });
