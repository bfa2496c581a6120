/*
 * Reads, adds, changes and deletes the types of contracts on the server. Reading is the one call
 * that names a field to keep its answer in; the others report success to the user, so a screen has
 * to read again to show what they changed.
 */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { ContractType } from '../packages';

const PATH = '/api/contractTypes';
/**
 * Encoded, so that the id stays a single segment of the path.
 */
const at = (id: string) => `${PATH}/${encodeURIComponent(id)}`;

const contractType = serviceModel('contractType', { list: [] as readonly ContractType[] }, ({ strict }) => ({
  apiGetAll: strict(() => strictRequest<readonly ContractType[]>(PATH), { keep: 'list' }),
  apiAdd: strict(
    ({ obj, once }: { obj: Omit<ContractType, 'id'>; once?: object }) =>
      strictRequest<ContractType>(PATH, { method: 'POST', body: obj, once }),
    { say: ['保存成功!', 'Saved'] },
  ),
  apiUpdate: strict(
    ({ obj }: { obj: ContractType }) => strictRequest<ContractType>(at(obj.id), { method: 'PUT', body: obj }),
    { say: ['修改成功', 'Changed'] },
  ),
  apiDelete: strict(({ id }: Pick<ContractType, 'id'>) => strictRequest<object>(at(id), { method: 'DELETE' }), {
    say: ['删除成功', 'Deleted'],
  }),
}));

declare module '@/core/store' {
  interface Models {
    contractType: ShapeOf<typeof contractType>;
  }
}
export default contractType;
