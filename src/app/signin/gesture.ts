/**
 * The gesture sign-in of the phone's app. The pattern and the account behind it lie in the phone's protected store; a
 * browser has none and keeps nothing.
 */
import { phoneBridge } from '@/core/phoneBridge';

const PATTERN = 'passwordLocal';
const ACCOUNT = 'quickSignIn';
const IS_SET = 'patternIsSet';
const WRONG_DRAWINGS = 'wrongPatterns';
const MOST_WRONG = 5;

export interface Account {
  username: string;
  password: string;
}

const store = () => phoneBridge()?.credentials;

export const hasPattern = (): boolean => ['true', '1'].includes(localStorage.getItem(IS_SET) ?? '');

export const isPattern = async (drawn: string): Promise<boolean> => (await store()?.read(PATTERN)) === drawn;

/**
 * Whether somebody proves with the pattern who he is. Few are simple enough to be drawn by heart, and a found phone could be
 * tried all day: after some wrong drawings in a row it is forgotten, and only the password helps.
 */
export async function provesPattern(drawn: string): Promise<boolean> {
  const wrong = Number(localStorage.getItem(WRONG_DRAWINGS) ?? 0) + 1;
  localStorage.setItem(WRONG_DRAWINGS, String(wrong));
  const isRight = await isPattern(drawn);
  if (isRight) localStorage.removeItem(WRONG_DRAWINGS);
  else if (wrong >= MOST_WRONG) await forgetGesture();
  return isRight;
}

/** False when this device has no place for it. */
export async function keepPattern(drawn: string): Promise<boolean> {
  const protectedStore = store();
  if (!protectedStore) return false;
  await protectedStore.write(PATTERN, drawn);
  localStorage.setItem(IS_SET, 'true');
  return true;
}

export async function keepAccount(account: Account): Promise<void> {
  // Whoever drew the pattern must not come into the account of the next user of this phone.
  const before = await read();
  if (before && before.username !== account.username) await forgetGesture();
  await store()?.write(ACCOUNT, JSON.stringify(account));
}

/** Only the app has a place for a pattern. */
export const canKeepPattern = (): boolean => Boolean(store());

/** Whether this is the password of the account that the phone keeps; nothing while it keeps none. */
export async function isKeptPassword(typed: string): Promise<boolean | undefined> {
  const account = await read();
  return account && account.password === typed;
}

/** The account that the pattern opens; nothing as long as no pattern or no account is kept. */
export const storedAccount = async (): Promise<Account | undefined> => (hasPattern() ? read() : undefined);

async function read(): Promise<Account | undefined> {
  const text = await store()?.read(ACCOUNT);
  return text ? (JSON.parse(text) as Account) : undefined;
}

/** The password never outlives the pattern. */
export async function forgetGesture(): Promise<void> {
  localStorage.removeItem(IS_SET);
  localStorage.removeItem(WRONG_DRAWINGS);
  await Promise.all([store()?.remove(PATTERN), store()?.remove(ACCOUNT)]);
}
