/*
 * Answers with what debtors finds for the call, ignoring the query's values.
 */
import type { StoredQuery } from '@backend/server/contract';
import { debtors } from '../debtors';

export const query: StoredQuery = (_, call) => debtors(call);
