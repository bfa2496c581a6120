import { openWorkspace } from '../opening';
import type { Row } from './row';
import type { WorkList } from './workLists';

/** Opens a task to work on it. */
export const openTask = ({ contextId }: Row, { history }: WorkList): void => openWorkspace(contextId, { history });
