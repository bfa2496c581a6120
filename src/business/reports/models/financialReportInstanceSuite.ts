/*
 * Holds a list of report suites, read by conditions, and names that read as the step after a
 * deletion. The test given to remover compares with true itself, so another truthy isShowMessage
 * doesn't pass it.
 */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { reader, remover, withList } from '../reportModel';
import type { Suite } from '../suites';

interface State {
  list: Suite[];
}

/** The reports of the customer on show. */
const financialReportInstanceSuite = serviceModel(
  'financialReportInstanceSuite',
  { list: [] } as State,
  ({ strict, done }) => ({
    getList: strict(reader<Suite>('documents/conditions', 'financialReportInstanceSuite'), { keep: 'list' }),
    deleteInstance: done(
      remover(({ isShowMessage }) => isShowMessage === true),
      { next: 'getList' },
    ),
  }),
  withList,
);

declare module '@/core/store' {
  interface Models {
    financialReportInstanceSuite: ShapeOf<typeof financialReportInstanceSuite>;
  }
}

export default financialReportInstanceSuite;
