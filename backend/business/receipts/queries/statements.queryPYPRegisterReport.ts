/*
 * Picks the processes whose payoutId names a stored payment, and reads from the steps of each when
 * finance got it and who has to act now.
 */
import type { StoredQuery } from '@backend/server/contract';
import { stationOf } from '@backend/workflow/definitions';
import { nameOf } from '@backend/workflow/people';
import { isOpen, itemsOf, processes } from '@backend/workflow/records';
import { PAYMENTS } from '../payments';

/** When the process of a payment came to finance, and whom it waits for. */
export const query: StoredQuery = (_, { internals: { store } }) => {
  const paid = new Set(store.all(PAYMENTS).map(({ id }) => id));
  return store
    .all('flow_business_record')
    .filter(({ content }) => paid.has(String(content.formData.payoutId)))
    .flatMap(({ id: procInstId }) => {
      const { key = '' } = processes.find(store, procInstId) ?? {};
      const steps = itemsOf(store, procInstId).filter(({ kind }) => kind === 'step');
      // Searching from the end finds the later step if a process came to finance twice. A step
      // with act 1 never counts.
      const atFinance = steps.findLast(({ act }) => act > 1 && stationOf(key, act).roles?.includes('Finance'));
      // A step that somebody holds waits for that person alone, otherwise for all its takers.
      const waitsFor = steps.filter(isOpen).flatMap(({ takers, holderId }) => holderId ?? takers.map(({ id }) => id));
      return { procInstId, faptime: atFinance?.startedAt, name: waitsFor.map((id) => nameOf(store, id)).join('、') };
    });
};
