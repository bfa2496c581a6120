/** What is left of a factoring contract is paid back in instalments, on a schedule that its parties sign. */
import { partiesOf } from '@backend/business/contracts/drawdownContracts';
import { loansOf, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { need, releasedOf, save, withFields } from '@backend/store/versions';
import type { Opened, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, REOPEN, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { differenceWith, isEqual } from 'lodash-es';
import type { ContractRow } from '@/business/contracts/rows/records';
import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

export const INSTALMENTS = 'contract_instalment_info';
const CONTRACTS = 'contract_main_info';
const LISTS = 'contract_accessory_list';
/** As the schedule is called among the contracts of a deal. */
const SCHEDULE = '9';
/**
 * Compared with `state`; `isOpen` asks for this and for a contract that isn't closed.
 */
const IN_FORCE = '1';

const NOT_OPEN = text([
  '请选择已放款且未还清的保理合同',
  'Please choose a factoring contract on which money is still due',
]);
const UNDER_WAY = text(['该合同的分期还款计划正在审批', 'The schedule of this contract is being approved already']);

type Fields = Record<string, unknown>;

/** What falls due on a contract from now on. */
export function instalmentsOf(store: Store, contractId: string): Fields[] {
  // Each loan gives its open rents in turn, all in one flat list. `currentRent` carries what is
  // still open, not the whole rent: of a rent of 100 with 40 paid, 60 stands there. A loan with
  // nothing open adds no rows.
  return loansOf(store, contractId).flatMap((loan) =>
    openRentsOf(receivableOf(store, loan.id)).map(({ id, term, planCollectDate, principal, interest, openAmount }) => ({
      id,
      loanNum: loan.content.formData.loanNum,
      ...{ term, payDate: planCollectDate, principal, interest, currentRent: openAmount },
    })),
  );
}

/**
 * The list and its total come from one reading, so the principal is that of the very terms shown
 * beside it.
 */
const owedNow = (store: Store, contractId: string) => {
  const instalmentList = instalmentsOf(store, contractId);
  return { principal: sumOf(instalmentList, 'principal'), instalmentList };
};

/** Whoever draws it up sees what is owed on the day, and sends that on. */
export function renewInstalments({ store, context, user }: Opened): void {
  // A context without a saved plan fails here, before anything is worked out.
  const plan = need(store.find(INSTALMENTS, String(context.invoiceUniqueId)));
  const now = owedNow(store, String(context.factorUniqueId));
  // The comparison goes into every field of every row, and the order of the rows counts too. A new
  // version is saved only if something differs, so opening the step twice in a row doesn't pile up
  // versions. The total needs no comparison of its own, being made from the list.
  if (!isEqual(now.instalmentList, plan.content.formData.instalmentList)) {
    save(store, INSTALMENTS, withFields(plan, now), user.id);
  }
}

/** Nobody signs that more is owed than there is. */
export function demandAsOwed({ store, context }: Sent): void {
  const plan = store.find(INSTALMENTS, String(context.invoiceUniqueId))?.content.formData;
  const now = instalmentsOf(store, String(context.factorUniqueId));
  const drawnUp = listIn<Fields>(plan?.instalmentList);
  // Both directions are needed. The first finds terms that were drawn up but have since changed or
  // been paid; the second finds terms that are owed now but weren't drawn up, such as one that was
  // booked back. If term 8 was drawn up with 100 and 60 is left, it turns up in both, and the
  // drawn-up row is the one named in the message.
  const [changed] = [...differenceWith(drawnUp, now, isEqual), ...differenceWith(now, drawnUp, isEqual)];
  if (!changed) return;
  const { loanNum, term } = changed;
  // Nothing is put right here: the step is refused with `REOPEN`, and it is `renewInstalments`
  // that brings the figures up to date.
  throw new Unfit(
    [`借据${loanNum}第${term}期的应还金额已变化`, `What is owed on term ${term} of loan ${loanNum} has changed since`],
    REOPEN,
  );
}

/** Factoring contracts in force. */
const isOpen = ({ content: { formData } }: Stored): boolean =>
  formData.businessType !== 'lease' && formData.state === IN_FORCE && formData.isClosed !== '1';

/**
 * The length serves as the condition: a contract with no open rent gives 0 and drops out.
 */
export const contractsInInstalments = (store: Store): Stored[] =>
  store.all(releasedOf(CONTRACTS)).filter((one) => isOpen(one) && instalmentsOf(store, one.id).length);

/** Figures and parties are those of the contract; the text and its seals stand in a list, as those of other contracts. */
export function beginInstalments({ definitionId, store, user, context }: ProcessStart): ContextFacts {
  // The search runs over the contracts that qualify, so a lease, a closed contract, a fully paid
  // one and an unknown id all end in the same refusal.
  const contract = contractsInInstalments(store).find(({ id }) => id === context.factorUniqueId);
  if (!contract) throw new EngineFailure(NOT_OPEN);
  // Looks for a running process of this definition on this contract; two at once would have two
  // schedules signed for the same debts.
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId && formData.factorUniqueId === contract.id;
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);

  // The fields that get a place of their own are taken out; the code and the signatures are then
  // read from what remains in `more`.
  const { custId, custName, sellerId, sellerName, businessType, limitId, ...more } = contract.content.formData;
  // The contract's general code stands in where it has no protocol code.
  const code = more.singleFactorProtocolCode ?? more.ContractCode;
  const custEnName = englishNameOf(store, custId);
  // The customer is entered as debtor as well. Signatures set down in the contract are kept, and
  // only where it has none are the parties worked out from its fields.
  const formData = {
    ...{ custId, custName, custEnName, debtorId: custId, sellerId, sellerName, businessType },
    ...{ factorUniqueId: contract.id, singleFactorProtocolCode: code, isFormContract: '1' },
    ...owedNow(store, contract.id),
    signatureList: more.signatureList ?? partiesOf(store, contract.content.formData),
    electronicSignatureList: more.electronicSignatureList ?? [],
  };
  // The plan has to be saved before the list, because the row below points to it by this id.
  const { id } = save(store, INSTALMENTS, { schemaUniqueCode: 'instalmentSchedule', content: { formData } }, user.id);
  // All three ids are those of the new plan, not of the factoring contract, so whoever opens this
  // row gets the schedule.
  const row: ContractRow = {
    ...{ id, uniqueId: id, contractId: id, contractType: SCHEDULE, contractCode: String(code) },
    ...{ select: true, defaultList: 1, trader: String(custId), traderDisplay: String(custName) },
    traderEnDisplay: custEnName,
  };
  const listed = { custId, custName, contractList: [row] };
  const list = save(store, LISTS, { schemaUniqueCode: 'instalmentFile', content: { formData: listed } }, user.id);
  // `invoiceUniqueId` holds the id of the plan and `factorUniqueId` that of the contract.
  // `renewInstalments` and `demandAsOwed` read exactly these two keys, so they can't be renamed
  // here alone.
  return {
    ...{ custId, custName, custEnName, businessType, factorUniqueId: contract.id, LimitUniqueId: limitId },
    ...{ invoiceUniqueId: id, contractListUniqueId: list.id },
  };
}

/** Who has handled a step, for those who ask later. */
export const notesUser =
  (key: 'OPId' | 'OPTLId') =>
  ({ tell, user }: Sent): void =>
    tell({ [key]: user.id });
