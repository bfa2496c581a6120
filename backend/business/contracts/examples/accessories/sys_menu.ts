/*
 * Adds two entries below menu-start, for signing guarantees and for renewing them; Legal gets only
 * the first.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-start', [
  [
    'menu-start-accessories',
    ['担保合同签订', 'Signing of guarantees'],
    '',
    '/taskguide/start/contractAccessoryProcess',
    ['Sales', 'Legal'],
  ],
  [
    'menu-start-renewals',
    ['担保合同续签', 'Renewal of guarantees'],
    '',
    '/taskguide/start/GuaranteeContractRenewal',
    ['Sales'],
  ],
]);
