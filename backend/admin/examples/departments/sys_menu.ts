/*
 * Puts the page of departments and people into the system menu.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-system', [
  ['menu-departments', ['部门与人员信息', 'Departments and people'], 'contacts', '/auth/departments', ['admin']],
]);
