/*
 * Makes the page of one payout reachable; the payout list links here with `?id=`.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Contract/activation',
    title: ['放款信息', 'Payout'],
    // Imported on the first visit, so the page's code loads separately.
    component: () => import('./pages/ActivationTabs'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
