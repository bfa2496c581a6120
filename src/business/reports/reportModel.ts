/** What the models of reports have in common: a list that is read by a condition, and documents that go from it. */
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';

export interface Question {
  /** Passed on as it is; without one the last question is asked again. */
  queryCondition?: object;
}

export interface Deletion {
  id: string;
  serviceName: string;
  collectionName: string;
  isShowMessage?: boolean;
  callback?: () => unknown;
}

/** Asks below "/api/customer/", and remembers what for: after a deletion the same list is read, not everybody's. */
export function reader<D>(path: string, collectionName: string) {
  let last: object = {};
  return ({ queryCondition = last }: Question = {}): Promise<D[]> => {
    last = queryCondition;
    const address = `/api/customer/${path}?collectionName=${collectionName}`;
    return strictRequest<D[]>(address, { method: 'POST', body: queryCondition });
  };
}

/** Deletes a document and says so where `isTold` agrees; a failure is told in any case. */
export const remover = (isTold: (deletion: Deletion) => boolean) => async (deletion: Deletion) => {
  const { id, serviceName, collectionName } = deletion;
  await strict.deleteDocument({ id, serviceName, collectionName });
  if (isTold(deletion)) message.success(trStr('删除成功！', 'Deleted'));
  return true;
};

export const withList = {
  updateList: <S extends { list: unknown[] }>(state: S, { newList }: { newList: S['list'] }): S => ({
    ...state,
    list: newList,
  }),
};
