/*
 * Defines a store model whose `getType` posts for the account types, with `keep` naming `taskList`
 * as the place for the answer.
 */
import type { ParameterItem } from '@/admin/params/types';
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  taskList: ParameterItem[];
  flag: null;
}

/** What accounts of customers serve for. */
const custAccountType = serviceModel('custAccountType', { taskList: [], flag: null } as State, ({ ask }) => ({
  getType: ask(
    (_?: { callback?: (types: ParameterItem[]) => unknown }) =>
      strictRequest<ParameterItem[]>('/api/contract/custAccountType', { method: 'POST' }),
    { keep: 'taskList' },
  ),
}));

/**
 * Makes the model known to the store's types; its shape is derived from the definition, so the two
 * can't drift apart.
 */
declare module '@/core/store' {
  interface Models {
    custAccountType: ShapeOf<typeof custAccountType>;
  }
}

export default custAccountType;
