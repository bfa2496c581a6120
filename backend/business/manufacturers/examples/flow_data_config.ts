/*
 * Has the approval of a manufacturer's project start from a ticked customer, whose name and id go
 * into its context.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('manufactureProjectApproval', {
    queryCode: 'flowStartCustomers',
    serviceName: 'customer',
    emptyMsg: text(['请先勾选客户！', 'Please tick a customer first!']),
    contextMap: { custName: 'content.formData.custName', custId: 'uniqueId' },
  }),
];
