import { Unanswered } from '@/components/lookUp';
import { idsIn } from '@/core/values';
import { QueryList } from '@/lists/QueryList';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

/** The projects of the customers whom a check after the payout is about, with their documents. */
export default function AfterRentProjectList(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  return (
    <QueryList
      queryCode="afterRentProjectListWithDocumentList"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      offered={{ custIds: idsIn(context.value.custId) }}
      {...guide}
      readonlyPage
      disableHistoryData
    />
  );
}
