import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('contractAccessoryProcess', {
    serviceName: 'contract',
    queryCode: 'limitsToSecure',
    emptyMsg: '请先选择一条额度信息！',
    contextMap: { creditUniqueId: 'uniqueId' },
  }),
  startOf('GuaranteeContractRenewal', {
    serviceName: 'contract',
    queryCode: 'guaranteeContractRenewalStart',
    emptyMsg: text(['请先选择一条合同信息!', 'Please choose a contract first!']),
    contextMap: { contractListUniqueId: 'uniqueId' },
    conditionArray: [
      {
        contextKey: 'contractListUniqueId',
        path: 'uniqueId',
        message: text([
          '此债务人的担保合同已在续签流程中，请重新选择!',
          'The contracts of this debtor are being renewed already, please choose others!',
        ]),
      },
    ],
  }),
];
