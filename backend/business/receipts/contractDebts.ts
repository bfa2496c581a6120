/** What is still owed on a contract, over all that was paid out on it. */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { compareAmounts, subtractAmounts, sumOf } from '@/core/money';
import { receivableOf } from './receivables';

const byContract = allBy(({ content }) => content.formData.contractId);

/** The loans that were paid out. */
export const loansOf = (store: Pick<Store, 'all'>, contractId: string): readonly Stored[] =>
  byContract(store.all(releasedOf(LOANS)), contractId);

/** Those and the ones that are applied for. */
export const allLoansOf = (store: Pick<Store, 'all'>, contractId: string): readonly Stored[] =>
  byContract(store.all(LOANS), contractId);

export const owedOn = (store: Store, contractId: string): number =>
  sumOf(
    loansOf(store, contractId)
      .flatMap(({ id }) => receivableOf(store, id)?.content.debt ?? [])
      .filter(({ planCollectAmount, collectedAmount }) => compareAmounts(planCollectAmount, collectedAmount) > 0),
    ({ planCollectAmount, collectedAmount }) => subtractAmounts(planCollectAmount, collectedAmount),
  );
