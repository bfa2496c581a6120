import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Lease/LitigationManagementBasicInfo',
    title: ['诉讼案件', 'Lawsuits'],
    component: () => import('./pages/LawsuitPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
