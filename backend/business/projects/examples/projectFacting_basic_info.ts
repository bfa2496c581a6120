/** Projects of factoring have a collection of their own. */
import { isFactoring, projects } from '@backend/story/deals';
import { document } from './parts/project';

export const examples = projects.filter(isFactoring).map(document);
