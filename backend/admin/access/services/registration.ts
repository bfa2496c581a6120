/**
 * Accounts that people ask for before anybody knows them. They wait apart from the users until an administrator opens
 * them, so that they grant nothing, take no name from anybody and tell nobody which accounts there are.
 */

import { hash } from '@backend/server/accounts';
import { bodyOf, decipherPassword, ids, pageOf, result, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import { weaknessIn } from '@/admin/access/passwordRules';
import { paths } from '@/core/paths';
import { strategyOf } from '../passwords';

export const callers = {
  [`POST ${paths.register}`]: 'everybody',
  [`GET ${paths.register}`]: 'everybody',
  others: ['user:add'],
} as const;

export const open = [`POST ${paths.register}`, `GET ${paths.register}`];

/** More than that wait for nobody who reads them. */
const MOST = 200;

const FIELDS = {
  username: /^[0-9a-zA-Z]{1,30}$/,
  name: /^.{1,50}$/,
  telno: /^1\d{10}$/,
  email: /^(\S{1,100}@\S{1,100})?$/,
};

export const routes: Routes = {
  // What the password has to be like: where the account will belong isn't known yet.
  [`GET ${paths.register}`]: ({ internals }: Call) => ok(strategyOf(internals.store, '')),
  [`POST ${paths.register}`]: (call: Call) => {
    const { store } = call.internals;
    const sent = bodyOf(call);
    const fields = Object.entries(FIELDS).map(([field, allowed]) => {
      const text = String(sent[field] ?? '').trim();
      if (!allowed.test(text)) throw unprocessable('注册信息不完整 / The registration is incomplete');
      return [field, text];
    });
    const password = decipherPassword(call, sent.password);
    const weakness = weaknessIn(strategyOf(store, ''), password);
    if (weakness) return result('FAILURE', undefined, weakness.join(' / '));
    if (store.all('_registration').length >= MOST) {
      return result(
        'FAILURE',
        undefined,
        '目前无法注册，请联系管理员 / Registration is closed, please contact the administrator',
      );
    }
    const formData = { ...Object.fromEntries(fields), password: hash(password), time: timeText(call.now()) };
    store.put('_registration', { content: { formData } });
    return { ...ok(), status: 'ok' };
  },

  [`GET ${paths.registrations}`]: (call: Call) => {
    const waiting = call.internals.store.all('_registration').map(({ id, content }) => {
      const { password: _, ...shown } = content.formData;
      return { ...shown, id };
    });
    return ok(pageOf(call, waiting));
  },
  [`DELETE ${paths.registrations}`]: (call: Call) => {
    call.internals.store.remove('_registration', ids(call));
    return ok();
  },
};

/** The password, hashed, that somebody has chosen when registering; the registration is over with that. */
export function takeRegistration(store: Store, id: unknown): string | undefined {
  const found = typeof id === 'string' ? store.find('_registration', id) : undefined;
  if (!found) return;
  store.remove('_registration', [found.id]);
  return String(found.content.formData.password);
}
