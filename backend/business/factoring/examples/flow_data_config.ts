/*
 * Declares how a further payment starts: from a payment ticked in factoringPaymentCreate, with
 * four fields handed to the process.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('factoringFurtherPayment', {
    queryCode: 'factoringPaymentCreate',
    serviceName: 'contract',
    emptyMsg: '请先勾选一笔放款！',
    contextMap: {
      custId: 'custId',
      custName: 'custName',
      factorUniqueId: 'factorUniqueId',
      grantCount: 'grantCount',
    },
  }),
];
