/*
 * Shows the risk conditions of the project that the unit's context names, and lets the step be
 * completed once at least one of them is stored. The context comes first, then the project id out
 * of it; as long as either is lacking, neither the conditions nor the completion is offered. The
 * check reads the stored documents itself and doesn't go by what is on the screen.
 */
import { keptBy } from '@/admin/templates';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { completion } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { RiskConditions } from '../RiskConditions';
import { RISK_CONDITION } from '../records';

/** What has to be done before money is paid out on a project. */
export default function RiskConditionUnit(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const projectUniqueId = context.value.projectUniqueId as string | undefined;
  if (!projectUniqueId) return <Nothing>{trStr('请先维护项目信息', 'Please enter the project first')}</Nothing>;
  const complete = completion({
    place,
    async check() {
      const kept = await keptBy('projectRiskCondition', RISK_CONDITION);
      // The condition is spread in last, so the search stays with this project whatever the kept
      // place holds.
      const found = await strict.getDocuments({ ...kept, condition: { projectUniqueId } });
      return found.length ? undefined : trStr('未录入风控条件信息', 'No risk condition has been entered');
    },
    done: ['已完成', 'Complete'],
  });
  return (
    <RiskConditions projectUniqueId={projectUniqueId} isReadonly={isReadonly} guide={guide} onComplete={complete} />
  );
}
