/*
 * Shows the sealing parties of an instalment schedule above the rows of its file. When the form
 * loads or its data is created, its parties are copied into state, from which the ways of sealing
 * for the rows are derived. Saving goes through accepts, which checks the seals, fills in the
 * licenses and, at the sealing step, also judges the kinds of signature.
 */
import { useMemo, useState } from 'react';
import { Unanswered } from '@/components/lookUp';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { sealHolders } from '../../drawdowns/agreements';
import { ContractRows } from '../../rows/ContractRows';
import {
  checkFactorSealMethod,
  type ElectronicSeal,
  fillSealPartyLicenses,
  judgeSignatureType,
  rejectSsSignatureType,
  type SealParty,
  waysOfSealing,
} from '../../signing/sealRules';

/**
 * At this step the file rows are in sealing mode and get the ways of sealing; at others the
 * parties are merely settled.
 */
const SEALING = 'gradationDeliverApprovall_Act3';

interface Seals {
  signatureList?: SealParty[];
  electronicSignatureList?: ElectronicSeal[];
}

/** Who seals an instalment schedule, and how; at the last step its text is sealed in that way. */
export default function InstalmentScheduleSignPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const businessType = String(context.value?.businessType ?? '');
  // Held here because the form and the rows below it are siblings, and the rows need what the form
  // has loaded.
  const [parties, setParties] = useState<readonly SealParty[]>([]);
  const refData = useMemo(() => ({ wrapColumns: sealHolders(businessType) }), [businessType]);
  const ways = useMemo(() => waysOfSealing(parties), [parties]);
  if (!context.value) return <Unanswered {...context} />;
  const isSealing = place.taskGuideData.actDefId === SEALING;

  const accepts = async (page: FormPageHandle): Promise<boolean> => {
    const { signatureList = [], electronicSignatureList = [] } = page.getFormData() as Seals;
    // The second check isn't run if the first one fails, and the form is left as it was.
    if (!checkFactorSealMethod(signatureList) || !rejectSsSignatureType(electronicSignatureList)) return false;
    // The licenses are filled into copies, so the form's own rows change only through
    // formChangeHandler below.
    const filled = signatureList.map((party) => ({ ...party }));
    await fillSealPartyLicenses(filled, businessType);
    page.formChangeHandler({ signatureList: filled });
    // Before the sealing step the form is accepted at this point, without judging the signatures.
    return !isSealing || judgeSignatureType({ signatureList, electronicSignatureList });
  };
  // A form without a list counts as having no parties.
  const take = ({ signatureList = [] }: Seals) => setParties(signatureList);
  return (
    <>
      <SysDocument
        code="instalmentSeals"
        serviceName="contract"
        id={context.value.invoiceUniqueId as string}
        refData={refData}
        readonlyPage={isReadonly}
        validate={accepts}
        onLoaded={(page) => take(page.getFormData())}
        onDataCreate={({ currentFormData }) => take(currentFormData)}
        autoCompleteBusinessUnitWhenSave
        {...guide}
      />
      <ContractRows
        place={place}
        context={context.value}
        code="instalmentFile"
        isSealing={isSealing}
        ways={isSealing ? ways : undefined}
      />
    </>
  );
}
