/** A running contract is repaid otherwise from now on: which loans that can be, and what becomes of their schedules. */
import { loansOf } from '@backend/business/receipts/contractDebts';
import { demandRoomForPaid, nameOfDue } from '@backend/business/receipts/receivables';
import { cellsInForce, LOANS, loansOwed, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { changeInPlace, need, releasedOf, save } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { memoize } from 'lodash-es';
import { hasRows, isRent, type RentCell } from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { compareAmounts, formatAmount, sameAmount } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import {
  ADJUSTMENTS,
  adjustedLoan,
  agreedRows,
  agreedTerms,
  makeAdjusted,
  objectionToTyping,
} from './adjustedSchedules';
import { demandTurn, faultOfTaken, loansAtWork } from './decidable';
import { settleLoan } from './outcomes';

const CONTRACTS = 'contract_main_info';

const NOTHING_OPEN = text(['该合同没有可调整的借据', 'No loan of this contract can be adjusted']);
const SEVERAL = text([
  '该合同有多笔借据，请从合同调整中选择借据',
  'This contract has several loans: please choose one among the contracts',
]);

/** Finds the loans of a contract on which something is still due, and on which nobody else decides. */
export function adjustableIn(store: Store): (contract: Stored) => Stored[] {
  const taken = loansAtWork(store);
  const owed = memoize((custId: unknown) => new Set(loansOwed(store, custId).map(({ id }) => id)));
  return ({ id: contractId, content }) =>
    loansOf(store, contractId).filter(({ id }) => owed(content.formData.custId).has(id) && !taken.has(id));
}

/** It begins on a contract, on one of its loans, or on the project from which the contract came. */
export function beginAdjustment({ store, user, context, now }: ProcessStart): ContextFacts {
  const { contractUniqueId, projectUniqueId, loanId } = context;
  const contract = store
    .all(releasedOf(CONTRACTS))
    .find(({ id, content }) =>
      contractUniqueId
        ? id === contractUniqueId
        : projectUniqueId && content.formData.projectUniqueId === projectUniqueId,
    );
  const [loan, ...others] = contract ? adjustableIn(store)(contract).filter(({ id }) => !loanId || id === loanId) : [];
  if (!contract || !loan) {
    const ids = contract ? loansOf(store, contract.id).map(({ id }) => id) : [];
    throw new EngineFailure(faultOfTaken(store, ids) ?? NOTHING_OPEN);
  }
  if (others.length) throw new EngineFailure(SEVERAL);
  const { custId, custName, ContractCode, projectUniqueId: project } = contract.content.formData;
  demandTheirs({ store, user }, custId, custName);
  const { loanNum, loanAmount } = loan.content.formData;
  const { projectName } = store.find('project_basic_info', String(project ?? ''))?.content.formData ?? {};
  const custEnName = englishNameOf(store, custId);
  const formData = {
    ...{ contractUniqueId: contract.id, loanId: loan.id, custId, custName, custEnName, loanNum, loanAmount },
    ...{ contractCode: ContractCode, adjDate: dayjs(now).format('YYYY-MM-DD') },
  };
  const { id } = save(
    store,
    ADJUSTMENTS,
    { schemaUniqueCode: 'contractAdjustExplain', content: { formData } },
    user.id,
  );
  return {
    ...{ contractAdjustId: id, contractUniqueId: contract.id, projectUniqueId: project, projectName, custId, custName },
    custEnName,
    // By this name others see that the loan is being decided on.
    loanUniqueId: loan.id,
  };
}

const adjustmentIn = (store: Store, { contractAdjustId }: ContextFacts): Stored =>
  need(store.find(ADJUSTMENTS, String(contractAdjustId)));

const typedIn = ({ content }: Stored): readonly AgreedRow[] => listIn(content.formData.agreedRepayMent);

/** What is decided on is a new schedule: of the rows that were typed, as they were saved, or from a workbook. */
export function handInAdjustment({ store, context, user }: Sent): void {
  const adjustment = adjustmentIn(store, context);
  if (!typedIn(adjustment).length) return;
  demandAsPaid(store, adjustment);
  const made = makeAdjusted(store, adjustment, user.id);
  if (!hasRows(made)) throw new EngineFailure(made.message ?? '');
}

/** The rows that were typed still say what was paid since. */
function demandAsPaid(store: Store, adjustment: Stored): void {
  const typed = typedIn(adjustment);
  const at = agreedRows(store, adjustment).findIndex((row, place) => {
    const { agreedPrincipal, agreedRent } = typed[place] ?? {};
    return !sameAmount(row.agreedPrincipal, agreedPrincipal) || !sameAmount(row.agreedRent, agreedRent);
  });
  if (at < 0) return;
  throw new Unfit(
    [`第${at + 1}期已收款，不能再调整`, `Term ${at + 1} was paid, and can’t be adjusted any more`],
    ['核对并重新保存约定还款明细', 'go over the agreed repayments and save them again'],
  );
}

/** Who decides sees a schedule that can come into force. One from a workbook is gone once the bank has paid on another day. */
export function demandAdjusted({ store, context, processId, now }: Demanded): void {
  demandTurn(store, [context.loanUniqueId], processId);
  const adjustment = adjustmentIn(store, context);
  const { id, content } = adjustedLoan(store, adjustment);
  const schedule = scheduleDocumentOf(store, id);
  if (!schedule || schedule.status === 'RELEASE') {
    const day = content.formData.actualLoanDate;
    throw new Unfit(
      [
        `借据于${day}放款，尚无相应的调整后租金表`,
        `The loan was paid out on ${day}, and has no adjusted schedule from then on`,
      ],
      ['生成或导入', 'make or import one'],
    );
  }
  const objection = typedIn(adjustment).length ? objectionToTyping(store, adjustment) : undefined;
  if (objection) throw new Unfit(objection);
  demandRoomForPaid(store, id);
  demandInTime(schedule.content.rentSchedule.rentCells, cellsInForce(store, id), dayOf(now));
}

/** Nobody could pay in time what is asked for on a day that has passed while others decided on it. */
function demandInTime(cells: readonly RentCell[], inForce: readonly RentCell[], today: string): void {
  const before = new Map(inForce.map((cell) => [cell.id, cell]));
  const dueOf = (cell: RentCell | undefined) =>
    cell && isRent(cell) && String(cell.payDate) < today ? (cell.currentRent ?? 0) : 0;
  const raised = cells.find((cell) => compareAmounts(dueOf(cell), dueOf(before.get(cell.id))) > 0);
  if (!raised) return;
  const { payDate, currentRent } = raised;
  const [[name, english], amount] = [nameOfDue(raised), formatAmount(currentRent)];
  throw new Unfit([
    `${name}已于${payDate}到期，不能再调高至${amount}`,
    `What fell due on ${payDate} for ${english} can’t be raised to ${amount} any more`,
  ]);
}

/** From now on what was typed belongs to the loan's terms: whatever makes its schedule anew goes on from there. */
export function settleAdjustment(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const loan = store.find(LOANS, String(context.loanUniqueId ?? ''));
  if (!loan) return;
  const typed = typedIn(adjustmentIn(store, context));
  if (outcome === 'approved' && typed.length) {
    changeInPlace(store, LOANS, loan.id, agreedTerms(store, loan, typed), record.createdUserId);
  }
  settleLoan(end, loan);
}
