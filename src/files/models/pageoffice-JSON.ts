/** The templates of office documents, found by example. */
import type { TemplateRecord } from '@/admin/templates/types';
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

/**
 * The example is sent as the request body just as the caller gives it, and the templates found go
 * to `showList`, which is empty until then.
 */
const templates = serviceModel('pageoffice-JSON', { showList: [] as TemplateRecord[] }, ({ done }) => ({
  apiAll: done(
    ({ data }: { data: object }) =>
      strictRequest<TemplateRecord[]>('/api/archive/schemas/example', { method: 'POST', body: data }),
    { keep: 'showList' },
  ),
}));

/**
 * Makes the model known to the store's types under its namespace.
 */
declare module '@/core/store' {
  interface Models {
    'pageoffice-JSON': ShapeOf<typeof templates>;
  }
}
export default templates;
