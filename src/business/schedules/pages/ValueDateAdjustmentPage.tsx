import { QueryList } from '@/lists/QueryList';
import { withFiles, wrapValueDateColumns } from '../valueDates';

/** Special value dates of customers, each with the files that support it. */
export default function ValueDateAdjustmentPage() {
  return (
    <QueryList
      queryCode="valueDateAdjustmentQuery"
      code="valueDateAdjustment"
      serviceName="contract"
      appendData={{ state: '1' }}
      wrapColumns={wrapValueDateColumns}
      afterQuery={withFiles}
      noRemoveButton
      hideSelection
      hideOperationColumn
    />
  );
}
