/** Who may have schedules made, and how they ask. */
import { loansAtWork } from '@backend/business/loans/decidable';
import { forbidden, unprocessable, writable } from '@backend/server/calls';
import { ruleOf } from '@backend/server/collectionRules';
import type { Call, Store, Stored } from '@backend/server/contract';
import { need } from '@backend/store/versions';
import { isDecidedOn } from '@backend/workflow/definitions';
import { isInProcess, mayFillIn } from '@backend/workflow/subjects';
import { LOANS } from './storedSchedules';

/** Reads become writes only at a press: a stored setting that asks the same address bears no mark. */
export function demandPress({ headers }: Call): void {
  if (!headers['idempotency-key']) throw unprocessable('还款计划只能手动生成 / Schedules are made at a press only');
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
