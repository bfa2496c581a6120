/** An amendment that changes the security goes on to those who write the guarantee contracts; others end with operations. */
import { strict } from '@/core/documents';
import type { UnitChecks } from '@/workflow/checks';
import { APPLICATION } from '../records';
import { updateFlowEnd } from './followUps';

/** Whether the security changes. */
export async function judgeGuaranteeIsEmpty({ applyId }: { applyId: string }): Promise<boolean> {
  const application = await strict.getDocumentByUniqueId({ ...APPLICATION, id: applyId });
  const changes = application?.content.formData.creditConditionChanges;
  return Array.isArray(changes) && changes.length > 0;
}

export const contractChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    const { applyId } = await context();
    if (operation.applicationDefinitionEntity.id !== 'endPZ' || !applyId) return undefined;
    const isChanged = await judgeGuaranteeIsEmpty({ applyId: String(applyId) });
    return { write: () => updateFlowEnd(work.processInstId, !isChanged) };
  },
};
