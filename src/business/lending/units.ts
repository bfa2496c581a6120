import { later } from '@/components/later';
import { type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The loan that is applied for, and the accounts to which it is paid. */
    lendId?: string;
    accountId?: string;
    acceptanceBillId?: string;
    acceptanceBillInId?: string;
  }
}

const papers = () => import('./papers');
const accounts = () => import('./accounts');

/** The terms of its contract say what comes after a save. */
const loan = {
  service: 'contract',
  document: 'lendId',
  refData: async ({ context }) => ({ DirectContract: await (await papers()).contractOf(context) }),
  tells: { lendCommitId: (_, stored) => stored?.commitId },
} satisfies Partial<FormUnit>;

const view = (name: 'LoanForm' | 'FactoringLoanForm') => later(async () => ({ default: (await papers())[name] }));

/** Its own page says when it is complete. */
const scheduled = (key: string, unit: Omit<FormUnit, 'key'>): UnitPage[] => [
  { ...unit, key, done: 'byHand' },
  { ...unit, key: `${key}Shown`, readonly: true },
];

const drawn = (key: string, page: Extract<UnitPage, { page: unknown }>['page']): UnitPage => ({
  key: [key, `${key}Shown`],
  page,
});

const bill = { service: 'contract', from: { custId: 'custId', projectUniqueId: 'projectUniqueId' } } as const;

export const units: UnitPage[] = [
  drawn('lending/Contract', () => import('./pages/ContractLoanPage')),
  ...scheduled('lending/Application', {
    ...loan,
    form: 'lendApplication',
    view: view('LoanForm'),
    guard: ({ payeeInfo }) =>
      Array.isArray(payeeInfo) && !payeeInfo.length ? ['收款人信息丢失了', 'Please enter who is paid'] : undefined,
  }),
  ...scheduled('lending/FactoringApplication', {
    ...loan,
    form: 'lendApplicationFactor',
    view: view('FactoringLoanForm'),
    guard: async (values) => (await papers()).wrongPayees(values),
  }),
  ...filledThenShown('lending/Accounts', {
    form: 'accountMaintenanceFactor',
    service: 'contract',
    document: 'accountId',
    from: { lendId: 'lendId', lendCommitId: 'lendCommitId', custId: 'custId' },
    finds: { lendId: 'lendId' },
    refData: async ({ context }) => ({ lent: (await (await papers()).loanOf(context))?.actualAmount }),
    begins: async (start) => (await papers()).accountsOfPayees(start),
    guard: async (values) => (await accounts()).wrongAccounts(values),
    view: later(async () => ({ default: (await accounts()).PayoutAccounts })),
  }),
  drawn('lending/InputTax', () => import('./pages/InputTaxPage')),
  ...filledThenShown('lending/AcceptanceBill', { ...bill, form: 'acceptanceBill', document: 'acceptanceBillId' }),
  ...filledThenShown('lending/AcceptanceBillIn', {
    ...bill,
    form: 'acceptanceBill-in',
    document: 'acceptanceBillInId',
  }),
];
