/** A list of organisations from whatever address a screen names. */
import { request } from '@/core/request';
import { defineModel } from '@/core/store';
import type { Organization } from '../types';

declare module '@/core/store' {
  interface Models {
    organizationList: {
      state: readonly Organization[];
      reducers: { updateList: { list: readonly Organization[] } };
      effects: { getOrganzations(action: { url: string }): Promise<void> };
    };
  }
}

/**
 * There is one list for all addresses, and updateList replaces it whole: what a second address
 * returns takes the place of the first.
 */
export default defineModel('organizationList', {
  state: [],
  reducers: { updateList: (_, { list }) => list },
  effects: {
    async getOrganzations({ url }, { dispatch }) {
      // The answer is taken as the bare list, without the envelope of code and data that other
      // access calls read.
      const list = await request<Organization[]>(url);
      // Anything but an array leaves the former list standing.
      if (Array.isArray(list)) dispatch({ type: 'organizationList/updateList', list });
    },
  },
});
