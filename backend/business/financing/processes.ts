/** What the firm borrows, draws and pays back, and money that it moves between its own accounts. */
import { approval } from '@backend/workflow/definition';
import { CONTRACT, REPAYMENT, WITHDRAWAL } from '@/business/financing/records';
import {
  demandContract,
  demandRepayment,
  demandWithdrawal,
  handInContract,
  handInRepayment,
  handInTransfer,
  handInWithdrawal,
} from './borrowingChecks';

/**
 * The second and last step of all five processes. Its number continues the 1 of the step before
 * it, so a step put in between means renumbering here, for all of them at once.
 */
const CHIEF = [2, ['财务总监审批', 'Approval by the CFO'], ['CFO']] as const;
/** Its schedule follows it. */
const parts = { financing_repayment_plan: 'ownerId' };

/**
 * Shared by the approval of a new contract and by its adjustment, which only adds isChosen. A
 * change here reaches both. The key is also the name under which a caller passes the id when it
 * starts the process, as in { contractUniqueId: 'fincontract1' }.
 */
const contract = {
  key: 'contractUniqueId',
  collection: CONTRACT.collectionName,
  form: 'financingContract',
  parts,
  amount: 'financingAmount',
  immaterial: ['remark'],
} as const;

/** What is left changes while these are filled in. */
const BORROWED = { forms: ['financingContract'], besides: ['creditAvailableAmount', 'financingCustEnName'] };
/**
 * The fields listed in besides come on top of the withdrawal's own form, among them what remains
 * of the contract and its due date.
 */
const DRAWN = {
  forms: ['financingWithdrawal'],
  besides: ['finanContractRemainAmount', 'dueDate', 'algTemplate', 'financingCustName', 'financingCustEnName'],
};

/**
 * All five run alike: Finance fills in step 1, the onSent function of that step runs when it is
 * handed in, and the CFO decides in step 2. Borrowing, drawing and repaying also pass a demands
 * function; a transfer between own accounts has none. What was acceptable at handing in may not be
 * so at approval, because other requests on the same contract go on meanwhile. Callers start a
 * process by its key, so renaming one breaks them.
 */
export const definitions = [
  approval({
    key: 'financingContract',
    name: ['融资合同审批流程', 'Financing contract approval'],
    subject: contract,
    unit: ['financingContract', ['融资合同', 'Financing contracts'], 'financing/Contract', BORROWED],
    steps: [[1, ['合同录入', 'Contract'], ['Finance'], { onSent: handInContract }], CHIEF],
    demands: demandContract,
  }),
  approval({
    key: 'financingContractAdjust',
    name: ['融资合同调整流程', 'Adjustment of a financing contract'],
    subject: { ...contract, isChosen: true },
    unit: [
      'financingAdjustment',
      ['还款计划调整', 'Adjusted schedule'],
      'financing/Adjustment',
      'financingRepaymentPlanAdjust',
    ],
    steps: [[1, ['调整申请', 'Adjustment request'], ['Finance'], { onSent: handInContract }], CHIEF],
    demands: demandContract,
  }),
  approval({
    key: 'financingWithdrawal',
    name: ['融资提款流程', 'Withdrawal'],
    subject: {
      key: 'withdrawalId',
      collection: WITHDRAWAL.collectionName,
      form: 'financingWithdrawal',
      parts,
      amount: 'withdrawalAmount',
      immaterial: ['remark'],
    },
    unit: ['financingWithdrawal', ['提款信息', 'Withdrawal'], 'financing/Withdrawal', DRAWN],
    steps: [[1, ['提款申请', 'Request'], ['Finance'], { onSent: handInWithdrawal }], CHIEF],
    demands: demandWithdrawal,
  }),
  approval({
    key: 'financingRepayment',
    name: ['融资还款流程', 'Repayment of a withdrawal'],
    subject: {
      key: 'applyUniqueId',
      collection: REPAYMENT.collectionName,
      form: 'financingRepaymentApply',
      immaterial: ['remark'],
    },
    unit: [
      'financingRepayment',
      ['还款申请', 'Repayment request'],
      'financing/Repayment',
      { forms: ['financingRepaymentApply'], besides: ['uniqueId', 'payDate', 'planPayAmount', 'financingCustEnName'] },
    ],
    steps: [[1, ['还款申请', 'Repayment request'], ['Finance'], { onSent: handInRepayment }], CHIEF],
    demands: demandRepayment,
  }),
  approval({
    key: 'financingFundTransfer',
    name: ['资金划转流程', 'Fund transfer'],
    subject: {
      key: 'applyUniqueId',
      collection: 'financing_fund_transfer',
      amount: 'transferAmount',
    },
    unit: ['fundTransfer', ['划转申请', 'Transfer request'], 'financing/FundTransfer', 'financingFundTransfer'],
    steps: [[1, ['划转申请', 'Transfer request'], ['Finance'], { onSent: handInTransfer }], CHIEF],
  }),
];
