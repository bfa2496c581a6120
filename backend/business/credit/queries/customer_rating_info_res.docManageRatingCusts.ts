/*
 * Swaps the arguments: ratedCustomers takes the call first, then all values.
 */
import type { StoredQuery } from '@backend/server/contract';
import { ratedCustomers } from '../limitPapers';

export const query: StoredQuery = (values, call) => ratedCustomers(call, values);
