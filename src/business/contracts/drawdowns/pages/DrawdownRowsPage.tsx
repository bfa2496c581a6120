/*
 * Shows the contract rows of a drawdown in two stages, choosing and sealing, which share one
 * component. The process context and the step decide which rows appear, whether files can be
 * changed and which kinds of contract are offered. The file openers are built once and reach the
 * rows twice, as form operations and as link buttons. Choosing checks the list on validation and
 * completes the unit once the rows are filled in; sealing completes it on saving and may add the
 * changed repayment plan below.
 */
import { pick } from 'lodash-es';
import { useMemo } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { offer } from '@/core/expressions';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { isFilledIn, securitiesOf } from '../../accessories/checks';
import { ContractRows } from '../../rows/ContractRows';
import { IN_SUPPLEMENT } from '../../rows/filing';
import type { ContractList } from '../../rows/records';
import { ChangedPlan } from '../ChangedPlan';
import { openContractFiles } from '../ContractFiles';
import { hiddenKinds, isPlanChanged, listFault, offersFor, rowsOfStep, supplementFault } from '../checks';

/**
 * The flag goes to openContractFiles, and the operation is the key under which the form finds the
 * opener.
 */
const SETS = [
  { flag: 'DGHT', operation: 'showFile', text: ['附件查看', 'Signed files'] },
  { flag: 'GZHT', operation: 'showFile1', text: ['买方附件', 'Files of the buyers'] },
] as const;

interface Props {
  place: UnitPlace;
  isSealing?: boolean;
}

/** The contracts of a drawdown, or of its supplementary agreement: which are to be signed, then how far each is. */
function DrawdownRows({ place, isSealing }: Props) {
  const { context, isReadonly, reopen } = useUnit(place);
  const { factorUniqueId, creditUniqueId, custId } = context.value ?? {};
  const isSupplement = place.taskGuideData.processDefinitionId === IN_SUPPLEMENT;
  // A supplementary agreement leaves them as they were signed.
  const areFilesKept = isReadonly || isSupplement;
  const { actDefId, processInstId } = place.taskGuideData;
  const opened = useMemo(
    () =>
      SETS.map(({ flag, ...set }) => {
        // Customer and process number are passed along at drawdown_Act5; at other steps the files
        // get no such labels.
        const labelled =
          actDefId === 'drawdown_Act5'
            ? { customer: custId as string | undefined, processNo: processInstId }
            : undefined;
        // Before the context arrives the id is the text "undefined", but nothing that could call
        // the opener is rendered until then, and the memo rebuilds it with the real id.
        const files = { factorUniqueId: String(factorUniqueId), readonlyPage: areFilesKept, flag, labelled };
        return { ...set, open: offer(() => openContractFiles(files)) };
      }),
    [factorUniqueId, areFilesKept, custId, actDefId, processInstId],
  );
  const operations = useMemo(
    () => Object.fromEntries(opened.map(({ operation, open }) => [operation, open])),
    [opened],
  );
  // Until this is answered, hiddenKinds gets undefined and hides none of the kinds 1 to 3. With an
  // answer of just kind 1, it hides 2 and 3.
  const secured = useLookUp(String(creditUniqueId ?? ''), () => securitiesOf(String(creditUniqueId ?? '')));
  const refData = useMemo(
    () => ({ readonlyPage: areFilesKept, ...hiddenKinds(secured.value) }),
    [areFilesKept, secured.value],
  );
  if (!context.value) return <Unanswered {...context} />;
  // Decides whether saving also completes the unit. If something is still to be filled in, the
  // unit is reopened before false is returned.
  const isComplete = async ({ state }: FormPageHandle) => {
    if (await isFilledIn(state.currentFormData as ContractList, state.auditFormData?.uniqueId ?? state.id)) return true;
    await reopen();
    return false;
  };
  return (
    <>
      <ContractRows
        place={place}
        context={context.value}
        code={isSealing ? 'contractSign' : 'contractList'}
        refData={refData}
        appendData={pick(context.value, 'creditUniqueId', 'factorUniqueId')}
        operations={operations}
        shows={rowsOfStep(place.taskGuideData)}
        isSealing={isSealing}
        offers={isSealing ? undefined : () => offersFor(context.value ?? {})}
        extra={opened.map(({ operation, text, open }) => (
          <BusyButton key={operation} type="link" size="small" onClick={open}>
            {trStr(text[0], text[1])}
          </BusyButton>
        ))}
        validate={(page: FormPageHandle) => {
          // A supplement must have at least one row ticked in selectSupp before the common checks
          // of the list apply.
          const fault = (isSupplement ? supplementFault : listFault)(page.getFormData() as ContractList);
          if (fault) message.error(trStr(...fault));
          return !fault;
        }}
        autoCompleteBusinessUnitWhenSave={isSealing ? true : isComplete}
      />
      {isSealing && isPlanChanged(place.taskGuideData, context.value) && (
        <ChangedPlan place={place} context={context.value} isReadonly={isReadonly} />
      )}
    </>
  );
}

export const DrawdownContracts = (place: UnitPlace) => <DrawdownRows place={place} />;
export const DrawdownSigning = (place: UnitPlace) => <DrawdownRows place={place} isSealing />;
