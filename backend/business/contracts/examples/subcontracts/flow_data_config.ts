import { text } from '@backend/server/texts';
import { definitionId } from '@backend/workflow/definitions';

/** Starts from the chosen project. */
const fromProject = (key: string, queryCode: string, more: { contextMap?: object; modalConfig?: object } = {}) => {
  const flowDefId = definitionId(key);
  const flowCreatePageConfig = {
    procDefId: flowDefId,
    queryCode,
    serviceName: 'contract',
    emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
    ...more,
    contextMap: { projectUniqueId: 'uniqueId', ...more.contextMap },
  };
  return {
    id: `flowConfig-${key}`,
    schemaUniqueCode: 'flowSubmitConfig',
    content: { formData: { flowDefId, flowCreatePageConfig } },
  };
};

export const examples = [
  fromProject('leaseContractProcess', 'projectsToLease'),
  fromProject('factorrContractProcess', 'projectsToFactor', {
    modalConfig: {
      schemaCode: 'factoringContractKind',
      modalProps: { title: '流程发起' },
      when: 'records[0].content.formData.businessType.length > 1',
    },
    contextMap: { businessType: 'modalFormData.businessType' },
  }),
];
