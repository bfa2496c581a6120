import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { isFilledIn, offersOf } from '../../accessories/checks';
import { ContractRows } from '../../rows/ContractRows';
import { type ContractList, LIST } from '../../rows/records';

/**
 * The contracts that an amendment changes: the agreement that each party has signed anew, and what secures the limit from now
 * on. They follow from the request; others can be added, such as those of guarantors who agree to more time.
 */
export default function PostLoanContractListPage(place: UnitPlace) {
  const { context, isReadonly, reopen } = useUnit(place);
  const listId = String(context.value?.contractListUniqueId ?? '');
  const list = useLookUp(context.value && listId, () => currentList(listId, isReadonly));
  if (!context.value || !list.value) return <Unanswered {...(context.value ? list : context)} />;
  const { securedLimits = [], contractList = [] } = list.value;
  if (isReadonly && !contractList.length) {
    return <Nothing>{trStr('本次变更不涉及合同', 'This request changes no contract')}</Nothing>;
  }

  const isComplete = async ({ state }: FormPageHandle) => {
    const isDone = await isFilledIn(state.currentFormData as ContractList, listId);
    if (!isDone) await reopen();
    return isDone;
  };
  return (
    <ContractRows
      place={place}
      context={context.value}
      code="postLoanContractList"
      offers={async () => (await Promise.all(securedLimits.map(offersOf))).flat()}
      autoCompleteBusinessUnitWhenSave={isComplete}
    />
  );
}

/** Whoever fills it in finds it in line with what is asked for now. */
async function currentList(id: string, isReadonly: boolean): Promise<ContractList> {
  if (!isReadonly) await strictRequest(`/api/contract/accessoryList/${id}/listChanged`, { method: 'POST', body: {} });
  const list = await strict.getDocumentByUniqueId({ ...LIST, id });
  return list?.content.formData ?? {};
}
