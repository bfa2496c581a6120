/*
 * Offers two schedule pages, one for staff under the customers' menu and one for custAccount.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-customers', [
    ['menu-schedules', ['日程管理', 'Schedules'], '', '/Customer/ScheduleManagement', ['staff']],
  ]),
  ...menu('', [
    ['menu-own-schedules', ['我的日程', 'My schedules'], 'calendar', '/Customer/OwnSchedules', ['custAccount']],
  ]),
];
