/*
 * Ties the page that starts the `contractFinish` process to that process. One looked-up id fills
 * both `flowDefId` and `procDefId`, so the two cannot drift apart.
 */
import { definitionId } from '../../workflow/definitions';

const flowDefId = definitionId('contractFinish');

export const examples = [
  {
    id: 'flowConfig-contractFinish',
    schemaUniqueCode: 'flowSubmitConfig',
    content: {
      formData: {
        flowDefId,
        flowCreatePageConfig: {
          procDefId: flowDefId,
          queryCode: 'contractFinishStart',
          serviceName: 'contract',
          emptyMsg: '请先勾选合同！',
          contextMap: { contractId: 'contractId', custName: 'custName', custEnName: 'custEnName' },
        },
      },
    },
  },
];
