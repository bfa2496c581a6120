/*
 * Lists all input tax bills with their joined fields, unfiltered.
 */
import type { StoredQuery } from '@backend/server/contract';
import { inputTaxRows } from '../inputTax/rows';

export const query: StoredQuery = (_, { store }) => inputTaxRows(store);
