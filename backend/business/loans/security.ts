/**
 * Who stands in for loans that were paid out. Guarantees belong to the limits from which the loans were drawn; the contracts
 * on them are signed for the limit.
 */
import { standing, tellOfReliefs } from '@backend/business/credit/reliefs';
import { loansOwed } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, releasedOf } from '@backend/store/versions';
import { differenceBy, isEqual, uniqWith } from 'lodash-es';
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

export function changeSecurity(store: Store, custId: unknown, guarantees: readonly Guarantee[], by?: string): void {
  for (const { id } of limitsBehind(store, custId)) changeInPlace(store, LIMITS, id, { guarantees }, by);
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
    const guarantees = differenceBy(limit.guarantees ?? [], relieved, standing);
    tellOfReliefs(store, id, { ...limit, guarantees }, sent);
    changeInPlace(store, LIMITS, id, { guarantees }, sent.by);
  }
}
