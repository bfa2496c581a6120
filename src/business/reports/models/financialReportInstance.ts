/*
 * Reads the stored single-sheet reports into a list and deletes from them, with the list as the
 * next step after a deletion. The test given to remover looks at the collectionName of the call
 * and holds just for 'financialReportInstanceSuite'.
 */
import type { BusinessDocument } from '@/core/documents';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { reader, remover, withList } from '../reportModel';

interface State {
  list: BusinessDocument[];
}

/** Reports of a single sheet. */
const financialReportInstance = serviceModel(
  'financialReportInstance',
  { list: [] } as State,
  ({ strict, done }) => ({
    getList: strict(reader<BusinessDocument>('documents/conditions', 'financialReportInstance'), { keep: 'list' }),
    deleteInstance: done(
      remover(({ collectionName }) => collectionName === 'financialReportInstanceSuite'),
      { next: 'getList' },
    ),
  }),
  withList,
);

declare module '@/core/store' {
  interface Models {
    financialReportInstance: ShapeOf<typeof financialReportInstance>;
  }
}

export default financialReportInstance;
