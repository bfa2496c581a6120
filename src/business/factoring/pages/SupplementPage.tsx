/*
 * Edits the supplement of a contract beside its terms and plan, with the released contract as the
 * state to compare against. Completing on save runs in a fixed order: build the plan if the terms
 * call for it, refresh the view, check the seller. If the plan or the seller fails, the unit is
 * reopened.
 */
import { useMemo, useState } from 'react';
import { reportBesideBasics } from '@/business/credit';
import { createRentBL } from '@/business/schedules';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { type DocumentContent, strict } from '@/core/documents';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { changesPlan, supplemented } from '../acceptance';
import { isSellerKnown } from '../sellers';
import { TermsWithPlan } from '../TermsWithPlan';

const STAGE = '37';
const CONTRACTS = { collectionName: 'contract_main_info', serviceName: 'contract' } as const;

/** What a supplementary agreement changes in a factoring contract in force. With its terms its plan changes, too. */
export default function SupplementPage(place: UnitPlace) {
  const { context, isReadonly, guide, reopen } = useUnit(place);
  const [saved, setSaved] = useState(0);
  // A missing id becomes the empty text, not "undefined", and the look-up below turns that into no
  // key at all.
  const id = String(context.value?.factorUniqueId ?? '');
  const limitId = context.value?.LimitUniqueId as string | undefined;
  // Keeps the same refData across renders, such as the one that setSaved causes, until the limit
  // changes.
  const refData = useMemo(() => reportBesideBasics(limitId), [limitId]);
  const inForce = useLookUp(id || undefined, () => strict.getReleasedDocumentByUniqueId({ ...CONTRACTS, id }));
  if (!context.value) return <Unanswered {...context} />;
  if (!inForce.value) return <Unanswered {...inForce} />;
  const before = inForce.value.content.formData;

  const isComplete = async ({ state: { currentFormData: now } }: FormPageHandle) => {
    const flow = { quotationId: id, collectionName: CONTRACTS.collectionName, flowType: STAGE };
    // createRentBL runs only if the plan is affected; unchanged terms count as planned.
    const isPlanned = !changesPlan(before, now) || (await createRentBL(flow));
    // Counts up even if no plan could be built, so TermsWithPlan gets a new version either way.
    setSaved((times) => times + 1);
    const isKnown = isPlanned && (await isSellerKnown(now.sellerId));
    if (!isKnown) await reopen();
    return isKnown;
  };
  return (
    <TermsWithPlan factorUniqueId={id} guide={guide} version={saved} hasPlan isReadonly title={['合同', 'Contract']}>
      <SysDocument
        code="factorSupplement"
        serviceName="contract"
        id={id}
        refData={refData}
        readonlyPage={isReadonly}
        wrapContent={withAmounts}
        autoCompleteBusinessUnitWhenSave={isComplete}
        {...guide}
      />
    </TermsWithPlan>
  );
}

const withAmounts = ({ formData, ...content }: DocumentContent): DocumentContent => ({
  ...content,
  formData: supplemented(formData),
});
