/** What a project can have of its limits, for whoever decides on it. */
import type { Routes } from '@backend/server/contract';
import { leftForProject } from '../projectLife';

export const callers = 'staff';

export const routes: Routes = {
  'GET /api/contract/projects/:id/available': ({ internals, params, now }) =>
    leftForProject(internals.store, params.id ?? '', now()),
};
