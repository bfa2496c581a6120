/*
 * Registers the pages for lease and factoring contracts and for the contracts below them. Their
 * modules are imported on demand. A guard compares the principal with the balance and returns its
 * objection in Chinese and English, or undefined if there is none. The two factoring entries share
 * one base and differ in whether the form can be edited.
 */
import { later } from '@/components/later';
import { type Amount, compareAmounts } from '@/core/money';
import { drawnThenShown, type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

/**
 * An amount equal to the balance passes: 100 against 100 is accepted, 101 is refused.
 */
const beyondLimit: FormUnit['guard'] = ({ principal, balance }) =>
  compareAmounts(principal as Amount, balance as Amount) > 0
    ? ['合同金额不可大于项目可用额度！', 'The contract comes to more than what is left of the limit!']
    : undefined;

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The contract as it was saved last. */
    mainContractCommitId?: string;
  }
}

/** A limit that nobody has told says nothing; one that is used up is told as an empty text. */
const beyondFactoringLimit: FormUnit['guard'] = ({ principal, balance }) =>
  balance !== undefined && compareAmounts(principal as Amount, (balance || 0) as Amount) > 0
    ? ['保理合同金额不可大于项目可用额度！', 'The contract comes to more than what is left of the limit!']
    : undefined;

const contract = { service: 'contract', document: 'contractUniqueId' } as const;
/** It is complete once there is a repayment schedule. */
const factored = {
  ...contract,
  form: 'factoringContract',
  view: later(() => import('./pages/FactoringContractForm')),
  tells: {
    // These values come from the stored document, not from the first argument. Without a stored
    // document both ids are undefined, while the relation for files below still gets an empty
    // text.
    mainContractCommitId: (_, stored) => stored?.commitId,
    contractId: (_, stored) => stored?.id,
    fileRelatedFieldName: (_, stored) => ({ contractUniqueId: stored?.uniqueId ?? '' }),
  },
} satisfies Omit<FormUnit, 'key'>;
/**
 * The three pages below live in one module as named exports, so each entry hands its own on as the
 * default.
 */
const below = () => import('./pages/SubContractUnits');

export const units: UnitPage[] = [
  ...filledThenShown('contracts/LeaseContract', {
    ...contract,
    form: 'DirectContract',
    view: later(() => import('./pages/LeaseContractForm')),
    guard: beyondLimit,
  }),
  { ...factored, key: 'contracts/FactoringContract', done: 'byHand', guard: beyondFactoringLimit },
  { ...factored, key: 'contracts/FactoringContractShown', readonly: true },
  { key: 'contracts/SubContracts', page: async () => ({ default: (await below()).SubContractListPage }) },
  { key: 'contracts/SubContractsShown', page: async () => ({ default: (await below()).SubContractViewPage }) },
  drawnThenShown('contracts/FactoringSubContracts', async () => ({
    default: (await below()).FactoringSubContractListPage,
  })),
];
