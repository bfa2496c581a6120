/*
 * Sets up how a further payment is started from a chosen factoring contract. The condition on
 * factorUniqueId has a message that the contract's further payment is already being approved.
 */
import { startOf } from '../../exampleStarts';

export const examples = [
  startOf('factoringFurtherPayment', {
    queryCode: 'furtherPaymentContracts',
    serviceName: 'contract',
    emptyMsg: '请先勾选合同！',
    contextMap: {
      custId: 'content.formData.custId',
      custName: 'content.formData.custName',
      projectUniqueId: 'content.formData.projectUniqueId',
      limitId: 'content.formData.limitId',
      factorUniqueId: 'id',
    },
    conditionArray: [{ contextKey: 'factorUniqueId', path: 'id', message: '该合同的续付正在审批！' }],
  }),
];
