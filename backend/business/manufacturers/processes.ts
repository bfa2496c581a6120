/** What manufacturers bring: their projects, the loans of the lessees in these, and the fees that they get for them. */
import { LESSEES } from '@backend/business/schedules/lessees';
import { approval } from '@backend/workflow/definition';
import {
  ACCOUNTS,
  amountsOfFees,
  amountsOfLoans,
  areLoansComplete,
  areQuoted,
  beginFees,
  beginLoans,
  beginProject,
  CHARGE_APPLICATIONS,
  demandAccounts,
  demandCredit,
  demandLoansPaid,
  LOAN_APPLICATIONS,
  payFees,
  payLoans,
  settleProject,
  ZERO_RENTS,
} from './manufacturers';

/**
 * The project and fee approvals share this second step, so a change of its role or title reaches
 * both. Its number puts it after the sales step 1 and, for fees, before the payment step 3; the
 * loan process has a step 2 of its own.
 */
const HEAD = [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']] as const;

/** What is agreed on single rents is typed into tables of their own. */
const PLANS = ['agreedRepayMent', 'algorithmItemInfo'];

/**
 * One page serves two parts of a project, the quotations and their leases. The name also stands in
 * the unit, so it must be the same in all three places for the page to match the parts.
 */
const QUOTATIONS = 'manufacturers/Quotations';
/**
 * The unit of the project approval uses the same form as its subject and names three sum fields in
 * addition to it.
 */
const PROJECT = {
  forms: ['manufacturerProject'],
  // Sums over the quotations.
  besides: ['principalSum', 'chargeAmountSum', 'serviceChargeSum'],
};
/**
 * Used as the page of the loans unit and as the key under which the loans part lists its forms;
 * the two must agree.
 */
const LOANS = 'manufacturers/Loans';
/**
 * This page and the one for charges are listed under `more`, beside the main unit of the loan
 * process, and again in the parts whose records they show.
 */
const LEND_ACCOUNTS = 'manufacturers/Accounts';
const ZERO_RENT = 'manufacturers/ZeroRentCharge';

/** The page notes which fees of the loans it is about. */
const FEES = { forms: ['manufacturerChargeApply'], besides: ['chargeIds'] };

/**
 * Each of the three approvals ties a subject to functions from ./manufacturers: one that begins it
 * on start and one that settles or pays at the end. Parts are joined to their subject by a field
 * with the same name as the subject's key, so renaming `projectUniqueId` or `manufactureLoanId` in
 * one place would cut the parts off. Projects and fees state their conditions in `demands`, while
 * the loan process hangs `demandAccounts` on the sending of its first step. Fees have no parts,
 * and their unit carries no completeness check.
 */
export const definitions = [
  approval({
    key: 'manufactureProjectApproval',
    name: ['厂商项目审批流程', "Approval of a manufacturer's project"],
    subject: {
      key: 'projectUniqueId',
      collection: LESSEES.projects,
      form: 'manufacturerProject',
      // It changes when the manufacturer is handed over.
      immaterial: ['primaryMG'],
      parts: {
        [LESSEES.quotations]: {
          field: 'projectUniqueId',
          pages: { [QUOTATIONS]: { forms: ['lesseeQuotation'], besides: ['businessType', ...PLANS] } },
        },
        [LESSEES.leases]: {
          field: 'projectUniqueId',
          pages: { [QUOTATIONS]: { forms: ['manufacturerleases', 'assetsLeaseInfo'], besides: ['businessType'] } },
        },
      },
    },
    unit: ['quotations', ['承租人报价', "Lessees' quotations"], QUOTATIONS, PROJECT, areQuoted],
    steps: [[1, ['立项申请', 'Project application'], ['Sales']], HEAD],
    // By the manufacturer's limit it is decided how much its lessees can get.
    keeps: { manufacturerId: null },
    onStart: beginProject,
    demands: demandCredit,
    onEnd: settleProject,
  }),
  approval({
    key: 'manufactureLoanApproval',
    name: ['厂商项目放款流程', "Loan of a manufacturer's programme"],
    subject: {
      key: 'manufactureLoanId',
      collection: LOAN_APPLICATIONS,
      form: 'manufacturerLoanApplication',

      parts: {
        [LESSEES.loans]: {
          field: 'manufactureLoanId',
          pages: { [LOANS]: { forms: ['tenantLoanInfo', 'manufacturerLoanExamine'], besides: PLANS } },
        },
        [ACCOUNTS]: {
          field: 'manufactureLoanId',
          pages: { [LEND_ACCOUNTS]: { forms: ['accountMaintenance'], besides: ['actualAmount'] } },
        },
        [ZERO_RENTS]: {
          field: 'manufactureLoanId',
          pages: { [ZERO_RENT]: 'zeroRentAndChargeList' },
        },
      },
    },
    unit: ['loans', ['合作方放款申请', "Lessees' loans"], LOANS, 'manufacturerLoanApplication', areLoansComplete],
    more: [
      ['accounts', ['银行账号', 'Bank accounts'], LEND_ACCOUNTS],
      ['charges', ['零期租金及费用', 'Charges and deposits'], ZERO_RENT],
    ],
    steps: [
      [1, ['放款申请', 'Payout request'], ['Sales'], { id: 'projectApply_Act1', onSent: demandAccounts }],
      [2, ['运营审查', 'Examination'], ['OPTL']],
    ],
    keeps: { projectUniqueId: null, manufacturerId: null },
    onStart: beginLoans,
    amounts: amountsOfLoans,
    onEnd: payLoans,
  }),
  approval({
    key: 'manufactureChargeApproval',
    name: ['厂商费用申请流程', 'Fees of a manufacturer'],
    subject: {
      key: 'manufactureChargeId',
      collection: CHARGE_APPLICATIONS,
      form: 'manufacturerChargeApply',
      immaterial: ['remark'],
    },
    unit: ['fees', ['厂商费用', 'Fees'], 'manufacturers/Charges', FEES],
    steps: [[1, ['费用申请', 'Request'], ['Sales']], HEAD, [3, ['财务付款', 'Payment'], ['Finance']]],
    keeps: { chargeIds: null, loanIds: null, custId: null },
    onStart: beginFees,
    demands: demandLoansPaid,
    amounts: amountsOfFees,
    onEnd: payFees,
  }),
];
