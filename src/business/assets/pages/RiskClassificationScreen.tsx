/*
 * Lists the classified loans of one process and, in its first step, lets them be edited and the
 * step be completed. One flag decides between editing and reading, so the save button, the
 * selection and the completion button come and go together.
 */
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { RECOGNITIONS } from '../records';
import { RecognitionRows } from './RecognitionRows';

const FIRST = 'assetsRecognitionProcess_Act1';

/** The first step says how safe each asset is; later ones read it. */
export default function RiskClassificationScreen(place: UnitPlace) {
  const { isReadonly } = useUnit(place);
  const { processInstId, actDefId } = place.taskGuideData;
  const showSaveButton = actDefId === FIRST && !isReadonly;
  const findMissing = async () => {
    const all = await strict.getDocuments({ ...RECOGNITIONS, condition: { flowId: processInstId } });
    // Finds the first record whose riskResult is missing or empty and names its loan and customer.
    // With none open the function returns undefined, so there is no message.
    const open = all.find(({ content }) => !content.formData.riskResult)?.content.formData;
    return (
      open &&
      trStr(`请认定${open.custName}的借据${open.loanNum}`, `Please classify loan ${open.loanNum} of ${open.custName}`)
    );
  };
  return (
    <>
      <RecognitionRows procInstId={processInstId} showSaveButton={showSaveButton} hideSelection={!showSaveButton} />
      {showSaveButton && <CompleteStep place={place} check={findMissing} />}
    </>
  );
}
