import { openStatement } from '@/business/statements';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { QueryList } from '@/lists/QueryList';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

/** The late charges of the contract as they stood when the customer asked to be let off. */
export default function WaiveDetailPage(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  const flowId = place.taskGuideData.processInstId;
  const waiver = useLookUp(flowId, async () => {
    const [first] = await strict.getDocuments({
      serviceName: 'archive',
      collectionName: 'lpc_waive_info',
      condition: { flowId },
    });
    return { createdTime: first?.createdTime ?? '' };
  });
  if (!context.value) return <Unanswered {...context} />;
  if (!waiver.value) return <Unanswered {...waiver} />;
  const { custId, contractId } = context.value;
  const { createdTime } = waiver.value;
  return (
    <QueryList
      queryCode="waiveDetail"
      serviceName="archive"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      refData={{ custId, contractId, createdTime }}
      offered={{
        appendDate: { custId, createdTime },
        openStatement: () => openStatement(String(custId), createdTime),
      }}
      {...guide}
      readonlyPage
      // The charges are counted anew: no earlier state of them is kept.
      disableHistoryData
    />
  );
}
