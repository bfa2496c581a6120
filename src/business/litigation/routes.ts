/*
 * Offers staff the page of a lawsuit, whose code is loaded on demand, and a start page for the
 * application.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/Lease/LitigationManagementBasicInfo',
    title: ['诉讼案件', 'Lawsuits'],
    component: () => import('./pages/LawsuitPage'),
    authority: 'staff',
  },
  startPage('lawsuitApplication', ['诉讼申请', 'Lawsuit application']),
] satisfies RouteRecord[];
