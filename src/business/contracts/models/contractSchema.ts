/** Main contracts with what belongs to them, and the forms that they are made with. */
import { apiGetAll, type TemplateQuery } from '@/admin/templates';
import type { TemplateRecord } from '@/admin/templates/types';
import { hasRows, type ScheduleReply } from '@/business/schedules';
import type { BusinessDocument, SearchFactor } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { trStr } from '@/core/utilsI18n';

type Documents = readonly BusinessDocument[];

interface State {
  /**
   * Null means not read yet, which an empty list could not tell from a search that found nothing.
   */
  contractSchemaList: Documents | null;
  contractSchemaOne: BusinessDocument | null;
  subordinateContractList: Documents;
  /**
   * This list and the next come from the same `apiGetAll`. The condition that the caller gives is
   * what tells main forms from subordinate ones; nothing here checks it.
   */
  mainSchemaList: readonly TemplateRecord[];
  subSchemaList: readonly TemplateRecord[];
  assetsCollateralByUniqueIdList: Documents | null;
}

/**
 * `payload` is the body of the search as it stands, while `collectionName` goes into the address.
 */
interface Search {
  collectionName: string;
  payload?: { searchFactors?: readonly SearchFactor[] };
  callback?: () => void;
}

/**
 * Here `sortCondition` is the whole body of the request, in place of `payload`.
 */
interface ByExample extends Omit<Search, 'payload'> {
  sortCondition: object;
}

const state: State = {
  contractSchemaList: null,
  contractSchemaOne: null,
  subordinateContractList: [],
  mainSchemaList: [],
  subSchemaList: [],
  assetsCollateralByUniqueIdList: null,
};

/**
 * `query` ends up in the address and `body` in the request; without a query the path gets no
 * parameters.
 */
const post = <T>(path: string, body: unknown, query: object = {}) =>
  strictRequest<T>(withQuery(path, query), { method: 'POST', body });
/**
 * A caller that leaves out the body, as `selectContract` does for the subordinate contracts, sends
 * an empty object, which sets no conditions.
 */
const search = (collectionName: string, body: unknown = {}) =>
  post<Documents>('/api/contract/documents/conditions', body, { collectionName });

const contractSchema = serviceModel('contractSchema', state, ({ ask, strict, put }) => {
  // Has a name of its own because it is used twice: as the effect `getSubordinateContractList` and
  // within `selectContract`. Either way its answer lands in `subordinateContractList`.
  const subordinate = strict(({ collectionName, payload }: Search) => search(collectionName, payload), {
    keep: 'subordinateContractList',
  });
  // `deleteContract` names its documents twice: the ids `a` and `b` go as `a,b` in the address and
  // as a list in the body. An id must therefore contain no comma.
  return {
    getSubordinateContractList: subordinate,
    /** Main contracts, and beside them all that belongs to any. */
    selectContract: strict(
      async ({ selectBy }: { selectBy: object }) => {
        // Both searches run at the same time. The second answer isn't picked up here, since
        // `subordinate` keeps it itself. If either fails, `Promise.all` rejects and no main
        // contracts are returned.
        const [contracts] = await Promise.all([
          search('contract_main_info', selectBy),
          subordinate({ collectionName: 'contract_accessory_info' }),
        ]);
        // Returned so that `keep` can store them in `contractSchemaList`.
        return contracts;
      },
      { keep: 'contractSchemaList' },
    ),
    getContract: strict(
      ({ id, collectionName }: { id: string; collectionName: string }) =>
        strictRequest<BusinessDocument>(withQuery('/api/contract/document/id', { collectionName, id })),
      { keep: 'contractSchemaOne' },
    ),
    deleteContract: strict(
      ({ ids, collectionName }: { ids: readonly string[]; collectionName: string; callback?: () => void }) =>
        strictRequest<object>(withQuery('/api/contract/documents', { collectionName, ids: ids.join(',') }), {
          method: 'DELETE',
          body: { ids },
        }),
      { say: ['删除成功！', 'Deleted'] },
    ),
    getAssetsCollateralByUniqueId: strict(
      ({ collectionName, sortCondition }: ByExample) =>
        post<Documents>('/api/assets/documents/example', sortCondition, { collectionName }),
      { keep: 'assetsCollateralByUniqueIdList' },
    ),
    getMainContractSchema: strict((condition: TemplateQuery) => apiGetAll(condition), { keep: 'mainSchemaList' }),
    getSubContractSchema: strict((condition: TemplateQuery) => apiGetAll(condition), { keep: 'subSchemaList' }),
    getContractToRent: ask(async (params: object) => {
      // A reply can arrive and still hold no schedule, so `hasRows` and not the mere answer
      // decides which message the user sees.
      const schedule = await post<ScheduleReply>('/api/rent/createRentByParams', params);
      if (hasRows(schedule)) message.success(trStr('租金表生成成功！', 'The rent schedule was made!'));
      else message.error(trStr('租金表生成失败！', 'The rent schedule could not be made!'));
      // Goes back to the caller in both cases; who needs rows has to look for them again.
      return schedule;
    }),
    // Back to the null of the beginning, without a request, so that the contract read last is no
    // longer on hand.
    clearContractOne: async () => put({ contractSchemaOne: null }),
  };
});

declare module '@/core/store' {
  interface Models {
    contractSchema: ShapeOf<typeof contractSchema>;
  }
}
export default contractSchema;
