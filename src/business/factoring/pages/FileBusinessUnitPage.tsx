/*
 * Shows a tab for each planned payment of the contract that the unit's context names, with the
 * conditions stored for that contract and payment below it. Only the payment that nextPayment
 * picks can be edited. Completing the step checks that same payment, whichever tab is open.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { getFileList } from '@/files/service';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { nextPayment, planOf } from '../paymentPlan';

/** What has to be fulfilled before each payment of a contract that is paid in several, with the proofs. */
export default function FileBusinessUnitPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const contractId = context.value?.factorUniqueId as string | undefined;
  const plan = useLookUp(contractId, () => planOf(contractId));
  const [open, setOpen] = useState<string>();
  // Tested only once the context is there, as a missing id means nothing before that.
  if (context.value && !contractId) {
    return <Nothing>{trStr('请先选择保理合同', 'Please choose the factoring contract first')}</Nothing>;
  }
  if (!plan.value) return <Unanswered {...(context.hasFailed ? context : plan)} />;
  // A payment due today still counts as next. Once all days have passed the last payment stays
  // next, so only an empty plan gives undefined.
  const next = nextPayment(plan.value);
  if (!next) return <Nothing>{trStr('该合同没有付款计划', 'The contract has no payment plan')}</Nothing>;

  // Until a tab is chosen the page follows the next payment.
  const shown = open ?? next.id;
  // missingOf searches by the same two fields, so their names have to stay in step with it.
  const own = { contractId, paymentId: shown };
  return (
    <>
      <PageTabs
        isInBody
        open={shown}
        onOpen={setOpen}
        tabs={plan.value.map(({ id, payAmount }, at) => ({
          key: id,
          text: `${trStr(`第${at + 1}次付款`, `Payment ${at + 1}`)} ${formatAmount(payAmount)}`,
        }))}
      />
      <SysDocument
        key={shown}
        code="paymentRiskCondition"
        serviceName="contract"
        condition={own}
        appendData={own}
        readonlyPage={isReadonly || shown !== next.id}
        {...guide}
      />
      <CompleteStep place={place} check={() => missingOf(contractId, next.id)} />
    </>
  );
}

/**
 * Gives the first thing that is missing, or undefined when the step can be completed.
 */
async function missingOf(contractId: string | undefined, paymentId: string): Promise<string | undefined> {
  const place = { serviceName: 'contract', collectionName: 'factor_risk_condition' };
  const [condition] = await strict.getDocuments({ ...place, condition: { contractId, paymentId } });
  if (!condition) return trStr('请先保存本次付款的风险条件', 'Please save the conditions of this payment first');
  if (condition.content.formData.isFulfilled !== '1') {
    return trStr('本次付款的风险条件尚未满足', 'The conditions of this payment are not fulfilled yet');
  }
  // The proofs hang on the id of the conditions document, which is why that has to be saved first.
  const proofs = await getFileList({ content: { formData: { flowID: condition.uniqueId } } });
  return proofs.length ? undefined : trStr('请上传本次付款的证明文件', 'Please upload the proof for this payment');
}
