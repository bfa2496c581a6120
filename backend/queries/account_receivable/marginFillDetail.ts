import type { StoredQuery } from '../../contract';
import { movesOf } from '../../rents/depositMoves';

/** What was paid into a deposit. */
export const query: StoredQuery = (
  { 'props.refData.activationId': activationId, 'props.refData.payer': payer },
  { store },
) => movesOf(store, { activationId, payer }, (kind) => kind === 'fill').map((move) => ({ ...move, uniqueId: move.id }));
