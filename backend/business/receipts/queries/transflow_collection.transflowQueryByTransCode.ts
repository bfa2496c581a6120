import type { StoredQuery } from '@backend/server/contract';
import { flowsIn } from '../items';

/** The receipt with a number of the bank. */
export const query: StoredQuery = ({ transCode }, { store }) =>
  flowsIn(store).filter((flow) => flow.transCode === transCode) as unknown as Record<string, unknown>[];
