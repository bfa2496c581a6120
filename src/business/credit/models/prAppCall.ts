/** Asks the pricing engine what a priced limit earns on the firm's equity. */
import type { FormValues } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

export interface RoeReply {
  content?: {
    /** Without a result when there is no price. */
    Output?: { EtResult?: { ROE_RK?: number; CALC_ID?: string } };
    guarantorRating?: unknown;
    bestRating?: unknown;
  };
}

declare module '@/core/store' {
  interface Models {
    prAppCall: {
      state: { taskList: unknown; flag: unknown; loanList?: unknown };
      reducers: { setAll: { taskList: unknown }; getLend: { lendList: unknown }; getFlag: { rentFlag: unknown } };
      effects: {
        /** The callback has run when this resolves; it gets nothing when there was no answer. */
        creditRequest(of: { transObject: FormValues; callback?: (reply?: RoeReply) => void }): Promise<void>;
      };
    };
  }
}

export default defineModel('prAppCall', {
  state: { taskList: [], flag: null },
  reducers: {
    setAll: (state, { taskList }) => ({ ...state, taskList }),
    getLend: (state, { lendList }) => ({ ...state, loanList: lendList }),
    getFlag: (state, { rentFlag }) => ({ ...state, flag: rentFlag }),
  },
  effects: {
    async creditRequest({ transObject, callback }, { dispatch }) {
      const reply = await strictRequest<RoeReply>('/api/contract/prAppCall/creditRequest', {
        quiet: true,
        method: 'POST',
        body: transObject,
      }).catch(() => undefined);
      dispatch({ type: 'prAppCall/setAll', taskList: reply });
      callback?.(reply);
    },
  },
});
