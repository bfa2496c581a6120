import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-statistics', [
  [
    'menu-forecast',
    ['业务预测', 'Forecast'],
    '',
    '/quotationManage/forecastTool',
    ['Finance', 'CFO', 'SalesHead', 'CEO'],
  ],
]);
