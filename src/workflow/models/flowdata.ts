/** The stored configurations of start pages. */

import type { BusinessDocument } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

/**
 * Adds the model to the store's types, so that its state and actions are checked wherever they are
 * dispatched.
 */
declare module '@/core/store' {
  interface Models {
    flowdata: {
      state: { showList: BusinessDocument[] };
      reducers: { setAll: { showList: BusinessDocument[] } };
      effects: {
        /** `data` is the body of a query by conditions. */
        apiAll(action: { data: object }): Promise<void>;
        /**
         * `data` is the id of the document here, not a query body.
         */
        apiDelete(action: { data: string }): Promise<void>;
      };
    };
  }
}

const COLLECTION = 'collectionName=flow_data_config';

export default defineModel('flowdata', {
  state: { showList: [] },
  reducers: { setAll: (_, { showList }) => ({ showList }) },
  effects: {
    async apiAll({ data }, { dispatch }) {
      const path = `/api/archive/documents/conditions?${COLLECTION}`;
      // The answer replaces the whole list; if the request rejects, the former list stays.
      const showList = await strictRequest<BusinessDocument[]>(path, { method: 'POST', body: data });
      await dispatch({ type: 'flowdata/setAll', payload: { showList } });
    },
    async apiDelete({ data }, { dispatch }) {
      // Encoding keeps an id in one piece: 'a&b' is sent as 'a%26b' and can't start another
      // parameter.
      const path = `/api/archive/document?${COLLECTION}&id=${encodeURIComponent(data)}`;
      await strictRequest(path, { method: 'DELETE' });
      // Reloads with empty conditions, so those of an earlier `apiAll` no longer apply. A rejected
      // deletion doesn't get this far.
      await dispatch({ type: 'flowdata/apiAll', data: {} });
    },
  },
});
