/*
 * Lists the addresses of the schedule screens, whose pages are loaded when they are opened.
 */
import type { RouteRecord } from '@/core/routing/routes';

/**
 * Shared by two routes, so both addresses lead to the same screen.
 */
const management = () => import('./pages/ScheduleManagementPage');

export default [
  { path: '/Customer/ScheduleManagement', title: ['日程管理', 'Schedules'], component: management },
  // The same screen shows business partners their own.
  { path: '/Customer/OwnSchedules', title: ['我的日程', 'My schedules'], component: management },
  { path: '/Customer/Schedule', title: ['客户日程', 'Schedule'], component: () => import('./pages/SchedulePage') },
] satisfies RouteRecord[];
