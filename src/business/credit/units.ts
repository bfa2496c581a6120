/*
 * Registers what the steps of the credit processes show: each unit ties a key to a form or a page,
 * often with checks. The process context ties the steps together: units take ids and values from
 * it through `document`, `from` and `refData`, and some hand answers back under `tells`. Many
 * pages serve two units, one to work in and one that only shows, told apart by key, checks or
 * `readonly`. The records at the end link the ids in the context to the forms behind them.
 */
import { pick } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import type { ContextKey } from '@/workflow/context';
import {
  drawnThenShown,
  filledThenShown,
  formUnit,
  type ProcessRecord,
  type UnitPage,
  type UnitStart,
} from '@/workflow/unitPage';
import { postChecks } from './approvers/approvalPosts';
import { choiceChecks } from './customers/customerChoice';
import { PAPERS } from './documents/handingIn';
import { firstSubmitChecks } from './firstSubmit';
import { contractChecks } from './limits/guaranteeChange';
import { limitChecks, shownLimitChecks } from './limits/limitChecks';
import { amendmentChecks } from './loanChanges';
import { shownReportChecks } from './reporting/reportChecks';

/**
 * Merges the credit fields into the context type that the workflow declares, so fields from
 * elsewhere remain. All are optional, because a process only gains them as its steps are reached;
 * code that reads one has to cope with its absence.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    limitApprovers?: string;
    /**
     * Names the stored application: the application form and both correction forms use it as their
     * document id.
     */
    applyId?: string;
    /**
     * A single limit, unlike `limitIds`; special prices begin with this one.
     */
    limitId?: string;
    /** The limits that a process begins with, where it begins with several: ids, joined by commas. */
    limitIds?: string;
    /** What all limits of the application come to. */
    applyAmtTotal?: number;
    /** What the server sees: whether a limit rises above what is in force, and whether no condition changes. */
    isRaised?: boolean;
    flowEnd?: boolean;
    /** "1": an amendment by sales, which begins with an early payment. */
    isSales?: '0' | '1';
    requestTemplateSign?: string;
    limitType?: string;
    primaryMG?: string;
    /** The parties of the limits, lists of ids in JSON: main customers, whoever owes, whoever secures, and all of them. */
    mainCustId?: string;
    debtorId?: string;
    guarantorId?: string;
    involvedCustomer?: string;
    /**
     * Can be a number or a text, so convert it before calculating or comparing.
     */
    totalCreditAmount?: number | string;
    /**
     * There is no "0" here: every answer other than "1" is told as null.
     */
    onlineDocument?: '1' | null;
    ClientMember?: string | null;
    custUniqueIds?: string | null;
    analysisId?: string;
    creditUniqueId?: string;
    /**
     * Document id of the annual review form.
     */
    reviewId?: string;
    limitIncrease?: readonly string[] | null;
    counterPartyChanges?: readonly string[] | null;
    ExtensionChanges?: readonly string[] | null;
    creditConditionChanges?: string;
    reportTemplateSign?: string;
    /** What is asked for after a payout: codes, joined by commas. */
    applyType?: string;
  }
}

/**
 * A row of `BPlist`. Both ids are optional, since a row can be there before it is filled in.
 */
interface ClientAccount {
  custUniqueId?: string;
  userId?: string;
}

/**
 * Rows count only while `onlineDocument` is "1". After a change to another answer, rows still in
 * `BPlist` are ignored, and the lists told to the process become null.
 */
const accountsOf = ({ onlineDocument, BPlist }: FormValues) =>
  onlineDocument === '1' ? ((BPlist ?? []) as ClientAccount[]) : [];
/**
 * Missing ids keep an empty place, so the lists of users and customers match by position:
 * customers A and B, of which only A has user u1, give "A,B" and "u1,". An empty result becomes
 * null.
 */
const joined = (field: keyof ClientAccount) => (values: FormValues) =>
  accountsOf(values)
    .map((account) => account[field] ?? '')
    .join(',') || null;

/**
 * Takes the keys first and the start of the unit later, and puts the chosen context values under
 * `_page.state`. `pick` leaves out keys that the context lacks.
 */
const pageOf =
  (...keys: ContextKey[]) =>
  ({ context }: UnitStart) => ({ _page: { state: pick(context, keys) } });

/**
 * Kept apart from the list because two units are spread from it: the one to fill in and its
 * read-only twin, which overrides just the key and `readonly`. A change here reaches both.
 */
const application = formUnit({
  key: 'credit/OnlineDocument',
  form: 'onlineDocument',
  service: 'credit',
  document: 'applyId',
  from: { custId: 'custId', custName: 'custName', limitType: 'limitType', primaryMG: 'primaryMG' },
  refData: pageOf('applyId', 'limitType', 'primaryMG'),
  handlers: {
    // Without an id there is nothing to look up, so the module with the check isn't even loaded.
    checkRelControlProhibiProhibited: async ({ state: { id } }) =>
      id && (await import('./customers/stoppedParties')).checkRelControlProhibiProhibited(id),
  },
});

/**
 * The editable correction and the shown one use different forms on the same document, `applyId`.
 */
const correction = { service: 'credit', document: 'applyId', refData: pageOf('applyId') } as const;

/**
 * The loaders are functions, so a page module is fetched when its unit is opened, not when this
 * list is read. Units that share a page share its loader.
 */
const limits = () => import('./limits/pages/LimitsPage');
const amendments = () => import('./limits/pages/AmendmentsPage');
const concerned = () => import('./customers/pages/LimitApplyPage');
const choice = () => import('./customers/pages/CustomerChoicePage');
const requests = () => import('./reporting/pages/CreditRequestPage');
const documents = () => import('./documents/pages/DocumentsPage');
const assessment = () => import('./customers/pages/CustomerAssessApplyPage');
const reportFiles = () => import('./reporting/pages/CreditReportReports');
const contractNumbers = () => import('./limits/pages/LimitContractNumberPage');
const reports = () => import('./reporting/pages/ReportsPage');
const ratingReview = () => import('./customers/pages/RatingReviewCustomerChoice');
const afterPayout = () => import('./pages/PostLoanAmendmentPage');
const posts = () => import('./approvers/pages/ApprovalPostPage');
const earlier = () => import('./reporting/pages/EarlierCreditPage');
const bureau = () => import('./reporting/pages/CreditBureauPage');

/**
 * Where two units share a page, the showing one either has no checks or has a set of its own, such
 * as `shownLimitChecks` in place of `limitChecks`.
 */
export const units: UnitPage[] = [
  {
    ...application,
    done: async (form) => (await import('./applicationSaved')).applicationSaved(form),
    // Returns undefined when the form may go on, otherwise the message in Chinese and English.
    // Accounts are required only with online documents.
    guard(values) {
      const accounts = accountsOf(values);
      if (values.onlineDocument !== '1') return undefined;
      if (!accounts.length) return ['请维护客户信息', 'Please enter the customers'];
      // `|| []` makes `flatMap` drop rows without a customer, so the set is smaller than the list
      // both for duplicates and for blanks: A and A give 1 against 2, and so do A and an empty
      // row.
      const customers = new Set(accounts.flatMap(({ custUniqueId }) => custUniqueId || []));
      return customers.size === accounts.length
        ? undefined
        : ['同一客户只能选择一个账号', 'Choose one account for each customer'];
    },
    reopens: [PAPERS],
    tells: {
      limitType: 'limitType',
      // Goes by the same test as `accountsOf`, so this flag and the two lists below agree.
      onlineDocument: ({ onlineDocument }) => (onlineDocument === '1' ? '1' : null),
      ClientMember: joined('userId'),
      custUniqueIds: joined('custUniqueId'),
    },
  },
  { ...application, key: 'credit/OnlineDocumentShown', readonly: true },
  ...filledThenShown('credit/AnalysisApplication', {
    form: 'analysisApplication',
    service: 'credit',
    document: 'analysisId',
    from: { applyId: 'applyId', custId: 'custId', custName: 'custName', recommendedAmount: 'totalCreditAmount' },
  }),
  ...filledThenShown('credit/AnnualReview', {
    form: 'annualReview',
    service: 'credit',
    document: 'reviewId',
    from: { custId: 'custId', limitId: 'limitId', applyId: 'applyId' },
  }),
  formUnit({
    ...correction,
    key: 'credit/Correction',
    form: 'limitCorrectApplyForApp',
    done: 'saved',
    checks: firstSubmitChecks,
    tells: {
      limitIncrease: 'limitIncrease',
      counterPartyChanges: 'counterPartyChanges',
      ExtensionChanges: 'ExtensionChanges',
      creditConditionChanges: 'creditConditionChanges',
    },
  }),
  formUnit({ ...correction, key: 'credit/CorrectionShown', form: 'limitCorrectApplyShowForApp', readonly: true }),
  { key: 'credit/Amendments', page: amendments, checks: limitChecks },
  {
    key: 'credit/AmendmentsShown',
    page: amendments,
    checks: shownLimitChecks,
  },
  { key: 'credit/Reviewers', page: () => import('./approvers/pages/CreditReviewerListsPage') },
  { key: 'credit/Limits', page: limits, checks: limitChecks },
  {
    key: 'credit/LimitsShown',
    // `LimitsShown` is a named export of the same module as the editable page, so it is wrapped to
    // stand as the default.
    page: async () => ({ default: (await limits()).LimitsShown }),
    checks: shownLimitChecks,
  },
  { key: 'credit/Requests', page: requests },
  { key: 'credit/RequestsShown', page: requests },
  /** `directoryId` of its settings says whether the request or the report becomes a document. */
  drawnThenShown('credit/CreditReportReports', reportFiles),
  { key: 'credit/LimitApply', page: concerned, checks: firstSubmitChecks },
  { key: 'credit/LimitApplyShown', page: concerned },
  { key: 'credit/CustomerChoice', page: choice, checks: choiceChecks },
  { key: 'credit/CustomerChoiceShown', page: choice },
  drawnThenShown('credit/CustomerAssess', assessment),
  { key: 'credit/Documents', page: documents },
  { key: 'taskguide/CustomerDocumentList', page: () => import('./documents/pages/CustomerDocumentListPage') },
  { key: 'credit/DocumentsShown', page: async () => ({ default: (await documents()).DocumentsShown }) },
  { key: 'credit/DocumentsClarified', page: async () => ({ default: (await documents()).DocumentsClarified }) },
  { key: 'credit/PostLoanAmendment', page: afterPayout, checks: amendmentChecks },
  {
    key: 'credit/PostLoanAmendmentShown',
    page: afterPayout,
  },
  { key: 'credit/ApprovalPosts', page: posts, checks: postChecks },
  { key: 'credit/ApprovalPostsShown', page: posts },
  { key: 'credit/ContractNumbers', page: contractNumbers, checks: contractChecks },
  {
    key: 'credit/ContractNumbersShown',
    page: contractNumbers,
  },
  { key: 'credit/Reports', page: reports },
  {
    key: 'credit/ReportsShown',
    page: reports,
    checks: shownReportChecks,
  },
  drawnThenShown('credit/EarlierCredit', earlier),
  drawnThenShown('credit/Bureau', bureau),
  drawnThenShown('credit/RatingReview', ratingReview),
];

/**
 * Each record names the context key that holds its id and the form it is stored with. `amounts`
 * maps a label to the field that holds the figure.
 */
export const records: ProcessRecord[] = [
  {
    keys: ['applyId'],
    title: ['授信申请', 'Credit application'],
    form: 'onlineDocument',
    service: 'credit',
    amounts: { 申请额度: 'totalCreditAmount' },
  },
  { keys: ['limitId'], title: ['额度', 'Limit'], form: 'caseLimit', service: 'credit' },
];
