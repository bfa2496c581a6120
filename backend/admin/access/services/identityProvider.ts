/**
 * Stands in for the operator's identity provider: asks who it is and sends the browser back to the client with a ticket
 * that signs in once, within a minute.
 */

import { accountOf, verify } from '@backend/server/accounts';
import { Bytes, type Call, type Routes, type Store } from '@backend/server/contract';
import { newId } from '@backend/store/store';

const TICKETS = '_ticket';
/**
 * In milliseconds, because it is added to getTime below.
 */
const TICKET_LIVES = 60_000;

export const routes: Routes = {
  'GET /saml2-applogin': () => page(''),
  'GET /idp/startSSO.ping': () => page(''),
  'POST /saml2-applogin': async ({ raw, internals: { store }, now, response }: Call) => {
    // The form below posts its fields URL-encoded, so the raw body is read as search parameters.
    const typed = new URLSearchParams(raw.toString());
    const user = accountOf(store, typed.get('username'));
    const tried = { now: now(), accept: 'password' } as const;
    const verdict = await verify(store, user, typed.get('password') ?? '', tried);
    // A password that is about to expire still signs in. An invalid account gets the same words as
    // a wrong password, so the page doesn't tell which it was.
    if (user.valid === '0' || !['SUCCESS', 'PASSWORD_WILL_EXPIRED'].includes(verdict.result))
      return page('账户名或密码错误 / Wrong name or password');
    const ticket = newId();
    // The ticket is the id of its own record, so holderOf can find it directly. The record keeps
    // the moment when it ends, not the one when it was made.
    store.put(TICKETS, {
      id: ticket,
      content: { formData: { userId: user.id, until: now().getTime() + TICKET_LIVES } },
    });
    // Status 303 makes the browser follow with GET after its POST. The response is ended here, so
    // the handler returns nothing.
    response.writeHead(303, { location: `/?ssostr=${ticket}#/user/marbex` }).end();
  },
};

export const open = ['GET /saml2-applogin', 'GET /idp/startSSO.ping', 'POST /saml2-applogin'];

/** The id of the user for whom a ticket was made. */
export function holderOf(store: Store, ticket: string, now: Date): string | undefined {
  // An unknown ticket and an expired one both give undefined. A ticket made at moment t works up
  // to t + 59,999 ms and no longer at t + 60,000.
  const made = store.find(TICKETS, ticket)?.content.formData as { userId: string; until: number } | undefined;
  return made && made.until > now.getTime() ? made.userId : undefined;
}

/**
 * Looking up a ticket doesn't use it up: whoever accepts one has to call this as well, or it would
 * work again until its time is over.
 */
export const spend = (store: Store, ticket: string) => store.remove(TICKETS, [ticket]);

const page = (problem: string) =>
  new Bytes(
    `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>统一身份认证 / Single sign-on</title>
  <style>
    form { max-width: 20rem; margin: 15vh auto; padding: 0 1rem; font: 1rem sans-serif; display: grid; gap: 1rem }
    input, button { font: inherit; padding: .5rem }
    [role=alert] { color: #cf1322 }
  </style>
  <form method="post" action="/saml2-applogin">
    <h1>统一身份认证</h1>
    <p role="alert">${problem}</p>
    <label>账户名 / Account <input name="username" autofocus required></label>
    <label>密码 / Password <input name="password" type="password" required></label>
    <button>登录 / Sign in</button>
  </form>
</html>`,
    'text/html; charset=utf-8',
  );
