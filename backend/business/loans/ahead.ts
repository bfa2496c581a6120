/*
 * Works out the position of each released loan for the given day, one at a time as the caller
 * asks.
 */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Ahead } from '@backend/server/workAhead';
import { releasedOf } from '@backend/store/versions';
import { positionOf } from './positions';

export const ahead: Ahead = function* (store, today) {
  for (const loan of store.all(releasedOf(LOANS))) yield positionOf(store, loan, today);
};
