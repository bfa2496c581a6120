/** A list that was fetched for the forms. */
import { rowsOf } from '@/core/documents';
import { get } from '@/core/request';
import { defineModel } from '@/core/store';

type Parties = readonly unknown[];

declare module '@/core/store' {
  interface Models {
    'jsonSchemaForm-partyList': {
      state: Parties;
      reducers: { setList: { list: Parties } };
      effects: { getPartyList(payload: { url: string }): Promise<void> };
    };
  }
}

export default defineModel('jsonSchemaForm-partyList', {
  state: [],
  reducers: { setList: (_, { list }) => list },
  effects: {
    // The fetched rows replace the former list as a whole, as `setList` ignores the old state. If
    // the request fails, the dispatch is not reached, so the list from before stays.
    async getPartyList({ url }, { dispatch }) {
      await dispatch({ type: 'jsonSchemaForm-partyList/setList', list: rowsOf(await get(url)) });
    },
  },
});
