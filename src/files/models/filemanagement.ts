/** The types of files that the file service knows. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

export interface FileType {
  /** The server's; a new one has none yet. */
  id?: string;
  name: string;
  code: string;
  /** Extensions, joined by commas; all when empty. */
  allowType?: string;
  remark?: string;
}

const call = <T>(name: string, body: unknown) => strictRequest<T>(`/api/webfs/${name}`, { method: 'POST', body });

const save = (fileType: FileType) => call('saveFileTypeBaseInfo', fileType);
const SAVED = { next: 'apiAll', say: ['保存成功', 'Saved'] } as const;

const filemanagement = serviceModel('filemanagement', { filesList: [] as FileType[] }, ({ done, strict }) => ({
  apiAll: done(
    ({ _data = { data: {} } }: { _data?: object } = {}) => call<FileType[]>('getFileTypeManagerList', _data),
    { keep: 'filesList' },
  ),
  apiAdd: strict(save, SAVED),
  apiEdit: strict(save, SAVED),
  apiDelete: done((fileTypes: readonly FileType[]) => call('deleteFileTypeManagerList', fileTypes), {
    next: 'apiAll',
    say: ['删除成功', 'Deleted'],
  }),
}));

declare module '@/core/store' {
  interface Models {
    filemanagement: ShapeOf<typeof filemanagement>;
  }
}
export default filemanagement;
