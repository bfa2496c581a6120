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

/** What was only saved for later, or read anew, is to be looked at once more before its step counts as done. */
export const reopenUnlessRight =
  (place: UnitPlace, steps: readonly string[]) =>
  async ({ currentContent }: Pick<FormPageState, 'currentContent'>): Promise<void> => {
    if (!currentContent?.formData._isValidate) await reopenSteps(place, steps);
  };
