/** Session tokens, signed by a key that never leaves the data folder. A user has one live session. */
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { newId } from '@backend/store/store';
import type { SessionValues } from '@/core/request/session';
import { findRecord, signedIn } from './access';
import { Refusal, refuse, type SignedIn, type Store } from './contract';

const MINUTE = 60_000;
const TOKEN_LIVES = 30 * MINUTE;
const IDLE_LIMIT = 30 * MINUTE;
/** A token that ran out may still be renewed while its user isn't idle for too long. */
const RENEWABLE_FOR = TOKEN_LIVES + IDLE_LIMIT;

interface Claims {
  /** The user and the session. */
  sub: string;
  sid: string;
  /** What the token is good for: requests, or either half of the pair that renews it. */
  use: 'session' | 'token' | 'refreshToken';
  exp: number;
}

interface Session {
  sid: string;
  until: number;
  since: number;
  organizationId: string;
}

export const sessionLost = () => new Refusal(401, refuse(401, '登录超时，请重新登录'));
const signedInElsewhere = () => new Refusal(401, refuse(401003, '账户已在其他地点登录'));

export class Sessions {
  readonly #store: Store;
  readonly #now: () => Date;
  readonly #key: Buffer;

  constructor(store: Store, now: () => Date) {
    this.#store = store;
    this.#now = now;
    const kept = store.find('_server', 'tokenKey')?.content.formData.value;
    const key = typeof kept === 'string' ? kept : randomBytes(32).toString('hex');
    if (!kept) store.put('_server', { id: 'tokenKey', content: { formData: { value: key } } });
    this.#key = Buffer.from(key, 'hex');
  }

  /** Whether the user is signed in at another place than the one that holds this token. */
  isElsewhere(userId: string, token: string | undefined): boolean {
    const session = this.#sessionOf(userId);
    return Boolean(session && session.until > this.#now().getTime() && this.#read(token)?.sid !== session.sid);
  }

  /** Starts a session, which ends the user's earlier one. */
  start(userId: string, organizationId: string): SessionValues {
    return this.#issue(userId, { sid: newId(), since: this.#now().getTime(), organizationId });
  }

  renew(token: string | undefined, refreshToken: string | undefined): SessionValues {
    const [one, other] = [this.#read(token), this.#read(refreshToken)];
    if (one?.use !== 'token' || other?.use !== 'refreshToken' || one.sid !== other.sid) throw sessionLost();
    return this.#issue(one.sub, this.#live(one));
  }

  end(userId: string): void {
    this.#store.remove('_session', [userId]);
  }

  workIn(userId: string, organizationId: string): void {
    const session = this.#sessionOf(userId);
    if (session) this.#keep(userId, { ...session, organizationId });
  }

  /** The user whom a request's token names. */
  userOf(token: string | undefined): SignedIn {
    const claims = this.#read(token);
    if (claims?.use !== 'session') throw sessionLost();
    const { organizationId } = this.#live(claims);
    const user = findRecord(this.#store, 'sys_user', claims.sub);
    if (!user || user.valid === '0') throw sessionLost();
    return signedIn(this.#store, user, organizationId);
  }

  #live({ sub, sid, exp }: Claims): Session {
    const session = this.#sessionOf(sub);
    if (!session) throw sessionLost();
    if (session.sid !== sid) throw signedInElsewhere();
    if (exp * 1000 <= this.#now().getTime()) throw sessionLost();
    return session;
  }

  #issue(userId: string, session: Omit<Session, 'until'>): SessionValues {
    const now = this.#now().getTime();
    this.#keep(userId, { ...session, until: now + TOKEN_LIVES });
    const sign = (use: Claims['use'], lives: number) =>
      this.#sign({ sub: userId, sid: session.sid, use, exp: Math.floor((now + lives) / 1000) });
    return {
      currentToken: sign('session', TOKEN_LIVES),
      token: sign('token', RENEWABLE_FOR),
      refreshToken: sign('refreshToken', RENEWABLE_FOR),
      timeInterval: IDLE_LIMIT,
    };
  }

  #sessionOf(userId: string): Session | undefined {
    return this.#store.find('_session', userId)?.content.formData as Session | undefined;
  }

  #keep(userId: string, session: Session): void {
    this.#store.put('_session', { id: userId, content: { formData: { ...session } } });
  }

  #sign(claims: Claims): string {
    const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');
    const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
    return `${content}.${this.#signature(content).toString('base64url')}`;
  }

  #signature(content: string): Buffer {
    return createHmac('sha256', this.#key).update(content).digest();
  }

  /** The claims of a token that was signed here, expired or not. */
  #read(token: string | undefined): Claims | undefined {
    const [head, claims, signature] = (token ?? '').split('.');
    if (!head || !claims || !signature) return undefined;
    const given = Buffer.from(signature, 'base64url');
    const expected = this.#signature(`${head}.${claims}`);
    if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined;
    return JSON.parse(Buffer.from(claims, 'base64url').toString()) as Claims;
  }
}
