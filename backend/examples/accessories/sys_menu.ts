/*
 * Hangs the entry that starts contractAccessoryProcess below 'menu-start', for Sales and Legal.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-start', [
  [
    'menu-start-accessories',
    ['担保合同签订', 'Signing of guarantees'],
    '',
    '/taskguide/start/contractAccessoryProcess',
    ['Sales', 'Legal'],
  ],
]);
