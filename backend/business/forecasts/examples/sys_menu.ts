/*
 * Lists two statistics menu entries: the backlog for staff, the forecast for four roles.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-statistics', [
  ['menu-backlog', ['待放款业务', 'Backlog'], '', '/quotationManage/backlogPipeline', ['staff']],
  [
    'menu-forecast',
    ['业务预测', 'Forecast'],
    '',
    '/quotationManage/forecastTool',
    ['Finance', 'CFO', 'SalesHead', 'CEO'],
  ],
]);
