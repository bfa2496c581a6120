/*
 * Makes one route per work list, all loading the same page; that page finds its list by path, so
 * each path must match one in `workLists`.
 */
import type { RouteRecord } from '@/core/routing/routes';

const lists = [
  ['/taskguide/workList', ['待办任务', 'To do']],
  ['/taskguide/passUnClosedWorkList', ['在办任务', 'Under way']],
  ['/taskguide/passClosedWorkList', ['办结任务', 'Ended']],
  ['/taskguide/passClosedCopyWorkList', ['办结抄送', 'Ended copies']],
] as const;

export default lists.map(
  ([path, title]): RouteRecord => ({
    path,
    title,
    component: () => import('./WorkListPage'),
  }),
);
