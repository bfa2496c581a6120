/** Who may have schedules made, and how they ask. */
import { forbidden, unprocessable, writable } from '../calls';
import type { Call, Stored } from '../contract';
import { ruleOf } from '../rules';
import { need } from '../versions';
import { isDecidedOn } from '../workflow/definitions';
import { mayFillIn } from '../workflow/subjects';

/** Reads become writes only at a press: a stored setting that asks the same address bears no mark. */
export function demandPress({ headers }: Call): void {
  if (!headers['idempotency-key']) throw unprocessable('还款计划只能手动生成 / Schedules are made at a press only');
}

/** The document of a call, which the user may change. */
export function changeable(call: Call, name = writable(call), id = call.params.id ?? ''): Stored {
  const document = need(call.store.find(writable(call, name), id));
  const { user, internals } = call;
  const { takes, write } = ruleOf(name) ?? {};
  const isTheirs = takes
    ? takes(document, user, internals.store)
    : !isDecidedOn(name) || mayFillIn({ store: internals.store, user }, name, document, write);
  if (!isTheirs) throw forbidden();
  return document;
}
