/*
 * Sets up the start of gradationDeliverApprovall from the instalmentScheduleStart list, carrying
 * the uniqueId of the ticked contract as factorUniqueId.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('gradationDeliverApprovall', {
    queryCode: 'instalmentScheduleStart',
    serviceName: 'contract',
    emptyMsg: '请先勾选合同！',
    contextMap: { factorUniqueId: 'uniqueId', custName: 'custName', custEnName: 'custEnName' },
    conditionArray: [{ contextKey: 'factorUniqueId', path: 'uniqueId' }],
  }),
];
