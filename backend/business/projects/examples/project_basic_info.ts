/*
 * Keeps the projects that are not factoring, in the same document shape.
 */
import { isFactoring, projects } from '@backend/story/deals';
import { document } from './parts/project';

export const examples = projects.filter((one) => !isFactoring(one)).map(document);
