/*
 * Turns the risk conditions of a project into required kinds of documents, shows them for their
 * files, and looks for a missing one before the step is completed. The context gives the project,
 * the project its conditions, and these the kinds. The list and the check share the same kinds, so
 * both ask for the same proofs.
 */
import { keptBy } from '@/admin/templates';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { DocumentKinds } from '@/files/checklists/DocumentKinds';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { firstMissing } from '../dataList';
import { RISK_CONDITION } from '../records';
import { proofOf } from '../riskProofs';

/** Each condition of the project has its proof, files that belong to it, before money is paid out. */
export default function RiskProofUnit(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const project = context.value?.projectUniqueId as string | undefined;
  // Hooks must run in the same order at each render, so this one stands before the early returns,
  // though the project may still be undefined here.
  const conditions = useLookUp(project, async () => {
    // Where the conditions are stored; inside this function it hides the unit's place, which the
    // completion below needs.
    const place = await keptBy('projectRiskCondition', RISK_CONDITION);
    return strict.getDocuments({ ...place, condition: { projectUniqueId: project } });
  });
  if (!context.value) return <Unanswered {...context} />;
  if (project && !conditions.value) return <Unanswered {...conditions} />;
  // The key is the id of the condition, not its text, so two conditions with the same wording
  // still need a proof each.
  const kinds = (conditions.value ?? []).map(({ uniqueId, content }) => ({
    key: uniqueId,
    name: content.formData.condition ?? '',
    isRequired: true,
    condition: proofOf(uniqueId),
  }));
  return (
    <>
      {kinds.length ? (
        <DocumentKinds groups={[{ papers: kinds }]} isReadonly={isReadonly} />
      ) : (
        <Nothing>{trStr('该项目没有风控条件', 'The project has no risk conditions')}</Nothing>
      )}
      <CompleteStep
        place={place}
        check={async () => {
          const missing = await firstMissing(kinds);
          return missing && trStr(`请上传“${missing.name}”的落实证明`, `Please upload the proof of “${missing.name}”`);
        }}
      />
    </>
  );
}
