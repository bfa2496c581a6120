import type { StoredQuery } from '@backend/server/contract';
import { partiesOf } from '../parties';

/** Companies and persons, to choose one of them. */
export const query: StoredQuery = (_, { store }) => [...partiesOf(store, 'BP'), ...partiesOf(store, 'person')];
