/** What a drawdown can have of its limit. */
import { freeToDraw } from '@backend/business/credit/limitParts';
import { occupiedBy } from '@backend/business/credit/services/limitAmounts';
import type { Routes } from '@backend/server/contract';
import { need, releasedOf } from '@backend/store/versions';
import { addAmounts } from '@/core/money';

export const callers = 'everybody';

export const routes: Routes = {
  // What it has taken up itself counts, too: it is what others leave.
  'GET /api/contract/drawdowns/:id/available': ({ store, internals, params }) => {
    const { id, content } = need(store.find('contract_main_info', params.id ?? ''));
    const limit = internals.store.find(releasedOf('limit_credit_info'), String(content.formData.limitId));
    const free = limit && freeToDraw(internals.store, limit, content.formData.businessType);
    return { amount: Math.max(0, addAmounts(free, occupiedBy(internals.store, id))) };
  },
};
