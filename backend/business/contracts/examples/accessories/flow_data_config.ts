import { text } from '@backend/server/texts';
import { definitionId } from '@backend/workflow/definitions';

const starts = {
  contractAccessoryProcess: {
    queryCode: 'limitsToSecure',
    emptyMsg: '请先选择一条额度信息！',
    contextMap: { creditUniqueId: 'uniqueId' },
  },
  GuaranteeContractRenewal: {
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
  },
};

export const examples = Object.entries(starts).map(([key, start]) => {
  const flowDefId = definitionId(key);
  const flowCreatePageConfig = { procDefId: flowDefId, serviceName: 'contract', ...start };
  return {
    id: `flowConfig-${key}`,
    schemaUniqueCode: 'flowSubmitConfig',
    content: { formData: { flowDefId, flowCreatePageConfig } },
  };
});
