/**
 * Passwords and one-time codes. Only their hashes are kept, in a collection that no query reaches.
 *
 * Nobody learns here which accounts there are: a name without one is answered like any other, from an account that has
 * no password and gets no messages.
 */

import { createHmac, randomBytes, randomInt, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { withFields } from '@backend/store/versions';
import type { codeConstants } from '@/core/constant';
import type { User } from './access';
import { findRecord, findUser, organizationsOf } from './access';
import type { Internals, Store } from './contract';

const TRIES = 5;
const LOCKED_FOR = 10 * 60_000;
const CODE_LIVES = 10 * 60_000;
/** A little less than clients wait before they offer another code. */
const CODE_PAUSE = 50_000;
const DAY = 24 * 60 * 60_000;

interface Credential {
  password?: string;
  passwordSet?: number;
  /** Somebody else has set it, so it is good for being changed only. */
  isGiven?: boolean;
  failures?: number;
  lockedUntil?: number;
  /** A PIN sent by mail or a code sent to the telephone, each good for one sign-in. */
  code?: string;
  codeUntil?: number;
  sentBy?: Channel;
}

export type Channel = 'telno' | 'email';

type ResultName = keyof typeof codeConstants;

export interface Verdict {
  result: ResultName;
  /** Tries left before the account is locked. */
  remainCount?: number;
  /** Days until the password expires. */
  days?: number;
  /** A code was given, which is good for one session. */
  isCode?: boolean;
}

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

export function hash(secret: string): string {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${scryptSync(secret, salt, 32).toString('hex')}`;
}

/** Takes its time also without anything to compare with. */
async function matches(secret: string, stored: string | undefined): Promise<boolean> {
  const [salt = '', key = ''] = (stored ?? '').split(':');
  const derived = await derive(secret, Buffer.from(salt, 'hex'), 32);
  return Boolean(key && secret) && timingSafeEqual(derived, Buffer.from(key, 'hex'));
}

const STRANGER = '?';
/** What became of names without an account: not on disk, and of the latest only, so that nobody fills the server. */
const strangers = new WeakMap<Store, Map<string, Credential>>();
const STRANGERS = 10_000;

/** The account of a name that somebody typed, whether there is one or not. */
export function accountOf(store: Store, typed: unknown): User {
  const username = typeof typed === 'string' ? typed.trim() : '';
  const user = findUser(store, username);
  if (user) return user;
  const secret = String(store.find('_server', 'tokenKey')?.content.formData.value);
  const digits = Number.parseInt(createHmac('sha256', secret).update(username).digest('hex').slice(0, 8), 16);
  const telno = String(digits).padStart(4, '0');
  return { id: STRANGER + username, username, name: username, telno, organizations: [], roles: [] };
}

export const isStranger = ({ id }: Pick<User, 'id'>): boolean => id.startsWith(STRANGER);

const read = (store: Store, userId: string): Credential =>
  (isStranger({ id: userId })
    ? strangers.get(store)?.get(userId)
    : store.find('_credential', userId)?.content.formData) ?? {};

function write(store: Store, userId: string, change: Credential): void {
  const formData = { ...read(store, userId), ...change };
  if (!isStranger({ id: userId })) {
    store.put('_credential', { id: userId, content: { formData } });
    return;
  }
  const known = strangers.get(store) ?? new Map<string, Credential>();
  strangers.set(store, known.set(userId, formData));
  const [oldest = ''] = known.keys();
  if (known.size > STRANGERS) known.delete(oldest);
}

export const setPassword = (store: Store, userId: string, password: string, now = new Date()): void =>
  setPasswordHash(store, userId, hash(password), now);

export function setPasswordHash(store: Store, userId: string, password: string, now = new Date()): void {
  write(store, userId, { password, passwordSet: now.getTime(), isGiven: false });
}

/** A new password that nobody chose. The user has to change it at the next sign-in. */
export function drawPassword(store: Store, userId: string, now: Date): string {
  const password = `${randomBytes(6).toString('hex')}-1a`;
  setPassword(store, userId, password, now);
  write(store, userId, { isGiven: true });
  return password;
}

/** Mails a new password to its holder; false when there is no address. */
export function tellPassword({ deliver }: Internals, { name, email }: User, password: string): boolean {
  if (email) deliver(email, `${name}: 新密码 / New password ${password}`);
  return Boolean(email);
}

export function unlock(store: Store, userId: string): void {
  store.together(() => {
    write(store, userId, { failures: 0, lockedUntil: 0 });
    setState(store, userId, '2', '1');
  });
}

export const hasCode = (store: Store, userId: string, now: Date): boolean =>
  (read(store, userId).codeUntil ?? 0) > now.getTime();

/** Whether a code went out that way just now and waits to be used. */
export function hasFreshCode(store: Store, userId: string, by: Channel, now: Date): boolean {
  const { codeUntil = 0, sentBy } = read(store, userId);
  return sentBy === by && codeUntil > now.getTime() + CODE_LIVES - CODE_PAUSE;
}

/** A fresh code, which takes the place of an earlier one. */
export function makeCode(store: Store, userId: string, sentBy: Channel, now: Date): string {
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  write(store, userId, { code: hash(code), codeUntil: now.getTime() + CODE_LIVES, sentBy });
  return code;
}

export const dropCode = (store: Store, userId: string) => write(store, userId, { code: '', codeUntil: 0 });

/** Judges a sign-in. Wrong tries add up, whatever was tried, and lock the account for a while. */
export async function verify(
  store: Store,
  user: User,
  secret: string,
  { now, accept }: { now: Date; accept: 'password' | 'code' | 'either' },
): Promise<Verdict> {
  const time = now.getTime();
  const before = read(store, user.id);
  if ((before.lockedUntil ?? 0) > time) return { result: 'LOCKEDACCOUNT' };
  const takesCode = accept !== 'password' && (before.codeUntil ?? 0) > time;
  const isCode = takesCode && (await matches(secret, before.code));
  const isRight = isCode || (accept !== 'code' && (await matches(secret, before.password)));

  // Others may have tried meanwhile.
  const { failures = 0, lockedUntil = 0, passwordSet = 0, isGiven } = read(store, user.id);
  if (lockedUntil > time) return { result: 'LOCKEDACCOUNT' };
  if (isRight) {
    if (failures || lockedUntil) unlock(store, user.id);
    if (accept === 'code') return { result: 'SUCCESS', isCode };
    return { ...(isGiven ? { result: 'PASSWORD_EXPIRED' } : ageOf(store, user, passwordSet, time)), isCode };
  }
  if (failures + 1 < TRIES) {
    write(store, user.id, { failures: failures + 1 });
    const result = accept === 'code' ? 'LOGIN_STCERROR' : 'SC_USERNAMEORPWDERROR';
    return { result, remainCount: TRIES - failures - 1 };
  }
  store.together(() => {
    write(store, user.id, { failures: 0, lockedUntil: time + LOCKED_FOR });
    setState(store, user.id, '1', '2');
  });
  return { result: 'EXCESSIVEATTEMPTS', remainCount: 0 };
}

/** Passwords expire when the user's organisation says so. */
function ageOf(store: Store, user: User, passwordSet: number, time: number): Verdict {
  const period = Number(organizationsOf(store, user)[0]?.validPeriod);
  if (!period) return { result: 'SUCCESS' };
  const days = Math.ceil((passwordSet + period * DAY - time) / DAY);
  if (days <= 0) return { result: 'PASSWORD_EXPIRED' };
  return days <= 7 ? { result: 'PASSWORD_WILL_EXPIRED', days } : { result: 'SUCCESS' };
}

/** The user list shows who is locked. */
function setState(store: Store, userId: string, from: string, to: string): void {
  const document = store.find('sys_user', userId);
  if (!document || findRecord(store, 'sys_user', userId)?.valid !== from) return;
  store.put('sys_user', withFields(document, { valid: to }), userId);
}
