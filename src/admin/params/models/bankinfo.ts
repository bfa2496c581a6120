/*
 * Keeps the list of banks in the store and carries out its reads and changes. All four effects
 * expect a list as the answer and keep it as bankList, so adding, deleting and searching replace
 * what was there; after a search only the matches remain.
 */
import { strictData } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

export interface Bank {
  id: string;
  name: string;
  code?: string;
  landline?: string;
  address?: string;
}

const PATH = '/api/param/bank';

/**
 * Names and ids are encoded since each must stay one path segment: "A/B" goes out as "A%2FB".
 */
const bankinfo = serviceModel('bankinfo', { bankList: [] as Bank[] }, ({ strict }) => ({
  apiBankAll: strict(() => strictData<Bank[]>(PATH), { keep: 'bankList' }),
  apiAdd: strict(
    ({ newBank }: { newBank: Omit<Bank, 'id'> }) => strictData<Bank[]>(PATH, { method: 'POST', body: newBank }),
    { keep: 'bankList', say: ['保存成功!', 'Saved'] },
  ),
  apiDelete: strict(
    ({ deleteId }: { deleteId: string }) =>
      strictData<Bank[]>(`${PATH}/${encodeURIComponent(deleteId)}`, {
        method: 'DELETE',
        body: { id: deleteId },
      }),
    { keep: 'bankList', say: ['删除成功！', 'Deleted'] },
  ),
  apiFind: strict(
    ({ queryName }: { queryName: string }) =>
      strictData<Bank[]>(`${PATH}/condition/${encodeURIComponent(queryName)}`, {
        method: 'POST',
        body: { name: queryName },
      }),
    { keep: 'bankList' },
  ),
}));

declare module '@/core/store' {
  interface Models {
    bankinfo: ShapeOf<typeof bankinfo>;
  }
}

export default bankinfo;
