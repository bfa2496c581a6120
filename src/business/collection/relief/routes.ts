/*
 * Gives the start pages of both waiver processes. The one for a loan needs a key and a title
 * alone; the one for a contract also names the query to pick from, the values handed on to the
 * process, and the condition that refuses a contract whose waiver is still running.
 */
import { startPage } from '@/workflow/start/startPage';

export default [
  startPage('LPCWaive', ['违约金减免（借据）', 'Loan: waive charges']),
  startPage('liquDamaRelief', ['违约金减免（合同）', 'Contract: waive charges'], {
    queryCode: 'deductionInitiate',
    serviceName: 'contract',
    emptyMsg: ['请先勾选减免数据！', 'Please tick a contract first!'],
    contextMap: {
      contractId: 'contractId',
      custName: 'customer.content.formData.custName',
      projectName: 'project.content.formData.projectName',
      projectNo: 'project.content.formData.projectNo',
      primaryMG: 'project.content.formData.primaryMG',
    },
    conditionArray: [
      {
        contextKey: 'contractId',
        path: 'contractId',
        message: ['该合同的违约金减免处于流程中，发起失败！', 'The charges of this contract are being waived already!'],
      },
    ],
  }),
];
