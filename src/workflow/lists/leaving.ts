import { returnTo } from '@/core/routing/navigation';
import type { ScreenLocation } from '@/core/routing/routes';
import { workLists } from './workLists';

const TERMINATION = { history: 'termination', path: '/taskguide/terminationProcess' };

/** Back from a task to the list that its address names; without one, to what there is to do. */
export function leaveTask({ query }: Pick<ScreenLocation, 'query'>): void {
  const list = [...Object.values(workLists), TERMINATION].find(({ history }) => history === query.history);
  returnTo((list ?? workLists.toDo).path);
}
