/*
 * Puts the collectors' screens into the menu for assets, from the desk and its contacts to the
 * overdue projects and the loans after the payout. Each entry names its page and the roles that
 * see it.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * One list for nearly all entries, so a role added here gets the whole group.
 */
const COLLECTORS = ['Collector', 'Legal', 'SalesHead', 'admin'];

/**
 * Sales people see the last entry alone, the loans that are paid out.
 */
export const examples = menu('menu-assets', [
  ['menu-collection-desk', ['催收工作台', 'Whom to call'], '', '/Collection/CollectionDesk', COLLECTORS],
  ['menu-collection-sheet', ['催收工作表', 'Collection worksheet'], '', '/Collection/CollectionDetailAPP', COLLECTORS],
  [
    'menu-collection-records',
    ['催收明细查询', 'Collection records'],
    '',
    '/Collection/CollectionDetailQuery',
    COLLECTORS,
  ],
  ['menu-collection-contacts', ['催收记录', 'Contacts'], '', '/Collection/Contacts', COLLECTORS],
  [
    'menu-collection-schedule',
    ['催收计划查询', 'What comes next'],
    '',
    '/Collection/CollectionScheduleQuery',
    COLLECTORS,
  ],
  ['menu-collection-projects', ['逾期项目统计', 'Overdue projects'], '', '/Collection/OverdueProjects', COLLECTORS],
  [
    'menu-collection-loans',
    ['贷后管理', 'After the payout'],
    '',
    '/Collection/PostLoanManagement',
    [...COLLECTORS, 'Sales'],
  ],
]);
