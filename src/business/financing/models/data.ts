/** Print data of waybills, and the account values of a contract that the financing screens take over. */
import { message } from '@/core/notices';
import { request, strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';
import { trStr } from '@/core/utilsI18n';

declare module '@/core/store' {
  interface Models {
    data: {
      state: { mainContract: unknown[]; loanList: unknown; flag: unknown };
      reducers: { getLend: { lendList: unknown } };
      effects: {
        /** Hands the waybills that were made to the printing service, which may answer the file of this print. */
        Text(of: { backInfo: { test: readonly object[] } }): Promise<{ data?: { id?: string } } | undefined>;
        getToValues(of: { contractId: string }): Promise<void>;
      };
    };
  }
}

export default defineModel('data', {
  state: { mainContract: [], loanList: [], flag: null },
  reducers: { getLend: (state, { lendList }) => ({ ...state, loanList: lendList }) },
  effects: {
    Text: ({ backInfo }) => strictRequest('/api/archive/daskj11', { method: 'POST', body: backInfo }),

    async getToValues({ contractId }, { dispatch }) {
      const path = `/api/contract/getContractAccount?contractId=${encodeURIComponent(contractId)}`;
      const reply = await request<{ code?: number }>(path, { method: 'POST', body: {} });
      const lendList = reply instanceof Response ? undefined : reply;
      if (lendList?.code === 200) message.success(trStr('重新取值成功', 'The values were taken anew'));
      else message.error(trStr('重新取值失败', 'The values could not be taken anew'));
      dispatch({ type: 'data/getLend', lendList });
    },
  },
});
