/*
 * Ties the message paths to pages that are imported only when visited. The management and picture
 * pages name the authority 'message:edit'; the user's own messages name none.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { RECEIVED } from '../constants';

export default [
  { path: RECEIVED, title: ['我的消息', 'My messages'], component: () => import('./pages/ReceivedPage') },
  {
    path: '/Message/management',
    title: ['消息管理', 'Manage messages'],
    component: () => import('./pages/ManagementPage'),
    authority: 'message:edit',
  },
  {
    path: '/Message/pictures',
    title: ['广告图片', 'Pictures for partners'],
    component: () => import('./pages/PicturesPage'),
    authority: 'message:edit',
  },
] satisfies RouteRecord[];
