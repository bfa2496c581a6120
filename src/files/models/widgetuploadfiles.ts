/** The files that the upload lists of forms and customers show. */
import type { ShapeOf } from '@/core/store/serviceModel';
import { fileListModel } from '../fileListModel';

const widgetuploadfiles = fileListModel('widgetuploadfiles');

declare module '@/core/store' {
  interface Models {
    widgetuploadfiles: ShapeOf<typeof widgetuploadfiles>;
  }
}
export default widgetuploadfiles;
