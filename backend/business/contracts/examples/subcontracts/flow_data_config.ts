/*
 * Sets up the start pages of the lease and the factoring contract. fromProject holds what both
 * share and passes on the project's uniqueId, to which a caller can add further fields.
 */
import { text } from '@backend/server/texts';
import { type StartPage, startOf } from '@backend/workflow/startPages';

/** Starts from the chosen project. */
const fromProject = (key: string, queryCode: string, { contextMap, modalConfig }: Partial<StartPage> = {}) =>
  startOf(key, {
    queryCode,
    serviceName: 'contract',
    emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
    modalConfig,
    contextMap: { projectUniqueId: 'uniqueId', ...contextMap },
  });

/**
 * Factoring opens a dialog when businessType of the first ticked project is longer than one, and
 * the kind chosen there is handed on as businessType.
 */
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
