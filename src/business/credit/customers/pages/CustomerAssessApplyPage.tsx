/*
 * Shows the risk grade document of one customer in a workflow step, for the first grading as well
 * as the repeated one. The id in the unit's context decides between the stored document and a new
 * one that starts with the customer's id and name. Saving a new document writes its id back to the
 * context, so that later visits find it.
 */
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { businessDate } from '@/core/clock';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

const REPEATED = 'customerAssessApply_Act6';

/** How likely a customer launders money: the account manager grades it, and somebody else does so once more. */
export default function CustomerAssessApplyPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { creditUniqueId, custId, custName } = context.value;
  if (isReadonly && !creditUniqueId) {
    return <Nothing>{trStr('本流程还没有此单据', 'This process has no such document yet')}</Nothing>;
  }
  const isRepeated = place.taskGuideData.actDefId === REPEATED;
  const userId = signedInUser().currentUser?.id;
  // Each grading fills fields of its own, so the repeated one leaves the first evaluator and time
  // as they were.
  const assessed = isRepeated
    ? { reEvaluator: userId, reTime: businessDate() }
    : { evaluator: userId, time: businessDate() };
  const isDone = async ({ state }: FormPageHandle) => {
    // An id that is already in the context stays; a failed write rejects before the step is
    // reported as complete.
    if (!creditUniqueId) await setContext({ creditUniqueId: state.id });
    return true;
  };
  return (
    <SysDocument
      code="LaunderMoneyRiskGrade"
      serviceName="credit"
      id={creditUniqueId as string | undefined}
      initFormData={creditUniqueId ? undefined : { custId, custName }}
      appendData={isReadonly ? undefined : assessed}
      refData={{ isRepeated }}
      readonlyPage={isReadonly}
      autoCompleteBusinessUnitWhenSave={isDone}
      {...guide}
    />
  );
}
