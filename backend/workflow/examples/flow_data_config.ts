/** How the start page of each process looks and what the process gets from it. */
import { text } from '@backend/server/texts';
import { type StartPage, startOf } from '../startPages';

/** Fills in the request that the first step then completes. */
const fromForm: StartPage = {
  code: 'flowStartRequest',
  serviceName: 'contract',
  contextMap: {
    custName: 'content.formData.custName',
    subject: 'content.formData.subject',
    amount: 'content.formData.amount',
  },
};

/** Starts from the chosen project. */
const fromProject: StartPage = {
  queryCode: 'flowStartProjects',
  serviceName: 'archive',
  emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
  contextMap: {
    custName: 'content.formData.custName',
    custId: 'content.formData.custId',
    subject: 'content.formData.projectName',
    amount: 'content.formData.amount',
    projectUniqueId: 'uniqueId',
  },
  conditionArray: [{ contextKey: 'projectUniqueId', path: 'uniqueId' }],
};

/** Starts for the chosen customer. */
const fromCustomer: StartPage = {
  queryCode: 'flowStartCustomers',
  serviceName: 'customer',
  emptyMsg: text(['请先勾选客户！', 'Please tick a customer first!']),
  contextMap: { custName: 'content.formData.custName', custId: 'uniqueId' },
};

/** Pays out on the chosen contract. */
const fromContract = (queryCode: string): StartPage => ({
  queryCode,
  serviceName: 'contract',
  emptyMsg: text(['请先勾选合同！', 'Please tick a contract first!']),
  contextMap: { custName: 'custName', contractUniqueId: 'uniqueId' },
});

/** Lets the rent of the chosen loan start. */
const fromLoan: StartPage = {
  queryCode: 'loansToStart',
  serviceName: 'contract',
  emptyMsg: text(['请先勾选借据！', 'Please tick a loan first!']),
  contextMap: { loanUniqueId: 'loanUniqueId' },
};

const CONFIGURATIONS = {
  customerAssessApply: fromCustomer,
  projectApproval: fromCustomer,
  loanApprovalProcess: fromContract('leasesToLendOn'),
  projectApproveFactor: fromCustomer,
  sincerityApprovalProcess: fromForm,
  manufactureadmittance: fromForm,
  onHireApprovalProcess: fromLoan,
  acceptanceApproval: fromProject,
  loanApprovalFactoring: fromContract('factoringToLendOn'),
  refundOfAccountsProcess: fromForm,
};

export const examples = Object.entries(CONFIGURATIONS).map(([key, page]) => startOf(key, page));
