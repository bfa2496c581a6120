import { taskGuide } from '../guide';
import { isComplete, type UnitPlace } from '../records';

/** Reopens steps of the same task, by their `applicationDefinitionId`, that were complete for the former values only. */
export async function reopenSteps(place: UnitPlace, steps: readonly string[]): Promise<void> {
  for (const unit of place.taskGuideData.businessUnitEntitys) {
    if (!steps.includes(unit.applicationDefinitionId) || !isComplete(unit)) continue;
    await taskGuide.startBusinessUnit({ props: place }, { taskGuideContextId: unit.contextId });
  }
}
