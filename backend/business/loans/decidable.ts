/** On which loans processes can decide: on those that were paid out, one process at a time. */
import { loanOf } from '@backend/business/receipts/dues';
import { receivableOf } from '@backend/business/receipts/receivables';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { inBoth, type Title } from '@backend/server/texts';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { takeWhile } from 'lodash-es';
import { AMENDMENTS, changedLoans } from '@/business/schedules/loanChanges';

/** The loans on which running processes decide, each with the process: the one that it is about, or those that were chosen. */
export const loansAtWork = (store: Store, running = runningRecords(store)): ReadonlyMap<unknown, Stored> =>
  new Map(
    running.flatMap((process) => {
      const [loanUniqueId, applyId] = [namedIn(process, 'loanUniqueId'), namedIn(process, 'applyId')];
      const amendment = applyId ? store.find(AMENDMENTS, String(applyId)) : undefined;
      const ids = [...(loanUniqueId ? [loanUniqueId] : []), ...changedLoans(amendment?.content.formData ?? {})];
      return ids.map((id) => [id, process] as const);
    }),
  );

/** Why nobody else can decide on loans: which one a process has, and which that is. */
export function faultOfTaken(
  store: Store,
  loanIds: readonly unknown[],
  running?: readonly Stored[],
): Title | undefined {
  const taken = loansAtWork(store, running);
  const id = loanIds.find((one) => taken.has(one));
  if (!id) return undefined;
  const [name, english] = inBoth(String(taken.get(id)?.content.flowName));
  const number = numberOf(store, id);
  return [
    `借据${number}正在“${name}”中，请待其结束`,
    `Loan ${number} is in the process “${english}”: please wait until that has ended`,
  ];
}

const numberOf = (store: Store, loanId: unknown): string =>
  String(loanOf(store, String(loanId))?.content.formData.loanNum ?? '');

/**
 * Processes begin on loans on which nobody else decides. Where two came to be on one all the same, the one that began first
 * goes on, and the other goes by what that has left.
 */
export function demandTurn(store: Store, loanIds: readonly unknown[], processId: string): void {
  for (const id of loanIds) lentLoan(store, id);
  const earlier = takeWhile(runningRecords(store), ({ id }) => id !== processId);
  const fault = faultOfTaken(store, loanIds, earlier);
  if (fault) throw new EngineFailure(fault);
}

/** The loan on which a process decides. The bank can cancel its payment meanwhile. */
export function lentLoan(store: Store, id: unknown): Stored {
  const loan = store.find(LOANS, String(id));
  if (!loan) throw neverLent();
  return loan;
}
const neverLent = () =>
  new Unfit(
    ['有借据的放款已撤销', 'The payment of a loan was cancelled'],
    ['取消流程，或重新选择借据', 'cancel this process, or choose the loans anew'],
  );

/** While the bank hasn't paid a loan out, nobody knows from which day it runs, and so what comes of it. */
export function demandPaidOut(store: Store, loanIds: readonly unknown[]): void {
  for (const id of loanIds) {
    const receivable = receivableOf(store, id);
    if (!receivable) throw neverLent();
    if (!receivable.content.awaitsPayout) continue;
    throw new EngineFailure([
      `借据${numberOf(store, id)}尚未放款成功，请待银行付款`,
      `The bank hasn’t paid loan ${numberOf(store, id)} out yet: please wait until it has`,
    ]);
  }
}
