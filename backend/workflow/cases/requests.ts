import type { Case } from '../cases';

const YUNLING = { custId: 'cust1002', custName: '广州云岭公共交通有限公司' };
const LANGCHUAN = { custId: 'cust1004', custName: '北京朗川医疗科技有限公司' };
const TUOYAN = { custId: 'cust1007', custName: '上海拓研医疗设备股份有限公司' };

export const cases: Case[] = [
  {
    id: 'process2b',
    process: 'postLoanAmendment',
    by: 'zhangwei',
    daysAgo: 5,
    context: { ...YUNLING, loanId: 'loan2', applyId: 'amend2b', applyType: '1' },
    steps: [
      ['zhangwei', 'submit', 5],
      ['zhoumin', 'approve', 4, '同意提前还清，按合同收取补偿金。'],
    ],
  },
  { id: 'process4b', process: 'RatingApproval', by: 'huangbo', daysAgo: 2, context: LANGCHUAN, steps: [] },
  {
    id: 'process9',
    process: 'manufactureLoanApproval',
    by: 'huangbo',
    daysAgo: 2,
    context: { ...TUOYAN, requestId: 'request9' },
    steps: [['huangbo', 'submit', 2]],
  },
];
