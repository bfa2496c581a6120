import type { UnitPlace } from '@/workflow/records';
import { RecognitionRows } from './RecognitionRows';

/** The assets that have come into another class since the last quarter. */
export default function RecognitionChangesPage({ taskGuideData }: UnitPlace) {
  return <RecognitionRows procInstId={taskGuideData.processInstId} isChangedOnly hideSelection />;
}
