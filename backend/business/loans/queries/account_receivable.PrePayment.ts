import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { earlierThan } from '../earlyEnds';

/** What is open of the terms before one of a loan. A term that isn't there has no row. */
export const query: StoredQuery = ({ loanId, term }, { store, now }) => {
  const earlier = earlierThan(store, loanId, term, dayjs(now()).format('YYYY-MM-DD'));
  return earlier ? [{ ...earlier }] : [];
};
