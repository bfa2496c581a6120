/*
 * Shows the chosen contracts of a limit and, as the check of the step, has them drawn up. `drawUp`
 * gets the chosen rows with the deal's context and hands back a row that lacks something, which
 * becomes the message to the user.
 */
import { CreditReportLink } from '@/business/credit';
import { Unanswered } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { ContractRows } from '../../rows/ContractRows';
import { drawUp } from '../../rows/drawUp';
import { chosenOf, isChosen, LIST } from '../../rows/records';

/** The guarantee, mortgage and pledge contracts of a limit are written. */
export default function LimitContractFilesPage(place: UnitPlace) {
  const { context } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { creditUniqueId, contractListUniqueId } = context.value;
  const listId = String(contractListUniqueId ?? '');
  const check = async () => {
    // The list is read from the server at each check, so the rows drawn up are those saved, not
    // what the page may hold unsaved.
    const list = await strict.getDocumentByUniqueId({ ...LIST, id: listId });
    const missing = await drawUp(chosenOf(list?.content.formData), { place, listId, deal: context.value ?? {} });
    if (!missing) return undefined;
    const name = missing.contractCode || missing.traderDisplay;
    // "0" means that the text is uploaded, so a file is asked for; with another value, or none,
    // the message asks for the mortgaged things.
    return missing.isFormContract === '0'
      ? trStr(`请上传${name}的合同文件`, `Please upload the text of ${name}`)
      : trStr(`请选择${name}的抵押物`, `Please choose what ${name} mortgages`);
  };
  return (
    <ContractRows
      place={place}
      context={context.value}
      code="accessoryContractFiles"
      shows={isChosen}
      extra={<CreditReportLink limitId={creditUniqueId as string} />}
      check={check}
    />
  );
}
