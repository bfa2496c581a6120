import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/ConferManage/ReviewMeeting',
    title: ['评审会议', 'Review meeting'],
    component: () => import('./pages/ReviewMeetingPage'),
  },
  {
    path: '/ConferManage/CreateConference',
    title: ['创建会议', 'New conference'],
    component: () => import('./pages/CreateConferencePage'),
  },
] satisfies RouteRecord[];
