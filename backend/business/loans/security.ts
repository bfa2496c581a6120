/**
 * Who stands in for loans that were paid out. Guarantees belong to the limits from which the loans were drawn; the contracts
 * on them are signed for the limit.
 */
import { loansOwed } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { changeInPlace, releasedOf } from '@backend/store/versions';
import { isEqual, uniqWith } from 'lodash-es';
import type { Guarantee } from '@/business/credit/records';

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
