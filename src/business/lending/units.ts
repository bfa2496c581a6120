/*
 * Declares the steps of lending that a workflow can open, each under a name such as
 * lending/Contract with a page or a form behind it. The form units share their settings: `loan`
 * serves both applications, `bill` both acceptance bills. Checks, reference data and starting
 * values come from ./papers and ./accounts, which are imported when one of the functions here is
 * called.
 */
import { later } from '@/components/later';
import { drawnThenShown, type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The loan that is applied for, and the accounts to which it is paid. */
    lendId?: string;
    accountId?: string;
    acceptanceBillId?: string;
    acceptanceBillInId?: string;
  }
}

declare module '@/engine/handed' {
  interface Handed {
    /**
     * These names must match keys of what handedToFactoring returns.
     */
    lendApplicationFactor: 'workItemFlag' | 'amount' | 'chiefDept' | 'primaryMG';
  }
}

const papers = () => import('./papers');
const accounts = () => import('./accounts');

/** The terms of its contract say what comes after a save. */
const loan = {
  service: 'contract',
  document: 'lendId',
  refData: async ({ context }) => ({ DirectContract: await (await papers()).contractOf(context) }),
  tells: {
    // `stored` can be absent, hence the optional access. The accounts step names lendCommitId
    // among the values it takes over.
    lendCommitId: (_, stored) => stored?.commitId,
    // Files of the process are found by the documents that this names.
    fileRelatedFieldName: (_, stored) => ({ lendId: stored?.uniqueId ?? '' }),
  },
} satisfies Partial<FormUnit>;

/** The form says itself when the step is complete. */
const view = (name: 'LoanForm' | 'FactoringLoanForm') => later(async () => ({ default: (await papers())[name] }));

const bill = { service: 'contract', from: { custId: 'custId', projectUniqueId: 'projectUniqueId' } } as const;

export const units: UnitPage[] = [
  drawnThenShown('lending/Contract', () => import('./pages/ContractLoanPage')),
  ...filledThenShown('lending/Application', {
    ...loan,
    form: 'lendApplication',
    done: 'byHand',
    view: view('LoanForm'),
    // An empty payeeInfo is refused at once; an empty financialRepayMent only if the contract's
    // financeRepayMethod is "02".
    guard: async (values, { context }) => (await papers()).lostRows(values, context),
  }),
  ...filledThenShown('lending/FactoringApplication', {
    ...loan,
    form: 'lendApplicationFactor',
    // Must stay after `...loan`, whose refData it replaces; the contract is still handed over as
    // DirectContract.
    refData: async ({ work, context }) => (await papers()).handedToFactoring(work, context),
    done: 'byHand',
    view: view('FactoringLoanForm'),
    // Payees with 300 and 200 pass for an actualAmount of 500 and are refused for 600.
    guard: async (values) => (await papers()).wrongPayees(values),
  }),
  ...filledThenShown('lending/Accounts', {
    form: 'accountMaintenanceFactor',
    service: 'contract',
    document: 'accountId',
    from: { lendId: 'lendId', lendCommitId: 'lendCommitId', custId: 'custId' },
    finds: { lendId: 'lendId' },
    refData: async ({ context }) => ({ lent: (await (await papers()).loanOf(context))?.actualAmount }),
    // Starts with one account row per payee: chargeAmount becomes amountPayment, and custName
    // stands in where bankAccountName is undefined.
    begins: async (start) => (await papers()).accountsOfPayees(start),
    guard: async (values) => (await accounts()).wrongAccounts(values),
    view: later(async () => ({ default: (await accounts()).PayoutAccounts })),
  }),
  drawnThenShown('lending/InputTax', () => import('./pages/InputTaxPage')),
  ...filledThenShown('lending/AcceptanceBill', { ...bill, form: 'acceptanceBill', document: 'acceptanceBillId' }),
  ...filledThenShown('lending/AcceptanceBillIn', {
    ...bill,
    form: 'acceptanceBill-in',
    document: 'acceptanceBillInId',
  }),
];
