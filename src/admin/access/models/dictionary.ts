/** The dictionaries of the access service. Every effect resolves with the service's reply. */
import { defineModel } from '@/core/store';
import * as service from '../dictionary';

/**
 * Each of these functions takes a single object, so it can serve as an effect without a wrapper.
 */
const effects = {
  queryDict: service.queryDict,
  getDictById: service.getDictById,
  addDict: service.addDict,
  modifyDict: service.modifyDict,
  removeDict: service.removeDict,
  getDictDetailById: service.getDictDetailById,
  queryDictDetail: service.queryDictDetail,
  addDictDetail: service.addDictDetail,
  modifyDictDetail: service.modifyDictDetail,
  getDictdetail: service.getDictdetail,
  getRoleScope: service.getRoleScope,
};

declare module '@/core/store' {
  interface Models {
    dictionary: { state: object; reducers: object; effects: typeof effects };
  }
}

/**
 * The state stays empty: nothing is kept in the store, and a screen has a dictionary only from the
 * reply to its own call.
 */
export default defineModel('dictionary', { state: {}, reducers: {}, effects });
