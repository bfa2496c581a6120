import { strict, where } from '@/core/documents';
import { tellFailure } from '@/core/request';
import type { FormPageHandle } from '@/engine/contract';
import { taskGuide } from '@/workflow/guide';
import { checkRelControlProhibiProhibited } from './customers/stoppedParties';
import { PROCESS } from './records';

/** The process counts as an application from then on, and whoever saves it learns of controllers that the firm gave up. */
export async function applicationSaved(form: FormPageHandle): Promise<boolean> {
  await strict.updateFields({
    ...PROCESS,
    searchFactors: where({ uniqueId: taskGuide.getProcInstId(form) }),
    fieldFactors: [{ fieldName: 'content.conclusion', fieldValue: 'application', fieldType: 'string' }],
  });
  checkRelControlProhibiProhibited(form.state.id).catch(tellFailure);
  return true;
}
