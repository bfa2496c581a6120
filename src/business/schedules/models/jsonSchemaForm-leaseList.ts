/*
 * Registers listByAddress under a second name, with rows dispatched to its own setList, apart from
 * those of leaseList.
 */
import { defineModel, dispatch } from '@/core/store';
import { type ListByAddress, listByAddress } from './leaseList';

declare module '@/core/store' {
  interface Models {
    'jsonSchemaForm-leaseList': ListByAddress;
  }
}

export default defineModel(
  'jsonSchemaForm-leaseList',
  listByAddress((list) => dispatch({ type: 'jsonSchemaForm-leaseList/setList', list })),
);
