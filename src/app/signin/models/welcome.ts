/*
 * Signs in with a password or ticket and, on success, loads the rights, stores the user and opens
 * the welcome page. A refused sign-in resolves with the server's reply, while a failure in the
 * later steps ends the new session and rejects.
 */
import type { User } from '@/admin/access/types';
import { codeConstants } from '@/core/constant';
import { type Envelope, RequestFailure } from '@/core/request';
import { replaceRoute } from '@/core/routing/navigation';
import { defineModel } from '@/core/store';
import { loadRights } from '@/user';
import { orNoSession } from '../passage';
import { isAllowLogin, login } from '../service';
import type { SignInValues } from './login';

declare module '@/core/store' {
  interface Models {
    welcome: {
      state: object;
      reducers: object;
      effects: {
        /** Signs in and opens the welcome page, without the choice of an organisation. */
        login(values: SignInValues): Promise<Envelope<User>>;
      };
    };
  }
}

export default defineModel('welcome', {
  state: {},
  reducers: {},
  effects: {
    async login(values, { dispatch }) {
      const reply = await login(values);
      if (reply.code !== codeConstants.SUCCESS.code) return reply;
      await orNoSession(values.username, async () => {
        // Thrown, so that `orNoSession` ends the session and the caller gets a rejection instead
        // of a successful reply.
        if (!(await isAllowLogin(values))) throw new RequestFailure('forbidden');
        // Loaded before the user is stored, so a failure here leaves the store and the route as
        // they were.
        await loadRights();
        dispatch({ type: 'user/saveCurrentUser', payload: reply });
        replaceRoute('/welcome');
      });
      return reply;
    },
  },
});
