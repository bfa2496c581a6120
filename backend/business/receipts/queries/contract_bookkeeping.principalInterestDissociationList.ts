/*
 * Translates the fields of a search form into the parameters of statementsOn, which does all the
 * filtering.
 */
import type { StoredQuery } from '@backend/server/contract';
import { query as statementsOn } from './contract_bookkeeping.statementsOnQuery';

export const callers = 'everybody';

/** The same terms as the list's search form names them. */
export const query: StoredQuery = (typed, call) => {
  const of = (field: string) => typed[`queryFormData.${field}`];
  // No applyDate is handed over, so lateness is that of today. Fields left empty set no condition.
  return statementsOn(
    {
      contractCode: of('singleFactorProtocolCode'),
      ActivationNoFrom: of('activationStart'),
      ActivationNoTo: of('activationEnd'),
      state: of('contractState'),
      custCode: of('custNo'),
      debtorName: of('custName'),
    },
    call,
  );
};
