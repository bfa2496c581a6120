/** Loans on contracts, and bills by which a project is paid. */
import { dueBy } from '@backend/business/schedules/storedSchedules';
import { type Title, text } from '@backend/server/texts';
import { approval, opinion, type Part, type Subject, shown, type UnitOfStation } from '@backend/workflow/definition';
import { beginOnFactoring, beginOnLease, demandLoan, handInLoan, renewLoan, settleLoan } from './lending';

/**
 * The entries of `more` are spread last, so they win over `id`, `name` and `page` should they ever
 * carry the same keys.
 */
const unit = (id: string, name: Title, page: string, more: Partial<UnitOfStation> = {}): UnitOfStation => ({
  ...{ id, name: text(name), page },
  ...more,
});

/**
 * Marked as not required, unlike the other lease units, which pass no `required` and so keep the
 * default of the workflow.
 */
const contract = unit('contract', ['合同信息', 'Contract'], 'lending/Contract', {
  required: false,
  attributes: { templateSign: 'leaseContractJson' },
});
const application = unit('application', ['放款申请', 'Payout request'], 'lending/Application');
const accounts = unit('accounts', ['银行账号', 'Bank accounts'], 'lending/Accounts');
const inputTax = unit('inputTax', ['进项税', 'Input tax'], 'lending/InputTax');
const riskProofs = unit('riskProofs', ['风控条件落实', 'Proof of risk conditions'], 'projects/RiskProofs');
/**
 * The lease process uses this list in all three of its steps: as it stands in step 1, and through
 * `shown` in steps 2 and 3. A unit added here therefore turns up for the applicant and for both
 * approvers.
 */
const onLeases = [contract, application, accounts, inputTax, riskProofs];

/**
 * It has the same id and title as `application` but another page. The two never meet, since each
 * belongs to a different process.
 */
const factored = unit('application', ['放款申请', 'Payout request'], 'lending/FactoringApplication');

/**
 * Both loan processes spread this into their subject and add their own `form`, so leases and
 * factoring write to the same collection under the same context key.
 */
const loan = {
  key: 'lendId',
  collection: 'contract_loan_info',
  amount: 'actualAmount',
} as const satisfies Partial<Subject>;
/**
 * Keyed by collection, with `field` naming the column that ties a row to its loan. The inner keys
 * are taken from the units' own `page`, so a page that is renamed above stays in step here. Only
 * the lease process passes these parts.
 */
const PARTS: Record<string, Part> = {
  contract_tax_info: { field: 'lendId', pages: { [inputTax.page]: 'maintenanceTax' }, isKeptUp: true },
  contract_account_info: {
    field: 'lendId',
    pages: { [accounts.page]: { forms: ['accountMaintenanceFactor'], besides: ['actualAmount'] } },
  },
};

/** Which contract it is on, the server says. */
const KEPT = { contractUniqueId: null, contractId: null, projectUniqueId: null, custId: null, lendId: null };

/**
 * There is no `key` here because both kinds of bill lie in one collection and are told apart by
 * their context key: `acceptanceBillId` for the subject, `acceptanceBillInId` for the further
 * paper.
 */
const BILL = {
  collection: 'acceptance_bill_info',
  amount: 'billAmount',
  immaterial: ['remark'],
} as const;
/** A project is paid by a bill of either kind, or by both. */
const issued = unit('acceptanceBill', ['开出的承兑汇票', 'Bill that is issued'], 'lending/AcceptanceBill', {
  // Each bill is required only while the other is missing. With neither id in the context both are
  // required; once `acceptanceBillInId` is set this one is not, and with both set neither is.
  required: (_, { acceptanceBillInId }) => !acceptanceBillInId,
  isOptional: true,
});
const received = unit('acceptanceBillIn', ['收到的承兑汇票', 'Bill that was received'], 'lending/AcceptanceBillIn', {
  // The mirror image of the condition above; change the two together, or a project could pass with
  // no bill at all.
  required: (_, { acceptanceBillId }) => !acceptanceBillId,
  isOptional: true,
});

/**
 * All three processes use this title for step 2, while `CHECK` serves only the two loan processes,
 * as the approval of bills ends with the head of division.
 */
const HEAD: Title = ['部门负责人审批', 'Approval by the head of division'];
const CHECK: Title = ['运营复核', 'Check by operations'];

/**
 * Each step gives its number, its title, the roles that may act and its options. The loan
 * processes differ in form, units, roles of step 1 and `onStart`; opening, sending, demands and
 * settling run through the same lending functions, so a change to one of those touches both.
 */
export const definitions = [
  approval({
    key: 'loanApprovalProcess',
    name: ['放款审批流程', 'Approval of a payout'],
    subject: { ...loan, form: 'lendApplication', parts: PARTS },
    unit: [application.id, application.name, application.page, 'lendApplication'],
    steps: [
      [1, ['放款申请', 'Payout request'], ['Sales'], { units: onLeases, onOpened: renewLoan, onSent: handInLoan }],
      [2, HEAD, ['SalesHead'], { units: [...onLeases.map(shown), opinion()] }],
      [3, CHECK, ['OPTL'], { units: [...onLeases.map(shown), opinion()] }],
    ],
    keeps: KEPT,
    // Both loan processes take the date they depend on from the stored schedules of the loan,
    // found by the `lendId` in the context.
    restsOn: (store, { lendId }) => dueBy(store, lendId),
    onStart: beginOnLease,
    demands: demandLoan,
    onEnd: settleLoan,
  }),
  approval({
    key: 'loanApprovalFactoring',
    name: ['保理放款审批流程', 'Factoring loan approval'],
    subject: { ...loan, form: 'lendApplicationFactor' },
    unit: [factored.id, factored.name, factored.page, 'lendApplicationFactor'],
    steps: [
      [1, ['放款申请', 'Payout request'], ['Sales', 'BD'], { onOpened: renewLoan, onSent: handInLoan }],
      [2, HEAD, ['SalesHead']],
      [3, CHECK, ['OPTL']],
    ],
    keeps: KEPT,
    restsOn: (store, { lendId }) => dueBy(store, lendId),
    onStart: beginOnFactoring,
    demands: demandLoan,
    onEnd: settleLoan,
  }),
  approval({
    key: 'acceptanceApproval',
    name: ['验收审批流程', 'Acceptance approval'],
    subject: { ...BILL, key: 'acceptanceBillId', form: 'acceptanceBill' },
    papers: [{ ...BILL, key: 'acceptanceBillInId', pages: { [received.page]: 'acceptanceBill-in' } }],
    unit: [issued.id, issued.name, issued.page, 'acceptanceBill'],
    steps: [
      [1, ['提交申请', 'Request'], ['Sales', 'BD'], { units: [issued, received] }],
      [2, HEAD, ['SalesHead'], { units: [...[issued, received].map(shown), opinion()] }],
    ],
  }),
];
