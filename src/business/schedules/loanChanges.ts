/** What customers ask to have changed on loans that were paid out. The server goes by the same rows. */
import { getMonthLastDay } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents/types';
import {
  type Amount,
  addAmounts,
  compareAmounts,
  formatAmount,
  readAmount,
  sameAmount,
  subtractAmounts,
  sumOf,
} from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { Fault } from './planRows';

export const AMENDMENTS = 'post_loan_amend';

/** The kinds of request; several can be asked for together. */
export const CHANGE = { extension: '0', prepayment: '1', guarantees: '2', other: '3' } as const;

/** A loan that can be paid back early, or get more time. */
export interface LoanChange {
  activationUniqueId: string;
  loanNum?: string;
  contractCode?: string;
  loanAmount?: number;
  /** The day of the last rent. */
  endDate?: string;
  /** "1": there is a schedule to look at. */
  isSchedule?: string;
  select?: unknown;
  prepayDate?: string;
  prepayAmt?: Amount;
  /** What was left after that month when the amount was agreed on: the rest of the amount is what the customer pays for it. */
  restPrincipal?: number;
  extensionDate?: string;
}

export interface LoanAmendment extends FormValues {
  custId?: string;
  applyType?: readonly string[] | string;
  prepaySchedule?: LoanChange[];
  extensionSchedule?: LoanChange[];
}

declare module '@/core/documents' {
  interface Records {
    post_loan_amend: LoanAmendment;
  }
}

export const asksFor = ({ applyType }: Pick<LoanAmendment, 'applyType'>, kind: string): boolean =>
  [applyType ?? []].flat().some((codes) => codes.split(',').includes(kind));

const isChosen = ({ select }: LoanChange): boolean => select === true || String(select) === '1';

/** Rows of a kind that isn't asked for any more say nothing. */
export const chosenLoans = (amendment: LoanAmendment, kind: '0' | '1'): LoanChange[] =>
  asksFor(amendment, kind)
    ? listIn<LoanChange>(kind === CHANGE.prepayment ? amendment.prepaySchedule : amendment.extensionSchedule).filter(
        isChosen,
      )
    : [];

/** The loans that are repaid otherwise. */
export const changedLoans = (amendment: LoanAmendment): string[] =>
  [CHANGE.prepayment, CHANGE.extension]
    .flatMap((kind) => chosenLoans(amendment, kind))
    .map(({ activationUniqueId }) => activationUniqueId);

/** What falls due on a loan. */
export interface LoanDue {
  planCollectDate: string;
  principal?: number;
}

/** The rents of the month in which it is paid back are paid as they were. */
export function principalAfter(dues: readonly LoanDue[], date: string): number {
  const monthEnd = getMonthLastDay(date);
  return sumOf(
    dues.filter(({ planCollectDate }) => planCollectDate > monthEnd),
    'principal',
  );
}

/**
 * Why the loans can't be changed like this. A loan on which nothing is known to be due isn't checked. Whoever hands the
 * request in says the day, before which nobody pays any more; who decides later doesn't ask again.
 */
export function faultOfChanges(
  amendment: LoanAmendment,
  duesOf: (loanId: string) => readonly LoanDue[] | undefined,
  today?: string,
): Fault | undefined {
  const kinds = [CHANGE.prepayment, CHANGE.extension].filter((kind) => asksFor(amendment, kind));
  if (kinds.some((kind) => !chosenLoans(amendment, kind).length)) {
    return ['请选择还款计划表！', 'Please choose the loans!'];
  }
  const prepaid = chosenLoans(amendment, CHANGE.prepayment);
  if (prepaid.some(({ prepayDate }) => !prepayDate)) {
    return ['请确认合同结束日期不为空！', 'Please say when the loans are paid back!'];
  }
  if (today && prepaid.some(({ prepayDate = '' }) => prepayDate < today)) {
    return ['提前还款日不能早于今天！', 'A loan can’t be paid back before today!'];
  }
  if (prepaid.some(({ prepayAmt }) => isEmptyValue(prepayAmt) || !String(prepayAmt).trim())) {
    return ['请确认提前还款金额不为空！', 'Please say how much is paid back early!'];
  }
  const extended = chosenLoans(amendment, CHANGE.extension);
  if (extended.some(({ extensionDate = '', endDate = '' }) => !extensionDate || extensionDate <= endDate)) {
    return ['展期后到期日应晚于原到期日！', 'An extended loan must end later than before!'];
  }
  const changed = changedLoans(amendment);
  if (new Set(changed).size < changed.length) {
    return ['同一借据不能同时提前还款和展期！', 'A loan can’t be paid back early and extended at once!'];
  }
  const faults = [
    ...prepaid.map((row) => faultOfAmount(row, duesOf(row.activationUniqueId))),
    ...extended.map((row) => faultOfEnd(row, duesOf(row.activationUniqueId))),
  ];
  return faults.find(Boolean);
}

/** Customers may pay later terms meanwhile, or have them booked back. What they pay for the early end stays as agreed. */
function faultOfAmount(row: LoanChange, dues: readonly LoanDue[] | undefined): Fault | undefined {
  if (!dues) return undefined;
  const { loanNum = '', prepayDate = '', prepayAmt, restPrincipal } = row;
  if (dues.every(({ planCollectDate }) => planCollectDate <= getMonthLastDay(prepayDate))) {
    return ['提前还款当月之后已没有未还的期次！', 'Nothing falls due after that month any more!'];
  }
  const left = principalAfter(dues, prepayDate);
  if (restPrincipal !== undefined && !sameAmount(left, restPrincipal)) {
    const due = addAmounts(subtractAmounts(prepayAmt, restPrincipal), left);
    const [before, now, amount] = [restPrincipal, left, due].map(formatAmount);
    return [
      `借据${loanNum}的剩余本金已由${before}变为${now}，提前还款金额应改为${amount}！`,
      `The principal left of loan ${loanNum} is ${now} now, not ${before}, so ${amount} has to be paid back early!`,
    ];
  }
  return compareAmounts(readAmount(prepayAmt), left) >= 0
    ? undefined
    : ['提前还款金额需要大于等于剩余本金。', 'What is paid back early must be at least the principal that is left.'];
}

/** Its last rents may be paid, or it began later than planned. */
function faultOfEnd({ loanNum = '', endDate }: LoanChange, dues: readonly LoanDue[] = []): Fault | undefined {
  const last = dues.at(-1)?.planCollectDate;
  if (!last || !endDate || last === endDate) return undefined;
  return [
    `借据${loanNum}的到期日已由${endDate}变为${last}，应核对展期后到期日，并重新勾选该借据！`,
    `Loan ${loanNum} ends on ${last} now, not on ${endDate}, so its new end has to be checked, and the loan ticked again!`,
  ];
}
