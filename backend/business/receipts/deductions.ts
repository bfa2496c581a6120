/** Deposits pay what their customers owe, or go back to them. */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { need, releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { isEqual } from 'lodash-es';
import {
  type Deducted,
  type Deduction,
  faultOfDeduction,
  sumOfDeducted,
} from '@/business/contracts/margins/deductions';
import { AMOUNT_TYPE, type Debt, isHeldBack, openOf, type Receivable } from '@/business/receipts/receivables';
import { ROW } from '@/business/schedules/records';
import { compareAmounts, readAmount } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { bookDeduction } from './flows';
import { demandForGood, PAYMENTS } from './payments';
import { depositLeft, drawOnDeposit, receivableOf } from './receivables';

export const DEDUCTIONS = 'contract_margin_deduction';
/** Both take from the same deposit. */
const PROCESSES = ['marginDeduction:marginDeduction', 'marginReturn:marginReturn'];

const NO_DEPOSIT = text(['该借据没有可抵扣的保证金', 'Nothing is left of the deposit for this loan']);
const NO_DEBT = text(['该借据没有未收款项', 'Nothing is owed on this loan']);
export const UNDER_WAY = text(['该保证金已处于抵扣或退还流程中', 'This deposit is being deducted or refunded already']);

/** Rents and charges that aren't paid in full, in the order of their days. */
const owed = ({ content }: Receivable): Debt[] =>
  content.debt
    .filter((debt) => debt.term !== ROW.deposit && openOf(debt) > 0)
    .sort((one, other) => one.planCollectDate.localeCompare(other.planCollectDate));

const rowOf = (debt: Debt): Deducted => ({
  id: debt.id,
  uniqueId: debt.id,
  ...(debt.term > 0 && { term: debt.term }),
  planCollectDate: debt.planCollectDate,
  planCollectAmount: debt.planCollectAmount,
  unCollectedAmount: openOf(debt),
});

/** Whether a process takes from it already. Each payer has a deposit; a request that names none is about all of them. */
export const isDepositTaken = (store: Store, loanId: string, payer: string | undefined): boolean =>
  runningRecords(store).some(
    ({ content: { flowDefId, formData } }) =>
      PROCESSES.includes(String(flowDefId)) &&
      formData.loanId === loanId &&
      (!payer || !formData.payer || formData.payer === payer),
  );

/** A deposit that was held back from a payout is there once the bank can't take that back any more. */
export function demandThere(store: Store, loanId: unknown, payer: unknown, now: Date): void {
  const deposits = receivableOf(store, loanId)?.content.debt.filter(
    (debt) => debt.term === ROW.deposit && (!payer || debt.payer === payer),
  );
  for (const debt of deposits ?? []) {
    for (const item of debt.collectItemInfo.filter((one) => isHeldBack(debt, one))) {
      const payout = store.find(PAYMENTS, item.flowid ?? '');
      if (payout) demandForGood(payout, now);
    }
  }
}

/** The request names the deposit, and all that it could pay for. */
export function beginDeduction({ store, user, context, now }: ProcessStart): ContextFacts {
  const loan = store.find(releasedOf(LOANS), String(context.loanId ?? ''));
  const receivable = loan && receivableOf(store, loan.id);
  const payer = context.payer ? String(context.payer) : undefined;
  demandThere(store, loan?.id, payer, now);
  const balance = receivable ? depositLeft(receivable, payer) : 0;
  if (!receivable || !balance) throw new EngineFailure(NO_DEPOSIT);
  const deductList = owed(receivable).map(rowOf);
  if (!deductList.length) throw new EngineFailure(NO_DEBT);
  if (isDepositTaken(store, loan.id, payer)) throw new EngineFailure(UNDER_WAY);

  const { custId, custName, contractId, contractCode, loanNum, projectUniqueId } = loan.content.formData;
  const own = { custId, custName, contractId, loanId: loan.id, payer };
  const custEnName = englishNameOf(store, custId);
  const formData = { ...own, custEnName, contractCode, loanNum, projectUniqueId, balance, deductList };
  const { id } = save(store, DEDUCTIONS, { schemaUniqueCode: 'maginDeduction', content: { formData } }, user.id);
  return { ...own, maginUniqueId: id };
}

/** Whoever fills it in reads what is owed by now; what was to be deducted stays with what is still open. */
export function renewDeduction({ store, context, user }: Opened): void {
  const document = store.find(DEDUCTIONS, String(context.maginUniqueId));
  const { loanId = '', payer, deductList }: Partial<Deduction> = document?.content.formData ?? {};
  const receivable = receivableOf(store, loanId);
  if (!document || !receivable) return;
  const before = new Map(listIn<Deducted>(deductList).map((row) => [row.id, row]));
  const rows = owed(receivable).map((debt) => ({ ...before.get(debt.id), ...rowOf(debt) }));
  if (isEqual(rows, deductList)) return;
  const fields = { deductList: rows, balance: depositLeft(receivable, payer), operateMoneyOk: sumOfDeducted(rows) };
  save(store, DEDUCTIONS, withFields(document, fields), user.id);
}

/** Money may have come in, or gone out, since the request began. */
export function objectionToDeduction({ content }: Pick<Stored, 'content'>, store: Store): string | undefined {
  const { loanId, payer, deductList, operateMoneyOk } = content.formData as Deduction;
  // Begun by nobody, it can't be decided on.
  if (!loanId) return undefined;
  const receivable = receivableOf(store, loanId);
  if (!receivable) return NO_DEPOSIT;
  const rows = listIn<Deducted>(deductList).map((row) => {
    const debt = receivable.content.debt.find(({ id }) => id === row.id);
    return { ...row, unCollectedAmount: debt ? Math.max(0, openOf(debt)) : 0 };
  });
  const fault = faultOfDeduction({ deductList: rows, balance: depositLeft(receivable, payer) });
  if (fault) return fault.join(' / ');
  return compareAmounts(operateMoneyOk, sumOfDeducted(rows)) === 0
    ? undefined
    : '抵扣合计与明细不一致 / The total differs from what the rows say';
}

export function demandDeductible({ store, context, now }: Demanded): void {
  const document = store.find(DEDUCTIONS, String(context.maginUniqueId));
  if (!document) throw new EngineFailure(NO_DEPOSIT);
  const objection = objectionToDeduction(document, store);
  if (objection) throw new Unfit(objection);
  const { loanId, payer } = document.content.formData as Deduction;
  demandThere(store, loanId, payer, now);
}

/** A good end takes the amounts from the deposit and books them on what is owed; any other leaves both as they were. */
export function settleDeduction({ outcome, context, store, record, now }: ProcessEnd): void {
  if (outcome !== 'approved') return;
  const document = need(store.find(DEDUCTIONS, String(context.maginUniqueId)));
  const { loanId, payer, deductList } = document.content.formData as Deduction;
  const rows = deductList.filter(({ thisCollectAmount }) => readAmount(thisCollectAmount || 0) > 0);
  const [by, date] = [record.createdUserId, dayjs(now).format('YYYY-MM-DD')];
  const amount = sumOfDeducted(rows);
  drawOnDeposit(store, loanId, payer, { id: document.id, kind: 'deduction', date, amount }, by);
  const { custId, custName } = record.content.formData as { custId?: string; custName?: string };
  const items = rows.map(({ id, thisCollectAmount }) => ({
    ...{ itemId: `${document.id}${id}`, deductionId: document.id, payer, loanId, debtId: id, custId, custName },
    ...{ amountType: AMOUNT_TYPE.rent, thisCollectAmount: readAmount(thisCollectAmount), tradeDate: date },
  }));
  bookDeduction(store, items, { now, by });
}
