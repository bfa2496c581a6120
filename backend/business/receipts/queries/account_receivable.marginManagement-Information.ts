import type { StoredQuery } from '@backend/server/contract';
import { depositsOf } from '../depositMoves';

/** The deposits that were agreed for a loan, also those of which nothing is left. */
export const query: StoredQuery = ({ activationId }, { store }) =>
  depositsOf(store)
    .filter(({ receivable }) => receivable.content.loanId === activationId)
    .map(({ payer, marginCollectAmount, marginRemain }) => ({
      activationId,
      payer,
      marginCollectAmount,
      marginRemain,
    }));
