/** A contract ends: everything was paid, as planned or early, and nothing more will fall due. */
import { retake } from '@backend/business/credit/services/limitAmounts';
import { loansOf, owedOn } from '@backend/business/receipts/contractDebts';
import { depositLeft, receivableOf } from '@backend/business/receipts/receivables';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { inBoth, text } from '@backend/server/texts';
import { changeInPlace, need, releasedOf, save } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart } from '@backend/workflow/definition';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { formatAmount, sumOf } from '@/core/money';
import type { ContextFacts, ContextKey } from '@/workflow/context';
import { demandPaidOut } from './decidable';

export const FINISHES = 'contract_finish_info';
const CONTRACTS = 'contract_main_info';

/**
 * `isClosed` and `state` use the same two codes in opposite ways: '0' is good news in the first
 * and means void in the second, so the constants mustn't be swapped.
 */
const OPEN = '0';
const CLOSED = '1';
const VOID = '0';
const IN_FORCE = '1';

const NOT_OPEN = text([
  '请选择已放款且未结清的合同',
  'Please choose a contract that was paid out and isn’t closed yet',
]);
const UNDER_WAY = text(['该合同已处于结清流程中', 'This contract is being closed already']);

/**
 * A contract without any `isClosed` counts as open, since only '1' closes it.
 */
const isOpen = ({ content: { formData } }: Stored): boolean => formData.isClosed !== CLOSED && formData.state !== VOID;

/** The contracts that were paid out and haven't ended. */
export const contractsToFinish = (store: Store): Stored[] =>
  store.all(releasedOf(CONTRACTS)).filter((contract) => isOpen(contract) && loansOf(store, contract.id).length);

/** What goes back to the customer afterwards. */
export const depositsOn = (store: Store, contractId: string): number =>
  sumOf(loansOf(store, contractId), ({ id }) => {
    // A loan without a receivable adds nothing to the sum.
    const receivable = receivableOf(store, id);
    return receivable ? depositLeft(receivable, undefined) : 0;
  });

/**
 * Checks first and saves last, so a refused start leaves no request behind. The id of the saved
 * request goes into the context as `finishId`, by which the later steps find it again.
 */
export function beginFinish({ definitionId, store, user, context }: ProcessStart): ContextFacts {
  const contract = contractsToFinish(store).find(({ id }) => id === context.contractId);
  if (!contract) throw new EngineFailure(NOT_OPEN);
  demandSettled(store, contract.id);
  // Another kind of process on the same contract is no hindrance here; both the definition and the
  // contract have to match.
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId && formData.contractId === contract.id;
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);
  const { custId, custName, ContractCode } = contract.content.formData;
  const own = { contractId: contract.id, custId, custName };
  const custEnName = englishNameOf(store, custId);
  // The deposit is worked out once, at the start, and kept in the request as it was then.
  const formData = { ...own, custEnName, contractCode: ContractCode, marginRemain: depositsOn(store, contract.id) };
  const { id } = save(store, FINISHES, { schemaUniqueCode: 'contractFinish', content: { formData } }, user.id);
  return { ...own, finishId: id };
}

/** Nothing is owed, and nobody is about to lend more. */
function demandSettled(store: Store, contractId: string): void {
  // Debts come first, so a contract that is both in debt and about to lend more is refused for the
  // debt.
  const owed = owedOn(store, contractId);
  if (owed) {
    const amount = formatAmount(owed);
    throw new EngineFailure([
      `该合同尚有${amount}未收，不能结清`,
      `${amount} is still owed on this contract: it can’t be closed`,
    ]);
  }
  // Rents can all be paid while the payout of a loan still waits for its success, so this is asked
  // separately.
  demandPaidOut(
    store,
    loansOf(store, contractId).map(({ id }) => id),
  );
  // A process stands in the way only if it names this contract, under either of two keys, and also
  // carries a `lendId` or a `grantCount`. One that merely concerns the contract, without lending
  // on it, lets the closing go on.
  const lending = runningRecords(store).find((process) => {
    const names = (key: ContextKey) => namedIn(process, key);
    const isOn = names('contractUniqueId') === contractId || names('factorUniqueId') === contractId;
    return isOn && (names('lendId') || names('grantCount'));
  });
  if (!lending) return;
  const [name, english] = inBoth(String(lending.content.flowName));
  throw new EngineFailure([
    `该合同还有放款正在“${name}”中，请待其结束`,
    `“${english}” is about to pay more out on this contract: please wait until that has ended`,
  ]);
}

const requestOf = (store: Store, { finishId }: ContextFacts) => need(store.find(FINISHES, String(finishId))).content;

/**
 * The same check as at the start, made again because money can be booked back while the request is
 * being decided on. The contract is read from the request, not from the context.
 */
export const demandFinish = ({ store, context }: Demanded): void =>
  demandSettled(store, String(requestOf(store, context).formData.contractId));

/** A good end closes the contract; its limit stays taken until the contract is voided. */
export function settleFinish({ outcome, context, store, record }: ProcessEnd): void {
  // With any other outcome the contract stays just as it was.
  if (outcome !== 'approved') return;
  const { contractId, finishDate } = requestOf(store, context).formData;
  changeInPlace(store, CONTRACTS, String(contractId), { isClosed: CLOSED, finishDate }, record.createdUserId);
}

/**
 * What was booked back, or paid out late, is owed again, also where the contract had ended since, or was voided: that takes up
 * its limit again.
 */
export function reopenContract(store: Store, loanId: string, by?: string): void {
  // Only the loan's id is known to the caller, so the contract is looked up through the loan.
  const { contractId = '' } = store.find(LOANS, loanId)?.content.formData ?? {};
  const contract = store.find(releasedOf(CONTRACTS), String(contractId));
  // Nothing happens if there is no such released contract, if it is open anyway, or if nothing is
  // owed on it. So it does no harm to call this after a booking that changes none of that.
  if (!contract || isOpen(contract) || !owedOn(store, contract.id)) return;
  const isVoid = contract.content.formData.state === VOID;
  // Only a void contract has given its limit back; a closed one still holds it, and taking it
  // again would count it twice. This comes before the contract is changed, so if it throws, the
  // contract stays void.
  if (isVoid) retake(store, contract, by);
  // Spreading `false` adds no field, so `state` is written for a void contract only. The finish
  // date is emptied, as the contract has no end now.
  const reopened = { ...(isVoid && { state: IN_FORCE }), isClosed: OPEN, finishDate: '' };
  changeInPlace(store, CONTRACTS, contract.id, reopened, by);
}
