/** The firm decides whether a customer is sued. */
import { lessLate } from '@backend/business/collection/customerProcesses';
import { dayOf } from '@backend/business/collection/overdueCustomers';
import type { Store } from '@backend/server/contract';
import { type Title, text } from '@backend/server/texts';
import { save, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { suedIn } from '@/business/litigation/application';
import { CASES, type ContractDetail, YES } from '@/business/litigation/records';
import { addAmounts, sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { claimsOn } from './claims';

const NOT_LATE = text(['该客户没有逾期款项，无需诉讼！', 'This customer isn’t late: there is nothing to sue for!']);
const UNDER_WAY = text(['该客户的诉讼申请处于流程中！', 'A lawsuit against this customer is applied for already!']);

/**
 * Starts only for a customer who is found and has late claims on the day of `now`, and only if no
 * application of the same definition is running for them. The facts it returns name the customer,
 * their sales contact and their collector.
 */
export function beginLawsuit({ definitionId, store, context, now }: ProcessStart): ContextFacts {
  const custId = String(context.custId ?? '');
  const customer = store.find('customer_basic_info_res', custId);
  if (!customer || !claimsOn(store, custId, dayOf(now)).length) throw new EngineFailure(NOT_LATE);
  // Other kinds of process on the same customer don't block this one, because the definition has
  // to match too.
  const isSame = runningRecords(store).some(
    ({ content }) => content.flowDefId === definitionId && content.formData.custId === custId,
  );
  if (isSame) throw new EngineFailure(UNDER_WAY);
  // The form's own `custId` is the customer's code, not the record id that `find` used. It is
  // renamed here so that the returned `custId` stays the record id.
  const { custId: custCode, custName, primaryMG, collector } = customer.content.formData as Record<string, unknown>;
  return { custId, custName, custCode, sales: primaryMG, collectorField: collector };
}

/**
 * The result may be missing, so the callers use optional chaining or test it first.
 */
const caseIn = (store: Store, { litigationUniqueId }: ContextFacts) =>
  store.find(CASES.collectionName, String(litigationUniqueId ?? ''));

/**
 * The agreements are read from the stored case; the context only has to supply
 * `litigationUniqueId`.
 */
const suedOn = (store: Store, context: ContextFacts): ContractDetail[] =>
  suedIn<ContractDetail>(caseIn(store, context)?.content.formData.litigationContractDetail);

export const hasClaims = (store: Store, context: ContextFacts): boolean => suedOn(store, context).length > 0;

/** What is owed on a day on the agreements that are sued on, whatever the application says. */
function claimedOn(store: Store, context: ContextFacts, now?: Date): number {
  // The application decides only which agreements count; the amounts are worked out afresh. If 100
  // is claimed on one late agreement and 50 on another, and only the first is sued on, the result
  // is 100.
  const codes = new Set(suedOn(store, context).map(({ ContractCodeSchedule }) => ContractCodeSchedule));
  const claims = claimsOn(store, String(caseIn(store, context)?.content.formData.custId ?? ''), dayOf(now));
  return sumOf(
    claims.filter(({ ContractCodeSchedule }) => codes.has(ContractCodeSchedule)),
    'claimed',
  );
}

/**
 * Without agreements to sue on it gives an empty object rather than an amount of zero.
 */
export const claimedIn = (store: Store, context: ContextFacts): Readonly<Record<string, number>> =>
  hasClaims(store, context) ? { [CLAIMED]: claimedOn(store, context) } : {};

/** Nobody should be sued for what came in since that was applied for. */
export function remarksOnPaid(store: Store, context: ContextFacts, now: Date): Title[] {
  // Remarks are made only while a running process holds this case; otherwise the list is empty.
  const found = caseIn(store, context);
  const isRunning = runningRecords(store).some(
    ({ content }) => found && content.formData.litigationUniqueId === found.id,
  );
  // What the application recorded, rent plus late charges. With 1,000 and 20 on file and 700 owed
  // now, `lessLate` gets the pair 700 and 1,020.
  const then = sumOf(suedOn(store, context), (one) => addAmounts(one.overdueRent, one.overdueInterest));
  return isRunning ? lessLate(store, found?.content.formData.custId, [claimedOn(store, context, now), then]) : [];
}
/**
 * `claimedIn` above can use this although it is declared later, because it reads it only when
 * called. A call while the module still loads would throw.
 */
const CLAIMED = text(['诉讼标的额', 'Claimed']);

/** A case that nobody wants to bring to court is over. */
export function endLawsuit({ outcome, context, store, record }: ProcessEnd): void {
  // An approved case stays as it is. After any other outcome it is saved as over, under the user
  // who created the process record.
  const found = caseIn(store, context);
  if (found && outcome !== 'approved') {
    save(store, CASES.collectionName, withFields(found, { isCaseOver: YES }), record.createdUserId);
  }
}
