/*
 * Describes the units that the steps of a factoring payment are worked on with. A unit either
 * loads a page of its own or names a service, a form and the context key of its document. Values
 * travel from step to step through the process context: `tells` puts fields of a form into it, and
 * `from` fills a later form from it. The amount goes this way from the request to the decision,
 * which may change it, and on to the arrangement.
 */
import { later } from '@/components/later';
import { readAmount } from '@/core/money';
import type { FormPageHandle } from '@/engine/contract';
import { asksForOpinion } from '@/workflow/opinion/opinions';
import { attributesOfStep, onlyHoldersOf } from '@/workflow/unit/starts';
import { drawnThenShown, type FormUnit, type ProcessRecord, type UnitPage } from '@/workflow/unitPage';
import { applicationChecks } from './application';

/**
 * This merges into the context type that is declared with the workflow and exists for the type
 * checker only. All keys are optional, because a process gains them as its steps are done; code
 * that reads one must cope with its absence.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    customerChangeId?: string;
    factorUniqueId?: string;
    contractId?: string;
    loanId?: string;
    /**
     * The request tells its one field `paymentDate` under this name and under `payDate`; the
     * arrangement reads the latter.
     */
    paymentDate?: string;
    payDate?: string;
    /**
     * First the amount of the request, later the one approved in the decision, which is told under
     * the same key. A step that reads it gets whichever was told last.
     */
    payAmount?: number | string;
    approvedAmount?: number | string;
    officeId?: string;
    department?: string;
    reviewersId?: string;
    riskReviewers?: string;
    approvers?: string;
    decisionId?: string;
    approvalId?: string;
    arrangementId?: string;
    LimitUniqueId?: string;
    /** To choose from, where the limit serves several. */
    sellers?: readonly { id: string; name: string; enName?: string }[];
    limitCode?: string;
    businessType?: string;
    /** Who looks after the customer, and its operations: they hear how the case goes. */
    sales?: string;
    OP?: readonly string[];
    orderModificationId?: string;
    riskConditionId?: string;
    /** The conditions of the payment that is prepared. */
    uniqueId?: string;
    grantCount?: string;
    grantDate?: string;
    grantId?: string;
    /** "CR" or "NCR": whether the seller stands in for the receivables. */
    IFNCR?: string;
    /** "1": the day of the payment changed when the contracts were signed. */
    rentcommitId?: string;
    /** Signed copies of plans that were changed once more: the ids of their files, joined by ",". */
    formerPlans?: string;
  }
}

/**
 * Merged in the same way: the type admits just this one literal for the form of the payment.
 */
declare module '@/engine/handed' {
  interface Handed {
    paymentApply: '_panelExtraWrapper';
  }
}

/**
 * Shared by the unit that edits the request and the two that only show it, so that they open the
 * same document. `Omit` leaves out the key, which each of them has to add.
 */
const payment = {
  service: 'contract',
  form: 'paymentApply',
  document: 'payoutId',
  view: later(() => import('./PaymentRequest')),
  // The contract is found by `factorUniqueId`, although the context has a `contractId` as well.
  // The files hang on the id of the request itself.
  refData: ({ work, context }) => ({
    limitId: context.limitId,
    contractId: context.factorUniqueId,
    files: { flowID: work.processInstId, fileId: context.payoutId, mark: 'paymentApply' },
  }),
} satisfies Omit<FormUnit, 'key'>;
/**
 * The unit that decides and the one that shows the decision both use this, and so the same
 * `decisionId`.
 */
const decision = { service: 'contract', form: 'paymentDecision', document: 'decisionId' } satisfies Omit<
  FormUnit,
  'key'
>;

const conditions = { service: 'contract', form: 'RiskConditionPayment', document: 'uniqueId' } satisfies Omit<
  FormUnit,
  'key'
>;
/**
 * The check is loaded when the step is to be finished. It judges what stands in the form at that
 * moment, and has already warned the user when it answers false.
 */
const isProved = async (form: FormPageHandle) => (await import('./riskProofs')).isProved(form.getFormData());

/** The steps that lead to a payment of a factoring contract. */
const application = () => import('./pages/FactoringApplicationPage');
const acceptance = () => import('./pages/AcceptancePage');

/**
 * Where a unit spreads a shared description, its own entries come after it, since a later entry
 * replaces an earlier one of the same name. Each key identifies a unit for the steps that use it,
 * so changing one cuts those steps off.
 */
export const units: UnitPage[] = [
  { key: 'factoring/Application', page: application, checks: applicationChecks },
  {
    key: 'factoring/ApplicationShown',
    page: application,
  },
  drawnThenShown('factoring/Acceptance', acceptance),
  drawnThenShown('contracts/Supplement', () => import('./pages/SupplementPage')),
  {
    key: ['factoring/RiskConditions', 'factoring/RiskConditionsShown', 'taskguide/MultiPaymentRiskCondition'],
    // One page serves all three keys.
    page: () => import('./pages/RiskConditionChooser'),
  },
  {
    ...conditions,
    key: 'factoring/PaymentConditions',
    opinion: true,
    // By these, other programs find what was proved in a process.
    notes: ({ work }) => ({ procInstId: work.processInstId, workItemId: work.id }),
    // What was complete before may lack something now.
    reopens: ['paymentConditions'],
    done: isProved,
  },
  { ...conditions, key: 'factoring/PaymentConditionsShown', readonly: true },
  {
    ...payment,
    key: 'taskguide/GuardedSave',
    // The values about to be saved are judged together with the id of their own request.
    guard: async (values, { context }) => (await import('./paymentStanding')).faultNow(values, context.payoutId),
    tells: {
      // Both ids are read from the stored document, not from the form. They are undefined as long
      // as there is none.
      projectUniqueId: (_, stored) => stored?.uniqueId,
      projectCommitId: (_, stored) => stored?.commitId,
      // Told as a number under its own name, while `payAmount` below passes the same field on as
      // it stands.
      deductActualAmountPaid: ({ deductActualAmountPaid }) => readAmount(deductActualAmountPaid),
      paymentDate: 'paymentDate',
      payDate: 'paymentDate',
      payAmount: 'deductActualAmountPaid',
    },
  },
  { ...payment, key: 'taskguide/HistoryForm', readonly: true },
  { ...payment, key: 'taskguide/DatedHistoryForm', readonly: true, isDated: true },
  { key: 'taskguide/CustomerChange', page: () => import('./pages/CustomerChangeUnitPage') },
  {
    key: 'taskguide/UserOrganisation',
    service: 'contract',
    form: 'paymentOffice',
    document: 'officeId',
    tells: { department: 'department' },
  },
  {
    key: 'taskguide/ReviewApprover',
    service: 'contract',
    form: 'paymentReviewers',
    document: 'reviewersId',
    begins: onlyHoldersOf({ riskInitialReview: 'CA', riskAuthorityHolder: 'CRO' }),
    tells: { riskReviewers: 'riskInitialReview', approvers: 'riskAuthorityHolder' },
  },
  {
    ...decision,
    key: 'taskguide/ReopenUnits',
    from: { approvedAmount: 'payAmount' },
    opinion: true,
    // What was confirmed was the former amount.
    reopens: ['confirmation'],
    tells: { payAmount: 'approvedAmount' },
  },
  { ...decision, key: 'taskguide/ReadOnlyForm', readonly: true },
  {
    key: 'taskguide/FormWithOpinion',
    service: 'contract',
    form: 'paymentApproval',
    document: 'approvalId',
    opinion: true,
  },
  {
    key: 'taskguide/WorkItemAttributes',
    service: 'contract',
    form: 'paymentArrangement',
    document: 'arrangementId',
    from: { payDate: 'payDate', payAmount: 'payAmount' },
    begins: attributesOfStep({ approvedAt: 'latestTime' }),
    checks: asksForOpinion,
  },
];

/**
 * What a process can show of the contract and the loan it deals with. Each entry lists the context
 * keys that can hold the id, and the repayment schedule is loaded only when a loan is shown.
 */
export const records: ProcessRecord[] = [
  { keys: ['factorUniqueId', 'contractId'], title: ['合同', 'Contract'], form: 'caseContract', service: 'contract' },
  {
    keys: ['loanId', 'loanUniqueId'],
    title: ['借据', 'Loan'],
    form: 'caseLoan',
    service: 'contract',
    more: later(() => import('./LoanSchedule')),
  },
];
