import { isPhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import type { Row } from './row';
import type { WorkList } from './workLists';

/** Opens a task to work on it. */
export function openTask({ contextId }: Row, { history }: WorkList): void {
  const place = isPhone() ? '/App' : '/taskguide';
  navigate(`${place}/embeddedWorkSpace/workspace`, { taskGuideContextId: contextId, history });
}
