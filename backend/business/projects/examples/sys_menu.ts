/*
 * Adds one entry to each of three menus: two are for staff, while adjusting a project is for
 * Sales, who also file that request.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-projects', [
    ['menu-project-information', ['项目信息', 'Project information'], '', '/Project/ProjectQuery', ['staff']],
  ]),
  ...menu('menu-start', [
    ['menu-start-adjustment', ['项目调整', 'Adjust a project'], '', '/Project/adjust', ['Sales']],
  ]),
  ...menu('menu-leases', [
    ['menu-risk-conditions', ['风控条件管理', 'Risk conditions'], '', '/RiskManagement', ['staff']],
  ]),
];
