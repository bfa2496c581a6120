/*
 * Sets how three financing requests begin. A person ticks a lender or a contract in a list, and
 * the context map copies values of the ticked record into the new request.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

/**
 * The query codes are those of the lists in sys_template.ts.
 */
const lender = { serviceName: 'financing', queryCode: 'financingStartCustomers' };
/**
 * Shared by the adjustment and the withdrawal, which both begin from a contract.
 */
const contract = {
  serviceName: 'financing',
  queryCode: 'financingStartContracts',
  emptyMsg: text(['请先勾选融资合同！', 'Please tick a financing contract first!']),
};
/**
 * A contract holds the lender's names under its own field names, unlike the lender's record.
 */
const ofContract = {
  custName: 'content.formData.financingCustName',
  custEnName: 'content.formData.financingCustEnName',
};

export const examples = [
  startOf('financingContract', {
    ...lender,
    emptyMsg: text(['请先勾选融资客户！', 'Please tick a lender first!']),
    contextMap: {
      custName: 'content.formData.custName',
      custEnName: 'content.formData.custEnName',
      custCode: 'content.formData.custCode',
      financingCustName: 'content.formData.custName',
      financingCustEnName: 'content.formData.custEnName',
      bankType: 'content.formData.custBusiType',
      financingCustId: 'uniqueId',
      financingCustCommitId: 'commitId',
    },
  }),
  startOf('financingContractAdjust', {
    ...contract,
    contextMap: { ...ofContract, contractUniqueId: 'uniqueId' },
    conditionArray: [{ contextKey: 'contractUniqueId', path: 'uniqueId' }],
  }),
  startOf('financingWithdrawal', { ...contract, contextMap: { ...ofContract, financingContractId: 'uniqueId' } }),
];
