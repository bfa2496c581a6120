import type { StoredQuery } from '@backend/server/contract';
import { limitConditionOf } from '../limitCondition';

/** What a customer can still draw. */
export const query: StoredQuery = ({ custId }, { store, now }) => [{ ...limitConditionOf(store, custId, true, now()) }];
