import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('manufactureProjectApproval', {
    queryCode: 'flowStartCustomers',
    serviceName: 'customer',
    emptyMsg: text(['请先勾选客户！', 'Please tick a customer first!']),
    contextMap: { custName: 'content.formData.custName', custId: 'uniqueId' },
  }),
  startOf('manufactureLoanApproval', {
    queryCode: 'manufacturerLoanFlowCreate',
    serviceName: 'manufacturer',
    emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
    contextMap: {
      projectUniqueId: 'uniqueId',
      custName: 'content.formData.custName',
      manufacturerId: 'content.formData.custId',
      custId: 'content.formData.custId',
      custCode: 'content.formData.customerId',
      projectNo: 'content.formData.projectNo',
      primaryMG: 'content.formData.primaryMG',
    },
  }),
];
