/** The files of a process or document, for the steps that need some to be there. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { getFileList } from '../service';
import type { FileExample, FileRecord } from '../types';

interface Query {
  _data: FileExample;
  callback?: (files: FileRecord[]) => void;
}

const flowupload = serviceModel('flowupload', { filesList: [] as FileRecord[] }, ({ ask }) => ({
  /** Resolves with nothing, and calls nobody back, when the list could not be read. */
  apiGetFileList: ask(({ _data }: Query) => getFileList(_data), { keep: 'filesList' }),
}));

declare module '@/core/store' {
  interface Models {
    flowupload: ShapeOf<typeof flowupload>;
  }
}
export default flowupload;
