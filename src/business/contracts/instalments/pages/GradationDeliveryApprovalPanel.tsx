/*
 * Shows the instalment schedule named by the process context as a form, and passes it reference
 * data built from the limit. Until the context has a value, Unanswered takes the form's place.
 */
import { useMemo } from 'react';
import { reportBesideBasics } from '@/business/credit';
import { Unanswered } from '@/components/lookUp';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

/** The instalments of a factoring contract, with the report on which its limit was granted. */
export default function GradationDeliveryApprovalPanel(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const limitId = context.value?.LimitUniqueId as string | undefined;
  // Runs before the context is there too, with an undefined id, and again once the id is known.
  const refData = useMemo(() => reportBesideBasics(limitId), [limitId]);
  if (!context.value) return <Unanswered {...context} />;
  return (
    <SysDocument
      code="instalmentSchedule"
      serviceName="contract"
      id={context.value.invoiceUniqueId as string}
      refData={refData}
      readonlyPage={isReadonly}
      autoCompleteBusinessUnitWhenSave
      {...guide}
    />
  );
}
