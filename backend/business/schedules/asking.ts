/** Who may have schedules made, and how they ask. */
import { forbidden, unprocessable, writable } from '@backend/server/calls';
import { ruleOf } from '@backend/server/collectionRules';
import type { Call, Store, Stored } from '@backend/server/contract';
import { englishOf, type Title, text } from '@backend/server/texts';
import { need } from '@backend/store/versions';
import { isDecidedOn } from '@backend/workflow/definitions';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { isInProcess, mayFillIn } from '@backend/workflow/subjects';
import { takeWhile } from 'lodash-es';
import { AMENDMENTS, changedLoans } from '@/business/schedules/loanChanges';
import { LOANS } from './storedSchedules';

/** Reads become writes only at a press: a stored setting that asks the same address bears no mark. */
export function demandPress({ headers }: Call): void {
  if (!headers['idempotency-key']) throw unprocessable('还款计划只能手动生成 / Schedules are made at a press only');
}

/** The loans on which running processes decide, each with the process: the one that it is about, or those that were chosen. */
export const loansAtWork = (store: Store, running = runningRecords(store)): ReadonlyMap<unknown, Stored> =>
  new Map(
    running.flatMap((process) => {
      const { loanUniqueId, applyId } = process.content.formData;
      const amendment = applyId ? store.find(AMENDMENTS, String(applyId)) : undefined;
      const ids = [...(loanUniqueId ? [loanUniqueId] : []), ...changedLoans(amendment?.content.formData ?? {})];
      return ids.map((id) => [id, process] as const);
    }),
  );

/**
 * Processes begin on loans on which nobody else decides. Where two came to be on one all the same, the one that began first
 * goes on, and the other goes by what that has left.
 */
export function demandTurn(store: Store, loanIds: readonly unknown[], processId: string): void {
  demandLent(store, loanIds);
  const earlier = loansAtWork(
    store,
    takeWhile(runningRecords(store), ({ id }) => id !== processId),
  );
  const fault = faultOfLoans(store, earlier, loanIds);
  if (fault) throw new EngineFailure(fault);
}

/** The bank can cancel what was paid out while a process decides on it. */
export function demandLent(store: Store, loanIds: readonly unknown[]): void {
  if (!loanIds.every((id) => store.find(LOANS, String(id)))) throw new EngineFailure(NEVER_LENT);
}
const NEVER_LENT = text([
  '有借据的放款已撤销，借据不复存在：请取消流程，或在申请中重新选择借据',
  'The payment of a loan was cancelled, so there is no such loan: please end the process, or choose the loans anew',
]);

/** Why loans can't be decided on: which one a process has, and which that is. */
export function faultOfLoans(
  store: Store,
  taken: ReturnType<typeof loansAtWork>,
  loanIds: readonly unknown[],
): Title | undefined {
  const id = loanIds.find((one) => taken.has(one));
  if (!id) return undefined;
  const name = String(taken.get(id)?.content.flowName);
  const loanNum = String(store.find(LOANS, String(id))?.content.formData.loanNum ?? '');
  return [
    `借据${loanNum}正在“${name}”中，请待其结束`,
    `“${englishOf(name) || name}” decides on loan ${loanNum}: please wait for its end`,
  ];
}

const AT_WORK = '该借据正在流程中，还款计划不可更改 / A process decides on this loan: its schedule stays as it is';

/** While a process decides on a loan, its schedule is that of the application. */
export function demandIdle(store: Store, loanId: unknown): void {
  if (loansAtWork(store).has(loanId)) throw unprocessable(AT_WORK);
}

/** The document of a call, which the user may change. */
export function changeable(call: Call, named?: string, id = call.params.id ?? ''): Stored {
  const name = writable(call, named);
  const document = need(call.store.find(name, id));
  const { user, internals } = call;
  const { takes, write } = ruleOf(name) ?? {};
  const isTheirs = takes
    ? takes(document, user, internals.store)
    : !isDecidedOn(name) || mayFillIn({ store: internals.store, user }, name, document, write);
  // Whoever may still number what is in force makes no other plan for it.
  const isSettled = isDecidedOn(name) && document.status === 'RELEASE' && !isInProcess(internals.store, name, document);
  if (!isTheirs || isSettled) throw forbidden();
  if (name === LOANS) demandIdle(internals.store, id);
  return document;
}
