/*
 * Starts a lawsuit application from the customer list `lawsuitStart` and carries the ticked
 * customer's id and name into the context.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('lawsuitApplication', {
    queryCode: 'lawsuitStart',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选客户！', 'Please tick a customer first!']),
    contextMap: { custId: 'custId', custName: 'custName' },
    conditionArray: [{ contextKey: 'custId', path: 'custId' }],
  }),
];
