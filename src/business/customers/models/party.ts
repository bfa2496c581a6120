/** Parties from wherever an action says. */
import { strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

type Parties = readonly object[];

declare module '@/core/store' {
  interface Models {
    party: {
      state: Parties;
      reducers: { updateState: Parties };
      effects: { getPartyList(from: { url: string }): Promise<void> };
    };
  }
}

/**
 * `updateState` replaces the whole list: parties read from an earlier address aren't merged with
 * the new ones.
 */
export default defineModel('party', {
  state: [],
  reducers: { updateState: (_, parties) => parties },
  effects: {
    // If the request rejects, nothing is dispatched and the list read before stays.
    async getPartyList({ url }, { dispatch }) {
      dispatch({ type: 'party/updateState', payload: await strictRequest<Parties>(url) });
    },
  },
});
