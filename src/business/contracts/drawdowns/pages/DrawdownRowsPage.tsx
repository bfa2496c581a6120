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
import { listFault, offersFor, rowsOfStep, supplementFault } from '../checks';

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
  const files = (
    <BusyButton
      type="link"
      size="small"
      onClick={() =>
        openContractFiles({ factorUniqueId: String(factorUniqueId), flag: 'DGHT', readonlyPage: isReadonly })
      }
    >
      {trStr('附件查看', 'Signed files')}
    </BusyButton>
  );
  const isComplete = async ({ state }: FormPageHandle) => {
    if (await isFilledIn(state.currentFormData as ContractList, String(contractListUniqueId))) return true;
    await reopen();
    return false;
  };
  const { returned } = place.taskGuideData;
  const isPlanChanged = isSealing && returned && context.value.rentcommitId === '1';
  return (
    <>
      <ContractRows
        place={place}
        context={context.value}
        code={isSealing ? 'contractSign' : isSupplement ? 'supplementList' : 'contractList'}
        shows={rowsOfStep(place.taskGuideData)}
        isSealing={isSealing}
        offers={isSealing ? undefined : () => offersFor(context.value ?? {})}
        extra={files}
        validate={(page: FormPageHandle) => {
          const fault = (isSupplement ? supplementFault : listFault)(page.getFormData() as ContractList);
          if (fault) message.error(trStr(...fault));
          return !fault;
        }}
        autoCompleteBusinessUnitWhenSave={isSealing ? true : isComplete}
      />
      {isPlanChanged && <ChangedPlan place={place} context={context.value} isReadonly={isReadonly} />}
    </>
  );
}

export const DrawdownContracts = (place: UnitPlace) => <DrawdownRows place={place} />;
export const DrawdownSigning = (place: UnitPlace) => <DrawdownRows place={place} isSealing />;
