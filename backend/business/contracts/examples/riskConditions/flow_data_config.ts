/*
 * Sets up the start page 'paymentTermsFulfilled': a payment is ticked in the list
 * 'paymentFulfilledCreate', and contextMap carries its fields over, planPaymentDate becoming
 * grantDate.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('paymentTermsFulfilled', {
    queryCode: 'paymentFulfilledCreate',
    serviceName: 'contract',
    emptyMsg: '请先勾选数据！',
    contextMap: {
      factorUniqueId: 'factorUniqueId',
      grantDate: 'planPaymentDate',
      grantCount: 'grantCount',
      custCode: 'custCode',
      custName: 'custName',
      custEnName: 'custEnName',
      grantId: 'grantId',
    },
  }),
];
