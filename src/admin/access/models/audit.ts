/** The logs of the access service and its cache. Every effect resolves with the service's reply. */
import { codeConstants } from '@/core/constant';
import { defineModel } from '@/core/store';
import * as service from '../LogService';

declare module '@/core/store' {
  interface Models {
    audit: {
      state: object;
      reducers: object;
      effects: {
        /** False unless the service answered with a summary. */
        getauditlist(): Promise<Awaited<ReturnType<typeof service.getauditlist>> | false>;
        getPageList: typeof service.getPageList;
        getLoginListPage: typeof service.getLoginListPage;
        getCachePageLIst: typeof service.getCachePageLIst;
        deleteCacheAll: typeof service.deleteCacheAll;
      };
    };
  }
}

export default defineModel('audit', {
  state: {},
  reducers: {},
  effects: {
    async getauditlist() {
      const reply = await service.getauditlist({});
      return reply?.code === codeConstants.SUCCESS.code && reply;
    },
    getPageList: (query) => service.getPageList(query),
    getLoginListPage: (query) => service.getLoginListPage(query),
    getCachePageLIst: (query) => service.getCachePageLIst(query),
    deleteCacheAll: () => service.deleteCacheAll(),
  },
});
