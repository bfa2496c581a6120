/** What is left of the planned payment that somebody requests. */
import type { Routes } from '@backend/server/contract';
import { need } from '@backend/store/versions';
import { REQUESTS, standingOf } from './paymentRequests';

export const callers = 'staff';

export const routes: Routes = {
  // Requests of others count, too, whether or not this user sees them.
  'GET /api/contract/paymentRequests/:id/standing': ({ store, internals, params }) =>
    standingOf(internals.store, need(store.find(REQUESTS, params.id ?? ''))),
};
