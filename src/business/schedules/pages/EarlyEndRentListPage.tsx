import { useMemo } from 'react';
import { Unanswered } from '@/components/lookUp';
import { useHandedPage } from '@/engine/handed';
import { QueryList } from '@/lists/QueryList';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

/** What falls due on the contract that a process is about. */
export default function EarlyEndRentListPage(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  const contractId = context.value?.contractId;
  const _page = useHandedPage({ contractId });
  const refData = useMemo(() => ({ contractId, _page }), [contractId, _page]);
  if (!context.value) return <Unanswered {...context} />;
  return (
    <QueryList
      queryCode="earlyEndQueryRentTable1"
      serviceName="rent"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      refData={refData}
      {...guide}
      readonlyPage
      // Money comes in meanwhile: no earlier state of the rents is kept.
      disableHistoryData
    />
  );
}
