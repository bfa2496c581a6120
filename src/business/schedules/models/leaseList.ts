/** The leases that a screen has asked for, from an address of its own. */
import { request } from '@/core/request';
import { defineModel, dispatch } from '@/core/store';

type Rows = readonly unknown[];

export interface ListByAddress {
  state: Rows;
  reducers: { setList: { list: Rows } };
  effects: { getLeaseList(of: { url: string }): Promise<void> };
}

declare module '@/core/store' {
  interface Models {
    leaseList: ListByAddress;
  }
}

/** Two models hold such a list, each for its own screens. */
export const listByAddress = (keep: (list: Rows) => unknown) => ({
  state: [] as Rows,
  reducers: { setList: (_: Rows, { list }: { list: Rows }) => list },
  effects: {
    async getLeaseList({ url }: { url: string }): Promise<void> {
      const list = await request<unknown[]>(url);
      // After a failure, which the user was told of, the former ones stay.
      if (Array.isArray(list)) keep(list);
    },
  },
});

export default defineModel(
  'leaseList',
  listByAddress((list) => dispatch({ type: 'leaseList/setList', list })),
);
