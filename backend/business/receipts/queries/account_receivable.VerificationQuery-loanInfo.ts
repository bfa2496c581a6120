import type { StoredQuery } from '@backend/server/contract';
import { uniq } from 'lodash-es';
import { itemsOf } from '../items';

/** The loans that a receipt has paid. */
export const query: StoredQuery = ({ flowid }, { store }) =>
  uniq(itemsOf(store, String(flowid)).flatMap(({ loanId }) => loanId ?? [])).map((loanId) => ({ loanId }));
