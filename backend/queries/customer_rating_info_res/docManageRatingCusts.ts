/*
 * Passes all values of the query on to `ratedCustomers`, which chooses.
 */
import type { StoredQuery } from '../../contract';
import { ratedCustomers } from '../../workflow/limitPapers';

export const query: StoredQuery = (values, call) => ratedCustomers(call, values);
