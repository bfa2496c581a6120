/** A contract ends: everything was paid, as planned or early, and nothing more will fall due. */
import { loansOf, owedOn } from '@backend/business/receipts/contractDebts';
import { depositLeft, receivableOf } from '@backend/business/receipts/receivables';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { changeInPlace, releasedOf, save } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';

export const FINISHES = 'contract_finish_info';
const CONTRACTS = 'contract_main_info';

const CLOSED = '1';
const VOID = '0';

const NOT_OPEN = text([
  '请选择已放款且未结清的合同',
  'Please choose a contract that was paid out and isn’t closed yet',
]);
const OWED = text(['该合同尚有未收款项，不能结清', 'Money is still owed on this contract: it can’t be closed']);
const UNDER_WAY = text(['该合同已处于结清流程中', 'This contract is being closed already']);

const isOpen = ({ content: { formData } }: Stored): boolean => formData.isClosed !== CLOSED && formData.state !== VOID;

/** The contracts that were paid out and haven't ended. */
export const contractsToFinish = (store: Store): Stored[] =>
  store.all(releasedOf(CONTRACTS)).filter((contract) => isOpen(contract) && loansOf(store, contract.id).length);

/** What goes back to the customer afterwards. */
export const depositsOn = (store: Store, contractId: string): number =>
  sumOf(loansOf(store, contractId), ({ id }) => {
    const receivable = receivableOf(store, id);
    return receivable ? depositLeft(receivable, undefined) : 0;
  });

export function beginFinish({ definitionId, store, user, context }: ProcessStart): ContextFacts {
  const contract = contractsToFinish(store).find(({ id }) => id === context.contractId);
  if (!contract) throw new EngineFailure(NOT_OPEN);
  if (owedOn(store, contract.id)) throw new EngineFailure(OWED);
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId && formData.contractId === contract.id;
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);
  const { custId, custName, ContractCode } = contract.content.formData;
  const own = { contractId: contract.id, custId, custName };
  const custEnName = englishNameOf(store, custId);
  const formData = { ...own, custEnName, contractCode: ContractCode, marginRemain: depositsOn(store, contract.id) };
  const { id } = save(store, FINISHES, { schemaUniqueCode: 'contractFinish', content: { formData } }, user.id);
  return { ...own, finishId: id };
}

/** A good end closes the contract; its limit stays taken until the contract is voided. */
export function settleFinish({ outcome, context, store, record }: ProcessEnd): void {
  if (outcome !== 'approved') return;
  const request = store.find(FINISHES, String(context.finishId))?.content.formData;
  const contractId = String(request?.contractId);
  if (owedOn(store, contractId)) throw new EngineFailure(OWED);
  const fields = { isClosed: CLOSED, finishDate: request?.finishDate };
  changeInPlace(store, CONTRACTS, contractId, fields, record.createdUserId);
}
