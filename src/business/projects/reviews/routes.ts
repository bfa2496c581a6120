/*
 * Maps the addresses of the review screens to their titles and pages. Each page is imported on
 * demand, and the list of project committees also names an authority. Other code navigates to
 * these paths by literal text, so both must change together.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/ConferManage/ReviewMeeting',
    title: ['评审会议', 'Review meeting'],
    component: () => import('./pages/ReviewMeetingPage'),
  },
  {
    path: '/ConferManage/ProjectReviewers',
    title: ['项目评审委员', 'Committees of projects'],
    component: () => import('./pages/ProjectReviewersPage'),
    authority: 'CRO',
  },
  {
    path: '/LimitBasicInfoView',
    title: ['额度信息', 'Limit'],
    component: () => import('./pages/LimitBasicInfoView'),
  },
  {
    path: '/ConferManage/CreateConference',
    title: ['创建会议', 'New conference'],
    component: () => import('./pages/CreateConferencePage'),
  },
] satisfies RouteRecord[];
