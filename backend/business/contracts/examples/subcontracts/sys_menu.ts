/*
 * Adds the starts of the lease and the factoring contract to 'menu-start'. Each path ends in the
 * key of its start page, so the two have to be renamed together.
 */
import { menu } from '@backend/exampleData/menus';

const BEGIN = ['Sales', 'BD'];

export const examples = menu('menu-start', [
  [
    'menu-start-leaseContractProcess',
    ['租赁合同审批', 'Lease contract'],
    '',
    '/taskguide/start/leaseContractProcess',
    BEGIN,
  ],
  [
    'menu-start-factorrContractProcess',
    ['保理合同审批', 'Factoring contract'],
    '',
    '/taskguide/start/factorrContractProcess',
    BEGIN,
  ],
]);
