/** A loan ends before its plan does. The pages and the server go by the same rules. */
import type { FormValues } from '@/core/documents/types';
import { type Amount, addAmounts, percentOf, readAmount, toCent } from '@/core/money';
import type { Fault } from './planRows';
import { PAY_STATUS } from './records';

/** The request, with how the loan stood when it was made. */
export interface Settlement extends FormValues {
  loanUniqueId?: string;
  contractId?: string;
  /** The next rent: the loan ends with it. */
  term?: number;
  /** The day of the rent before, from which interest runs. */
  collectedDate?: string;
  endDate?: string;
  /** What is left of the loan, and what would be left after its next rent. */
  restPrincipal?: number;
  restRent?: number;
  /** The compensation, in percent of the latter. */
  defaultRate?: Amount;
  earlyInterest?: number;
  earlyTotal?: number;
  penalty?: number;
}

declare module '@/core/documents' {
  interface Records {
    early_repayment_info: Settlement;
  }
}

/** The interest, what is paid back with it, and the compensation. Each part of a cent counts as a whole one. */
export const costsOfSettlement = (
  terms: Readonly<Record<'interest' | 'restPrincipal' | 'restRent' | 'defaultRate', unknown>>,
): number[] => {
  const interest = readAmount(terms.interest);
  const total = addAmounts(readAmount(terms.restPrincipal), interest);
  return [interest, total, percentOf(terms.restRent, terms.defaultRate)].map((amount) => toCent(amount, Math.ceil));
};

/** How many terms before one are open. */
export interface Earlier {
  unpaidTerms?: number;
  /** Terms with a late charge that is still open. */
  unpaidOverDueTerms?: number;
}

export const NO_TERM: Fault = ['请先勾选期次！', 'Please tick a term first!'];

export function faultOfStatus(payStatus: unknown): Fault | undefined {
  if (String(payStatus) === PAY_STATUS.paid) {
    return [
      '该期已还，请选择未还期次进行提前结清操作！',
      'This term is paid already: please choose one that is open to settle the loan early!',
    ];
  }
  if (String(payStatus) === PAY_STATUS.partlyPaid) {
    return [
      '该期部分已还，需要全额还款完成后才可进行提前结清操作！',
      'This term is paid in part: it must be paid in full before the loan can be settled early!',
    ];
  }
  return undefined;
}

/** No answer is no leave to go on. */
export function faultOfEarlier(earlier: Earlier | undefined): Fault | undefined {
  if (earlier?.unpaidTerms === undefined || earlier.unpaidOverDueTerms === undefined) {
    return ['未能核实该期之前的还款情况，请重试！', 'It isn’t known whether earlier terms are paid, please try again!'];
  }
  if (earlier.unpaidTerms > 0) {
    return [
      '该期之前有租金未还，需要全额还款完成后才可进行提前结清操作！',
      'Rents before this term are open: they must be paid in full before the loan can be settled early!',
    ];
  }
  if (earlier.unpaidOverDueTerms > 0) {
    return [
      '该期之前有违约金未还，需要全额还款完成后才可进行提前结清操作！',
      'Late charges before this term are open: they must be paid in full before the loan can be settled early!',
    ];
  }
  return undefined;
}
