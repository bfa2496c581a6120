/*
 * Describes the start page of a supplementary agreement, where the id of the chosen contract
 * becomes factorUniqueId.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('SupplementaryAgreement', {
    queryCode: 'supplementContracts',
    serviceName: 'contract',
    emptyMsg: '请先勾选合同！',
    contextMap: { factorUniqueId: 'id' },
    conditionArray: [{ contextKey: 'factorUniqueId', path: 'id' }],
  }),
];
