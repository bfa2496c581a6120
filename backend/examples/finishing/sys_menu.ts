/*
 * Adds one entry under `menu-start`, for the role `OP`.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-start', [
  ['menu-start-finish', ['合同结清', 'End of a contract'], '', '/taskguide/start/contractFinish', ['OP']],
]);
