/** Projects of factoring have a collection of their own. */
import { find, projects } from '../../story/deals';
import { document } from './parts/project';

export const examples = [document(find(projects, 'project3'))];
