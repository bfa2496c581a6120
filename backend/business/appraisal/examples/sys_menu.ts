/*
 * Adds the page of department plans to the menu `menu-statistics`.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-statistics', [
  [
    'menu-department-plans',
    ['部门考核计划', 'Plans of departments'],
    '',
    '/PerformanceAppraisal/DepartmentPlan',
    ['performanceAppraisal', '24'],
  ],
]);
