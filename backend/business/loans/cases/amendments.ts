/*
 * Supplies one example of a loan amendment that has been submitted and approved. Its begin step
 * starts from fixed facts that name the request, opens the contract list for it, and stores a PDF
 * record for each row of that list before it returns the context.
 */
import { rowsOf } from '@backend/business/contracts/accessoryContracts';
import { save } from '@backend/store/versions';
import type { Case } from '@backend/story/playing';
import { filesIn, IN_AMENDMENT } from '@/business/contracts/rows/filing';
import type { ContextFacts } from '@/workflow/context';
import { beginList, listChanged } from '../amendedContracts';

const YUNLING = { custId: 'cust1002', custName: '广州云岭公共交通有限公司' };
const REQUEST = { ...YUNLING, loanId: 'loan2', applyId: 'amend2b', applyType: '1' };

/** The customer has signed the revised agreement on its way of repayment. */
const withAgreement: Case['begin'] = ({ store, user }) => {
  // The facts from beginList have to be merged in first: listChanged takes this context, and the
  // list is looked up by its contractListUniqueId.
  const context: ContextFacts = { ...REQUEST, ...beginList(store, REQUEST, user.id) };
  listChanged({ store, user, context });
  const list = store.find('contract_accessory_list', String(context.contractListUniqueId));
  for (const row of list ? rowsOf(list) : []) {
    const name = 'S0002_提前还款协议.pdf';
    // The compensation is 1 % of the principal: 5,600,000 × 0.01 = 56,000.
    const exampleText = '双方同意在第十期还款日提前还清剩余全部本金 5,600,000 元，另付补偿金 56,000 元。';
    const formData = {
      ...filesIn(IN_AMENDMENT).text(row, ''),
      custId: YUNLING.custId,
      name,
      typeName: 'pdf',
      exampleText,
    };
    save(store, 'webfs_file', { content: { formData } }, user.id);
  }
  return context;
};

export const cases: Case[] = [
  {
    id: 'process2b',
    process: 'postLoanAmendment',
    by: 'zhangwei',
    daysAgo: 5,
    context: {},
    begin: withAgreement,
    steps: [
      ['zhangwei', 'submit', 5],
      ['zhoumin', 'approve', 4, '同意提前还清，按合同收取补偿金。'],
    ],
  },
];
