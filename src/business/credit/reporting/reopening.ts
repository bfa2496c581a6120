import type { FormPageState } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import type { LimitDocument } from '../records';
import { limitStateOf, WRITTEN_STEPS } from './records';

/** What the same task has written about a limit is to be looked at again once the limit, or its amendment, has changed. */
export async function reopenWritten(
  place: UnitPlace,
  before: readonly LimitDocument[],
  { id, currentFormData }: Pick<FormPageState, 'id' | 'currentFormData'>,
): Promise<void> {
  const limit = before.find((one) => one.id === id);
  if (limit && limitStateOf(limit.content.formData) === limitStateOf(currentFormData)) return;
  await reopenSteps(place, WRITTEN_STEPS);
}
