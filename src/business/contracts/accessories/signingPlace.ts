/** All contracts of a limit are signed at one place. */
import { asking } from '@/admin/templates/fields';
import { type FormValues, formFields, strict, where } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { CONTRACT } from './contracts';

interface Deal {
  limitId: string;
  /** The list that is drawn up: what stands in another one was signed, or is for others to write. */
  listId: unknown;
  /** Of the process in which the contract is filled in. */
  definition: string | undefined;
  /** The contract itself. */
  contractId?: string;
}

/** A drawdown takes the contracts of its limit as they are. */
const isFree = ({ limitId, definition }: Deal) => !definition || definition === 'drawdown:drawdown' || !limitId;

const others = async ({ limitId, listId, contractId }: Deal) =>
  (await strict.getDocuments({ ...CONTRACT, condition: { limitId, contractListUniqueId: listId } })).filter(
    ({ uniqueId }) => uniqueId !== contractId,
  );

/** Where a new contract is signed, too. */
export async function placeOfOthers(deal: Deal): Promise<string | undefined> {
  const contracts = isFree(deal) ? [] : await others(deal);
  return contracts.find(({ content }) => content.formData.signContractAddress)?.content.formData.signContractAddress;
}

async function elsewhere({ signContractAddress }: FormValues, deal: Deal): Promise<string[]> {
  return (
    (await others(deal))
      // What is in force was signed where it says.
      .filter(({ status }) => status !== 'RELEASE')
      .filter(({ content }) => content.formData.signContractAddress !== signContractAddress)
      .map(({ uniqueId }) => uniqueId ?? '')
  );
}

const noPlace = () => `${trStr('请维护合同签订地', 'Please say where the contract is signed')}!`;

/** The form of such a contract asks for the place. */
export const askingForPlace = (deal: Deal) => (isFree(deal) ? undefined : asking({ signContractAddress: noPlace() }));

/** Asked before a contract is saved whose place differs from that of the others. */
export async function askForOnePlace(contract: FormValues, deal: Deal): Promise<boolean> {
  if (isFree(deal)) return true;
  if (!contract.signContractAddress) {
    message.warning(noPlace());
    return false;
  }
  if (!(await elsewhere(contract, deal)).length) return true;
  return ask({
    title: `${trStr('其他合同的签订地也会被修改，是否确认保存', 'The other contracts get the same place of signing. Save')}?`,
    okButtonProps: { danger: true },
  });
}

/** Follows the save, so that a refused one changes no other contract. */
export async function takePlace(contract: FormValues, deal: Deal): Promise<void> {
  const changed = isFree(deal) ? [] : await elsewhere(contract, deal);
  if (!changed.length) return;
  await strict.updateFields({
    ...CONTRACT,
    searchFactors: where({ uniqueId: changed }, 'in'),
    fieldFactors: formFields({ signContractAddress: contract.signContractAddress }),
  });
}
