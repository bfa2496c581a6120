import { isPhone } from '@/core/device';
import { navigate, type Query } from '@/core/routing/navigation';

/** Opens a task where it is worked on: phones have a workspace of their own. */
export function openWorkspace(taskGuideContextId: string, query?: Query): void {
  const place = isPhone() ? '/App' : '/taskguide';
  navigate(`${place}/embeddedWorkSpace/workspace`, { taskGuideContextId, ...query });
}
