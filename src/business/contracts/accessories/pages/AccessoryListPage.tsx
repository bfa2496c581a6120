/*
 * Shows the rows of contracts for a limit and hangs two checks on them. `validate` judges the list
 * itself against the limit, while `isComplete` asks whether the contracts behind the chosen rows
 * are filled in, and answers whether the step may be completed. Both tell the user what is wrong,
 * the second through `isFilledIn`.
 */
import { CreditReportLink } from '@/business/credit';
import { Unanswered } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { ContractRows } from '../../rows/ContractRows';
import type { ContractList } from '../../rows/records';
import { isFilledIn, listFault, offersOf } from '../checks';

/** Which contracts secure a limit. Each is filled in behind its row; the step is complete once all chosen ones are. */
export default function AccessoryListPage(place: UnitPlace) {
  const { context, reopen, setContext } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { creditUniqueId, contractListUniqueId } = context.value;

  const isComplete = async ({ state }: FormPageHandle) => {
    const listed = state.currentFormData as ContractList;
    // The context is marked as saved before the contracts are looked at, so the mark stays even if
    // one is still missing and the unit is reopened.
    await setContext({ isSave: 'true' });
    if (await isFilledIn(listed, String(contractListUniqueId))) return true;
    await reopen();
    return false;
  };
  return (
    <ContractRows
      place={place}
      context={context.value}
      code="contractAccessoryList"
      extra={<CreditReportLink limitId={creditUniqueId as string} />}
      offers={() => offersOf(String(creditUniqueId ?? ''))}
      validate={async (page: FormPageHandle) => {
        // Only the first fault is told. Each row needs a kind of contract, but counterparty and
        // fit with the limit are asked of chosen rows alone.
        const fault = await listFault(page.getFormData() as ContractList, String(creditUniqueId ?? ''));
        if (fault) message.error(trStr(...fault));
        return !fault;
      }}
      autoCompleteBusinessUnitWhenSave={isComplete}
    />
  );
}
