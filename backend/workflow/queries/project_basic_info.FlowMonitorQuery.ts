import type { StoredQuery } from '@backend/server/contract';
import { projectsIn } from '../projects';

/** How far the projects have come. */
export const query: StoredQuery = (_, call) => projectsIn(call);
