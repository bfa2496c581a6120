/*
 * Configures the page that starts contractAccessoryProcess: a limit is chosen from the template
 * 'limitsToSecure', and contextMap pairs its uniqueId with creditUniqueId.
 */
import { definitionId } from '../../workflow/definitions';

/**
 * Computed once, so that flowDefId and procDefId below can't differ.
 */
const flowDefId = definitionId('contractAccessoryProcess');

export const examples = [
  {
    id: 'flowConfig-contractAccessoryProcess',
    schemaUniqueCode: 'flowSubmitConfig',
    content: {
      formData: {
        flowDefId,
        flowCreatePageConfig: {
          procDefId: flowDefId,
          queryCode: 'limitsToSecure',
          serviceName: 'contract',
          emptyMsg: '请先选择一条额度信息！',
          contextMap: { creditUniqueId: 'uniqueId' },
        },
      },
    },
  },
];
