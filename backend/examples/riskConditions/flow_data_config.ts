/*
 * Sets up the start page of the process paymentTermsFulfilled: the query it lists from, the
 * message for an empty choice and the fields handed on. In contextMap only grantDate takes its
 * value from another name, planPaymentDate.
 */
import { definitionId } from '../../workflow/definitions';

/**
 * Serves as both flowDefId and procDefId, so the two cannot drift apart.
 */
const flowDefId = definitionId('paymentTermsFulfilled');

export const examples = [
  {
    id: 'flowConfig-paymentTermsFulfilled',
    schemaUniqueCode: 'flowSubmitConfig',
    content: {
      formData: {
        flowDefId,
        flowCreatePageConfig: {
          procDefId: flowDefId,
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
        },
      },
    },
  },
];
