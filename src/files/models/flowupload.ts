/** The files of a process or document, for the steps that need some to be there. */
import type { ShapeOf } from '@/core/store/serviceModel';
import { fileListModel } from '../fileListModel';

const flowupload = fileListModel('flowupload');

declare module '@/core/store' {
  interface Models {
    flowupload: ShapeOf<typeof flowupload>;
  }
}
export default flowupload;
