/** The leases that a screen has asked for, from an address of its own. */
import { request } from '@/core/request';
import { defineModel } from '@/core/store';

declare module '@/core/store' {
  interface Models {
    leaseList: {
      state: readonly unknown[];
      reducers: { setList: { list: readonly unknown[] } };
      effects: { getLeaseList(of: { url: string }): Promise<void> };
    };
  }
}

export default defineModel('leaseList', {
  state: [],
  reducers: { setList: (_, { list }) => list },
  effects: {
    async getLeaseList({ url }, { dispatch }) {
      const list = await request<unknown[]>(url);
      // After a failure, which the user was told of, the former ones stay.
      if (Array.isArray(list)) dispatch({ type: 'leaseList/setList', list });
    },
  },
});
