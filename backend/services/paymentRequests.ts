/** What is left of the planned payment that somebody requests. */
import type { Routes } from '../contract';
import { need } from '../versions';
import { REQUESTS, standingOf } from '../workflow/paymentRequests';

export const callers = 'staff';

export const routes: Routes = {
  // Requests of others count, too, whether or not this user sees them.
  'GET /api/contract/paymentRequests/:id/standing': ({ store, internals, params }) =>
    standingOf(internals.store, need(store.find(REQUESTS, params.id ?? ''))),
};
