import { LESSEES } from '@backend/business/schedules/lessees';
import type { StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';

/** The projects for whose lessees money can be asked for. */
export const query: StoredQuery = (_, { store }) =>
  store.all(releasedOf(LESSEES.projects)).map((project) => ({ ...project.content.formData, ...project }));
