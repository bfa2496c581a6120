import { QueryList } from '@/lists/QueryList';
import type { UnitPlace } from '@/workflow/records';

/** How much of what is lent stands in each class. */
export default function RecognitionSummaryPage({ taskGuideData }: UnitPlace) {
  return (
    <QueryList
      queryCode="fiveClassSelection"
      refData={{ procInstId: taskGuideData.processInstId }}
      hideSelection
      noAddButton
      noRemoveButton
    />
  );
}
