/*
 * Renders a drawdown's agreement as a form, with one component behind two exported pages. The
 * agreement record passed in supplies the form code, the context key that holds the document id,
 * and the check run on validation. The process context comes from useUnit, and until it has a
 * value the page shows Unanswered in place of the form.
 */
import { useMemo } from 'react';
import { Unanswered } from '@/components/lookUp';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { type Agreement, MASTER, SINGLE, sealHolders } from '../agreements';

/** An agreement of a drawdown: its text, and how its parties seal it. */
function AgreementPage({ place, agreement }: { place: UnitPlace; agreement: Agreement }) {
  const { context, isReadonly, guide } = useUnit(place);
  const { businessType = '', masterContractId: factorProtocolId } = context.value ?? {};
  // Memoized so that the form keeps the same object until the protocol or the business type
  // changes.
  const refData = useMemo(
    () => ({ factorProtocolId, wrapColumns: sealHolders(String(businessType)) }),
    [factorProtocolId, businessType],
  );
  // Stays below the hooks, which React needs to run in the same order on every render.
  if (!context.value) return <Unanswered {...context} />;
  return (
    <SysDocument
      code={agreement.form}
      serviceName="contract"
      id={context.value[agreement.document] as string | undefined}
      refData={refData}
      readonlyPage={isReadonly}
      validate={(page) => agreement.accepts(page, String(businessType))}
      autoCompleteBusinessUnitWhenSave
      {...guide}
    />
  );
}

export const MasterAgreement = (place: UnitPlace) => <AgreementPage place={place} agreement={MASTER} />;
export const SingleAgreement = (place: UnitPlace) => <AgreementPage place={place} agreement={SINGLE} />;
