/*
 * Defines the two start pages of the processes for guarantee contracts. The signing process starts
 * without further settings, while the renewal starts from a contract chosen in a list, whose
 * fields enter the process context mostly under their own names. The row's `id` becomes
 * `contractListUniqueId`, which the condition compares as well, so a list already being renewed is
 * turned down with its message.
 */
import { likeNamed, startPage } from '@/workflow/start/startPage';

export default [
  startPage('contractAccessoryProcess', ['担保合同签订', 'Signing of guarantees']),
  startPage('GuaranteeContractRenewal', ['担保合同续签', 'Renewal of guarantees'], {
    queryCode: 'guaranteeContractRenewalStart',
    serviceName: 'contract',
    emptyMsg: ['请先选择一条合同信息!', 'Please choose a contract first!'],
    contextMap: {
      ...likeNamed('applyId', 'ccornot', 'op', 'custName', 'custEnName', 'contractCode', 'creditUniqueId', 'custId'),
      contractListUniqueId: 'id',
      isSave: 'C:false',
    },
    conditionArray: [
      {
        contextKey: 'contractListUniqueId',
        path: 'id',
        message: [
          '此债务人的担保合同已在续签流程中，请重新选择!',
          'The contracts of this debtor are being renewed already, please choose others!',
        ],
      },
    ],
  }),
];
