/** What a drawdown can have of its limit. */
import { availableFor } from '@backend/business/credit/limitParts';
import type { Routes } from '@backend/server/contract';
import { need } from '@backend/store/versions';

export const callers = 'everybody';

/**
 * The drawdown has to be found in the caller's own store; the amount is then worked out on the
 * internal one.
 */
export const routes: Routes = {
  'GET /api/contract/drawdowns/:id/available': ({ store, internals, params }) => ({
    amount: availableFor(internals.store, need(store.find('contract_main_info', params.id ?? ''))),
  }),
};
