/*
 * Adds the hand-over of cases to the start menu, for collectors.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-transfer', ['案件移交', 'Hand-over of cases'], '', '/Collection/CasesToTransfer', ['Collector']],
]);
