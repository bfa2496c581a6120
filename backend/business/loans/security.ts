/**
 * Who stands in for loans that were paid out. Guarantees belong to the limits from which the loans were drawn; the contracts
 * on them are signed for the limit.
 */
import { changedTo, tellOfReliefs, without } from '@backend/business/credit/reliefs';
import { loansOwed } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, releasedOf, save, withFields } from '@backend/store/versions';
import { isEqual, uniqWith } from 'lodash-es';
import type { Guarantee, Limit } from '@/business/credit/records';

const LIMITS = 'limit_credit_info';

export function limitsBehind(store: Store, custId: unknown): Stored[] {
  const contracts = loansOwed(store, custId).map(({ content }) =>
    store.find(releasedOf('contract_main_info'), String(content.formData.contractId)),
  );
  const ids = new Set(contracts.map((contract) => contract?.content.formData.limitId));
  return store.all(releasedOf(LIMITS)).filter(({ id }) => ids.has(id));
}

export const securityOf = (store: Store, custId: unknown): Guarantee[] =>
  uniqWith(
    limitsBehind(store, custId).flatMap(({ content }) => (content.formData.guarantees ?? []) as Guarantee[]),
    isEqual,
  );

interface Request {
  custId?: unknown;
  guarantees?: readonly Guarantee[];
  /** As they were when the request began. */
  guaranteesBefore?: readonly Guarantee[];
}

/** What a request asks for, on what stands by now. */
function askedSecurity(store: Store, { custId, guarantees, guaranteesBefore }: Request): Guarantee[] {
  const now = securityOf(store, custId);
  return changedTo({ before: guaranteesBefore ?? now, asked: guarantees, now });
}

/** Whoever works on a request, or decides on it, sees who stands in by now. */
export function renewRequest(store: Store, collection: string, id: unknown, by: string): void {
  const request = store.find(collection, String(id ?? ''));
  const guaranteesBefore = request && securityOf(store, request.content.formData.custId);
  if (!request || isEqual(guaranteesBefore, request.content.formData.guaranteesBefore)) return;
  const fields = { guaranteesBefore, guarantees: askedSecurity(store, request.content.formData) };
  save(store, collection, withFields(request, fields), by);
}

export function changeSecurity(store: Store, request: Request, by?: string): void {
  const guarantees = askedSecurity(store, request);
  for (const { id } of limitsBehind(store, request.custId)) changeGuarantees(store, id, guarantees, by);
}

/** An application that has the limit in its hands goes on with what it asks for, on the guarantees that stand from now on. */
function changeGuarantees(store: Store, id: string, guarantees: readonly Guarantee[], by?: string): void {
  const securityIn = (limit: Stored | undefined) => (limit?.content.formData as Limit | undefined)?.guarantees;
  const before = securityIn(store.find(releasedOf(LIMITS), id));
  const change = (copy: Stored) => ({
    guarantees:
      copy.status === 'RELEASE' ? guarantees : changedTo({ before, asked: securityIn(copy), now: guarantees }),
  });
  changeInPlace(store, LIMITS, id, change, by);
}

/** Some stand in no more for what was drawn on these limits, and operations prepare their papers. */
export function relieveSecurity(
  store: Store,
  limits: readonly Stored[],
  relieved: readonly Guarantee[],
  sent: { by: string; at: Date },
): void {
  for (const { id, content } of limits) {
    const limit: Limit = content.formData;
    const guarantees = without(limit.guarantees, relieved);
    tellOfReliefs(store, id, { ...limit, guarantees }, sent);
    changeGuarantees(store, id, guarantees, sent.by);
  }
}
