/*
 * Builds a document for each project except project3, whose collection is separate.
 */
import { projects } from '../../story/deals';
import { document } from './parts/project';

export const examples = projects.filter(({ id }) => id !== 'project3').map(document);
