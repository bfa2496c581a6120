/*
 * Keeps the list of sheet templates, read by conditions from the documents service, and names that
 * read as the step after a deletion. The test given to remover holds for every call, whatever its
 * arguments.
 */
import type { BusinessDocument } from '@/core/documents';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { reader, remover, withList } from '../reportModel';

interface State {
  list: BusinessDocument[];
}

/** Templates of single sheets. */
const financialReportTemplate = serviceModel(
  'financialReportTemplate',
  { list: [] } as State,
  ({ strict, done }) => ({
    getList: strict(reader<BusinessDocument>('documents/conditions', 'financialReportTemplate'), { keep: 'list' }),
    deleteTemplate: done(
      remover(() => true),
      { next: 'getList' },
    ),
  }),
  withList,
);

declare module '@/core/store' {
  interface Models {
    financialReportTemplate: ShapeOf<typeof financialReportTemplate>;
  }
}

export default financialReportTemplate;
