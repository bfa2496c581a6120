import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-letters', ['催收函申请', 'Letters to customers'], '', '/taskguide/start/JoxWaive', ['Collector']],
]);
