/** How the start page of each process looks and what the process gets from it. */
import { text } from '../../exampleTexts';
import { definitionId } from '../../workflow/definitions';

/** Fills in the request that the first step then completes. */
const fromForm = (key: string) => ({
  procDefId: definitionId(key),
  code: 'flowStartRequest',
  serviceName: 'contract',
  contextMap: {
    custName: 'content.formData.custName',
    subject: 'content.formData.subject',
    amount: 'content.formData.amount',
  },
});

/** Starts from the chosen project. */
const fromProject = (key: string) => ({
  procDefId: definitionId(key),
  queryCode: 'flowStartProjects',
  emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
  contextMap: {
    custName: 'content.formData.custName',
    subject: 'content.formData.projectName',
    amount: 'content.formData.amount',
    projectUniqueId: 'uniqueId',
  },
  conditionArray: [{ contextKey: 'projectUniqueId', path: 'uniqueId' }],
});

const CONFIGURATIONS = {
  factorrContractProcess: fromForm,
  projectApproveFactor: fromProject,
  sincerityApprovalProcess: fromForm,
  manufactureadmittance: fromForm,
  onHireApprovalProcess: fromProject,
  loanApprovalFactoring: fromProject,
  financingContract: fromForm,
  refundOfAccountsProcess: fromForm,
};

export const examples = Object.entries(CONFIGURATIONS).map(([key, configuration]) => ({
  id: `flowConfig-${key}`,
  schemaUniqueCode: 'flowSubmitConfig',
  content: { formData: { flowDefId: definitionId(key), flowCreatePageConfig: configuration(key) } },
}));
