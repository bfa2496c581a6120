/*
 * Connects the steps of the financing processes with the pages that show them. Contract,
 * withdrawal and adjustment bring pages of their own, while repayment and fund transfer are
 * described as forms, with the document they store and the values they begin with. What one step
 * learns reaches the next through the process context, whose fields are declared here.
 */
import { later } from '@/components/later';
import { drawnThenShown, filledThenShown, type UnitPage } from '@/workflow/unitPage';
import { algorithmOf, beginsRepayment, faultOfRepayment } from './repayment';

/**
 * Merges these fields into the shared context type, so that units can read them by name without a
 * cast.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    /** The lender of a financing contract. */
    financingCustId?: string;
    financingCustCommitId?: string;
    financingCustName?: string;
    financingCustEnName?: string;
    bankType?: string;
    custCode?: string;
    /** The contract in force under which money is drawn. */
    financingContractId?: string;
    withdrawalId?: string;
    /** Which period is paid back, with what was planned for it. */
    planPayDate?: string;
    payDate?: string;
    repaymentType?: string;
    /**
     * The planned amounts are texts in the context; `beginWith` reads them back into numbers
     * before it adds them up.
     */
    planPayPrincipal?: string;
    planPayInterest?: string;
    planPayAmount?: string;
    /** The request for a repayment, or for a transfer. */
    applyUniqueId?: string;
    applyCommitId?: string;
    applyCreateTime?: string;
    applyPeople?: string;
    applyDept?: string;
  }
}

/**
 * Functions rather than finished imports, so that a page is loaded only when its unit is opened.
 */
const contract = () => import('./pages/FinancingContractFlowPage');
const withdrawal = () => import('./pages/FinancingWithdrawalFlowPage');
const adjustment = () => import('./pages/FinancingRepaymentAdjustForm');

export const units: UnitPage[] = [
  drawnThenShown('financing/Contract', contract),
  drawnThenShown('financing/Withdrawal', withdrawal),
  drawnThenShown('financing/Adjustment', adjustment),
  ...filledThenShown('financing/Repayment', {
    form: 'financingRepaymentApply',
    service: 'financing',
    document: 'applyUniqueId',
    // The algorithm is kept on the withdrawal and not in the context, so it is looked up there;
    // without a `withdrawalId` it stays undefined.
    refData: async ({ context }) => ({ algTemplate: await algorithmOf(context) }),
    begins: beginsRepayment,
    view: later(() => import('./view/RepaymentForm')),
    guard: faultOfRepayment,
  }),
  ...filledThenShown('financing/FundTransfer', {
    form: 'financingFundTransfer',
    service: 'financing',
    document: 'applyUniqueId',
    from: { applyPeople: 'applyPeople', applyDept: 'applyDept' },
    tells: {
      // Taken from the stored document, because neither value is among what the user fills in.
      applyCommitId: (_, stored) => stored?.commitId,
      applyCreateTime: (_, stored) => stored?.createdTime,
    },
  }),
];
