/*
 * Keeps the provinces, the cities of one province and a copy of the current user for the account
 * settings. Effects ask `accountService` and put the answers into the state through the reducers.
 * A failed look-up of areas is stored as undefined instead of being thrown, which lets a screen
 * tell it from an empty list.
 */
import type { User } from '@/admin/access/types';
import { defineModel } from '@/core/store';
import * as service from '../accountService';

interface Counts {
  notifyCount?: number;
  unreadCount?: number;
}

declare module '@/core/store' {
  interface Models {
    accountSettings: {
      state: {
        currentUser: Partial<User> & Counts;
        /** Missing when they could not be read. */
        province?: readonly service.Area[];
        /** Those of the chosen province. */
        city?: readonly service.Area[];
        isLoading: boolean;
      };
      reducers: {
        saveCurrentUser: User | undefined;
        changeNotifyCount: { totalCount: number; unreadCount: number };
        setProvince: readonly service.Area[] | undefined;
        setCity: readonly service.Area[] | undefined;
        changeLoading: boolean;
      };
      effects: {
        fetch(): Promise<User[]>;
        fetchCurrent(): Promise<void>;
        fetchProvince(): Promise<void>;
        fetchCity(province: string): Promise<void>;
      };
    };
  }
}

/** Whose cities were asked for last: a late answer must not take their place. */
let asked = '';

export default defineModel('accountSettings', {
  state: { currentUser: {}, province: [], city: [], isLoading: false },
  reducers: {
    // Replaces the whole record, so counts set by `changeNotifyCount` are lost unless the answer
    // carries them; undefined empties it.
    saveCurrentUser: (state, user) => ({ ...state, currentUser: user ?? {} }),
    changeNotifyCount: (state, { totalCount, unreadCount }) => ({
      ...state,
      currentUser: { ...state.currentUser, notifyCount: totalCount, unreadCount },
    }),
    setProvince: (state, province) => ({ ...state, province }),
    setCity: (state, city) => ({ ...state, city }),
    changeLoading: (state, isLoading) => ({ ...state, isLoading }),
  },
  effects: {
    fetch: () => service.query(),
    // Failures are not caught here: they reach the caller, and the user stored before stays.
    async fetchCurrent(_, { dispatch }) {
      dispatch({ type: 'accountSettings/saveCurrentUser', payload: await service.queryCurrent() });
    },
    async fetchProvince(_, { dispatch }) {
      dispatch({ type: 'accountSettings/changeLoading', payload: true });
      // Since a failure becomes undefined, the steps below still run and `isLoading` is lowered
      // again.
      const province = await service.queryProvince().catch(() => undefined);
      dispatch({ type: 'accountSettings/setProvince', payload: province });
      dispatch({ type: 'accountSettings/changeLoading', payload: false });
    },
    async fetchCity(province, { dispatch }) {
      asked = province;
      // The former province's cities go at once, so that none of them can be chosen under the new
      // province.
      dispatch({ type: 'accountSettings/setCity', payload: undefined });
      const city = await service.queryCity(province).catch(() => undefined);
      // If A is asked for and then B, `asked` is B when A's late answer comes, and that answer is
      // dropped.
      if (asked === province) dispatch({ type: 'accountSettings/setCity', payload: city });
    },
  },
});
