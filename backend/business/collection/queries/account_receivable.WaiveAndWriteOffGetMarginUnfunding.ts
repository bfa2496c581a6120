/*
 * Answers with a single row: whatever `leftWith` gives for the customer.
 */
import type { StoredQuery } from '@backend/server/contract';
import { leftWith } from '../waivers';

export const query: StoredQuery = ({ custId }, { store }) => [leftWith(store, custId)];
