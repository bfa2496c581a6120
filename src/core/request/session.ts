/**
 * The session lives in the page's session storage: the token that every request carries, the pair that renews it, the
 * idle limit and the time of the last answer.
 */

const KEYS = ['currentToken', 'token', 'refreshToken', 'timeInterval', 'lastActiveTime'] as const;
type Key = (typeof KEYS)[number];

/** What the answer to a sign-in or a renewal carries in `data.session`. */
export interface SessionValues {
  currentToken: string;
  token: string;
  refreshToken: string;
  /** The idle limit in milliseconds. */
  timeInterval: number;
}

export const sessionValue = (key: Key): string => sessionStorage.getItem(key) ?? '';

export const noteActivity = (): void => sessionStorage.setItem('lastActiveTime', String(Date.now()));

const isSessionValues = (value: unknown): value is SessionValues =>
  typeof value === 'object' && value !== null && 'currentToken' in value && typeof value.currentToken === 'string';

export type StoredSession = Partial<Record<Key, unknown>>;

export const storedSession = (): StoredSession => Object.fromEntries(KEYS.map((key) => [key, sessionValue(key)]));

export function keepValues(values: StoredSession): void {
  for (const key of KEYS) {
    if (values[key] !== undefined) sessionStorage.setItem(key, String(values[key]));
  }
}

/** Keeps the session that an answer brings before the next request can leave; false when it brings none. */
export function keepSession(reply: unknown): boolean {
  const data = (reply as { data?: { session?: unknown } } | null | undefined)?.data;
  if (!isSessionValues(data?.session)) return false;
  keepValues({ ...data.session, lastActiveTime: Date.now() });
  return true;
}

export function clearSession(): void {
  for (const key of KEYS) sessionStorage.removeItem(key);
}
