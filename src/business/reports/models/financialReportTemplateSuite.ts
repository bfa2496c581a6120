/*
 * Keeps the list of template suites and names its read as the step after a deletion. The read goes
 * to a path of its own for report templates, not to the general one for documents, so the two
 * can't be swapped.
 */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { reader, remover, withList } from '../reportModel';
import type { Suite } from '../suites';

interface State {
  list: Suite[];
}

/** Suites that customers' reports begin with. */
const financialReportTemplateSuite = serviceModel(
  'financialReportTemplateSuite',
  { list: [] } as State,
  ({ strict, done }) => ({
    getList: strict(reader<Suite>('faReports/template/conditions', 'financialReportTemplateSuite'), { keep: 'list' }),
    deleteTemplate: done(
      remover(() => true),
      { next: 'getList' },
    ),
  }),
  withList,
);

declare module '@/core/store' {
  interface Models {
    financialReportTemplateSuite: ShapeOf<typeof financialReportTemplateSuite>;
  }
}

export default financialReportTemplateSuite;
