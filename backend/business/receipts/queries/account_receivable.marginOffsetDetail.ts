import type { StoredQuery } from '@backend/server/contract';
import { movesOf } from '../depositMoves';

/** What was taken from a deposit. */
export const query: StoredQuery = (
  { 'props.refData.activationId': activationId, 'props.refData.payer': payer },
  { store },
) => movesOf(store, { activationId, payer }, (kind) => kind !== 'fill').map((move) => ({ ...move, uniqueId: move.id }));
