import { BusyButton } from '@/components/BusyButton';
import { Unanswered } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { isFilledIn } from '../../accessories/checks';
import { ContractRows } from '../../rows/ContractRows';
import { IN_SUPPLEMENT } from '../../rows/filing';
import type { ContractList } from '../../rows/records';
import { ChangedPlan } from '../ChangedPlan';
import { openContractFiles } from '../ContractFiles';
import { isPlanChanged, listFault, offersFor, rowsOfStep, supplementFault } from '../checks';

const SETS = [
  { flag: 'DGHT', text: ['附件查看', 'Signed files'] },
  { flag: 'GZHT', text: ['买方附件', 'Files of the buyers'] },
] as const;

interface Props {
  place: UnitPlace;
  isSealing?: boolean;
}

/** The contracts of a drawdown, or of its supplementary agreement: which are to be signed, then how far each is. */
function DrawdownRows({ place, isSealing }: Props) {
  const { context, isReadonly, reopen } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { contractListUniqueId, factorUniqueId } = context.value;
  const isSupplement = place.taskGuideData.processDefinitionId === IN_SUPPLEMENT;
  // A supplementary agreement leaves them as they were signed.
  const files = {
    factorUniqueId: String(factorUniqueId),
    readonlyPage: isReadonly || isSupplement,
  };
  const isComplete = async ({ state }: FormPageHandle) => {
    if (await isFilledIn(state.currentFormData as ContractList, String(contractListUniqueId))) return true;
    await reopen();
    return false;
  };
  return (
    <>
      <ContractRows
        place={place}
        context={context.value}
        code={isSealing ? 'contractSign' : isSupplement ? 'supplementList' : 'contractList'}
        shows={rowsOfStep(place.taskGuideData)}
        isSealing={isSealing}
        offers={isSealing ? undefined : () => offersFor(context.value ?? {})}
        extra={SETS.map(({ flag, text }) => (
          <BusyButton key={flag} type="link" size="small" onClick={() => openContractFiles({ ...files, flag })}>
            {trStr(text[0], text[1])}
          </BusyButton>
        ))}
        validate={(page: FormPageHandle) => {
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
