/*
 * Sets up how a drawdown is started from a chosen limit: the query to choose from, the message
 * when nothing is chosen, and what goes into the process.
 */
import { definitionId } from '../../workflow/definitions';

const flowDefId = definitionId('drawdown');

/**
 * The modal asks for the business type only if the first record has more than one.
 */
export const examples = [
  {
    id: 'flowConfig-drawdown',
    schemaUniqueCode: 'flowSubmitConfig',
    content: {
      formData: {
        flowDefId,
        flowCreatePageConfig: {
          procDefId: flowDefId,
          queryCode: 'DrawDownCreateOP',
          serviceName: 'contract',
          emptyMsg: '请先选择一条额度信息！',
          modalConfig: {
            schemaCode: 'selectBussType',
            modalProps: { title: '流程发起' },
            when: 'records[0].businessType.length > 1',
          },
          contextMap: { LimitUniqueId: 'LimitUniqueId', businessType: 'modalFormData.businessType' },
        },
      },
    },
  },
];
