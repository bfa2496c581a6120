/*
 * Reads one template record by its id for the store and names `template` as the place to keep it.
 * updateTemplate puts a record there without a request. The id is encoded, so its characters can't
 * add to the query.
 */
import type { TemplateRecord } from '@/admin/templates/types';
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  template?: TemplateRecord;
}

const templatepreview = serviceModel(
  'templatepreview',
  {} as State,
  ({ ask }) => ({
    getTemplate: ask(
      ({ templateId }: { templateId: string }) =>
        strictRequest<TemplateRecord>(`/0831/get?id=${encodeURIComponent(templateId)}`),
      { keep: 'template' },
    ),
  }),
  { updateTemplate: (state: State, { template }: { template: TemplateRecord }) => ({ ...state, template }) },
);

declare module '@/core/store' {
  interface Models {
    templatepreview: ShapeOf<typeof templatepreview>;
  }
}
export default templatepreview;
