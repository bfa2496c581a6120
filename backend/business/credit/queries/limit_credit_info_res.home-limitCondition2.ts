import type { StoredQuery } from '@backend/server/contract';
import { limitConditionOf } from '../limitCondition';

/** The same for customers of whose limits none is in force. */
export const query: StoredQuery = ({ custId }, { store, now }) => [
  { avaliableAmountRatio: 0, ...limitConditionOf(store, custId, false, now()) },
];
