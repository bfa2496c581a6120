/** The files that the upload lists of forms and customers show. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { getFileList } from '../service';
import type { FileExample, FileRecord } from '../types';

const widgetuploadfiles = serviceModel('widgetuploadfiles', { filesList: [] as FileRecord[] }, ({ ask }) => ({
  apiGetFileList: ask(({ _data }: { _data: FileExample }) => getFileList(_data), { keep: 'filesList' }),
}));

declare module '@/core/store' {
  interface Models {
    widgetuploadfiles: ShapeOf<typeof widgetuploadfiles>;
  }
}
export default widgetuploadfiles;
