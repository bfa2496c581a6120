/*
 * Puts the request for a drawdown under `menu-start`.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  ['menu-start-drawdown', ['用款申请', 'Drawdown request'], '', '/taskguide/start/drawdown', ['Sales', 'custAccount']],
]);
