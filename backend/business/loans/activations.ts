/**
 * A payment that was made is a loan from then on, an activation of its contract: with its schedule, and with all that the
 * customer owes on it. What was held back from the payment counts as paid.
 */
import { allLoansOf, loansOf } from '@backend/business/receipts/contractDebts';
import { book } from '@backend/business/receipts/receivables';
import {
  generate,
  keepImported,
  LOANS,
  scheduleDocumentOf,
  termsOf,
} from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { nextCode } from '@backend/store/codes';
import { changeInPlace, need, publish, releasedOf, save, withFields } from '@backend/store/versions';
import { EngineFailure } from '@backend/workflow/failure';
import { AMOUNT_TYPE, type Collected } from '@/business/receipts/receivables';
import type { RentSchedule } from '@/business/schedules/records';
import { ALGORITHM } from '@/business/schedules/terms';
import { compareAmounts, formatAmount, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { putInForce } from './outcomes';

const CONTRACTS = 'contract_main_info';

const NO_SCHEDULE = text(['无法生成租金表', 'The schedule could not be made']);

type Fields = Record<string, unknown>;

/** A charge or deposit of the payment; with `ifDeduct` it is held back. */
export type Held = Fields & { ifDeduct?: string };

export interface Payout {
  /** The released contract on which it is paid. */
  contractId: string;
  amount: number;
  /** The day of the payment. */
  date: string;
  payees?: readonly Fields[];
  charges?: readonly Held[];
  deposits?: readonly Held[];
  /** The request by which it was paid. */
  requestId: string;
  /** What the loan says besides. */
  more?: Fields;
  /** The application that becomes the loan; a payment without one makes a new loan. */
  applied?: Stored;
}

const wholeOf = ({ content: { formData } }: Stored): number =>
  readAmount(formData.principal || formData.applicationAmount);

/** What others can still apply for: loans that are applied for take theirs already. `own` is one of them. */
export const leftOn = (store: Store, contract: Stored, own?: string): number =>
  subtractAmounts(
    wholeOf(contract),
    sumOf(
      allLoansOf(store, contract.id).filter(({ id }) => id !== own),
      ({ content }) => readAmount(content.formData.loanAmount || 0),
    ),
  );

/** All loans of a contract fit in it. */
export function demandRoom(store: Store, contractId: string, amount: number, own?: string): Stored {
  const contract = need(store.find(releasedOf(CONTRACTS), contractId));
  if (compareAmounts(amount, leftOn(store, contract, own)) > 0) {
    const most = formatAmount(wholeOf(contract));
    throw new EngineFailure([`放款合计超过合同金额${most}`, `The contract is for no more than ${most}`]);
  }
  return contract;
}

/** Answers the new loan. */
export function activate(store: Store, payout: Payout, by?: string): Stored {
  const { contractId, amount, date, payees = [], charges = [], deposits = [], requestId, more, applied } = payout;
  // What was lent already is no new loan, whatever became of its contract since.
  const isLent = applied && store.find(releasedOf(LOANS), applied.id);
  const contract = isLent
    ? need(store.find(releasedOf(CONTRACTS), contractId))
    : demandRoom(store, contractId, amount, applied?.id);
  const { custId, custName, custCode, projectUniqueId, ContractCode, annualInterestRate } = contract.content.formData;
  // Who is reminded of its rents.
  const { primaryMG } = store.find('customer_basic_info', String(custId))?.content.formData ?? {};
  const activationNo = applied?.content.formData.activationNo ?? nextActivation(store, contractId, applied?.id);
  const formData = {
    annualInterestRate,
    ...applied?.content.formData,
    ...{ loanNum: applied?.content.formData.loanNum ?? nextLoanNumber(store), activationNo, requestId },
    ...{ contractId, contractCode: ContractCode, custId, custName, custCode, projectUniqueId, primaryMG },
    ...{ loanAmount: amount, actualAmount: amount, estimateLoanDate: date, actualLoanDate: date },
    ...{ payeeInfo: payees, chargeList: charges, marginList: deposits, _isValidate: true },
    ...more,
  };
  const draft = save(store, LOANS, { schemaUniqueCode: 'lendApplication', ...applied, content: { formData } }, by);
  const named = save(store, LOANS, withFields(draft, { activationUniqueId: draft.id }), by);
  const isImported = String(termsOf(store, LOANS, named).algTemplate) === ALGORITHM.imported;
  const imported = isImported ? scheduleDocumentOf(store, named.id)?.content.rentSchedule : undefined;
  const loan = lend(store, LOANS, named, by, imported);
  bookHeld(store, loan, payout, by);
  noteInContract(store, contractId, loan, by);
  return loan;
}

/** Brings a loan into force, with its schedule and all that is owed on it. Rents that were imported stay. */
export function lend(store: Store, collection: string, saved: Stored, by?: string, imported?: RentSchedule): Stored {
  const made = imported ? keepImported(store, collection, saved, imported, by) : generate(store, collection, saved, by);
  if (!('rentCells' in made)) throw new EngineFailure(made.message ?? NO_SCHEDULE);
  const loan = publish(store, collection, saved, by);
  putInForce(store, loan, by);
  return loan;
}

/** A loan that was cancelled leaves its number behind. */
function nextActivation(store: Store, contractId: string, own?: string): string {
  const others = loansOf(store, contractId).filter(({ id }) => id !== own);
  const taken = others.map(({ content }) => Number(content.formData.activationNo) || 0);
  return String(Math.max(taken.length, ...taken) + 1);
}

export const nextLoanNumber = (store: Store): string => nextCode(store, 'loanNum', 'FK', { [LOANS]: 'loanNum' });

/** Rows of charges and deposits stand in the schedule in their order; empty ones have none. */
function bookHeld(store: Store, loan: Stored, { charges = [], deposits = [], date, requestId }: Payout, by?: string) {
  const rows = (kind: string, held: readonly Held[], field: string) =>
    held
      .filter((one) => readAmount(one[field] || 0))
      .map((one, at) => ({
        id: `${loan.id}${kind}${at + 1}`,
        amount: readAmount(one[field]),
        isHeld: one.ifDeduct === '1',
      }));
  const held = [...rows('charge', charges, 'chargeAmount'), ...rows('deposit', deposits, 'marginCollectAmount')];
  const known = new Set(scheduleDocumentOf(store, loan.id)?.content.rentSchedule.rentCells.map(({ id }) => id));
  const items = held
    .filter(({ id, isHeld }) => isHeld && known.has(id))
    .map(({ id, amount }): [string, Collected] => [
      id,
      {
        itemId: `${requestId}${id}`,
        flowid: requestId,
        amountType: AMOUNT_TYPE.rent,
        thisCollectDate: date,
        thisCollectAmount: amount,
        reverseState: '0',
      },
    ]);
  if (items.length) book(store, loan.id, Object.fromEntries(items), by);
}

/** Screens of the contract show its loans as they were released, each as it stands now. */
function noteInContract(store: Store, id: string, loan: Stored, by?: string): void {
  changeInPlace(store, CONTRACTS, id, { loanNumsCommitId: [...othersThan(store, id, loan), loan.commitId] }, by);
}

export function forgetInContract(store: Store, loan: Stored, by?: string): void {
  const id = String(loan.content.formData.contractId);
  changeInPlace(store, CONTRACTS, id, { loanNumsCommitId: othersThan(store, id, loan) }, by);
}

function othersThan(store: Store, contractId: string, { id }: Stored): string[] {
  const { loanNumsCommitId } = need(store.find(CONTRACTS, contractId)).content.formData;
  return listIn<string>(loanNumsCommitId).filter((commit) => commit.slice(0, commit.lastIndexOf('_')) !== id);
}
