/** What comes in and goes out in a period, from the schedules of loans and of the firm's own borrowing. */

import { plannedPayment, plannedRows, toBePaid } from '@backend/business/factoring/paymentRequests';
import { loanOf } from '@backend/business/receipts/dues';
import { LESSEES } from '@backend/business/schedules/lessees';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { oncePerDocument } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { groupBy } from 'lodash-es';
import { emptyPosition, type PositionRow, withSums } from '@/business/financing/capitalPosition';
import { INTERBANK, LENDER } from '@/business/financing/records';
import type { Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { readAmount, sumOf } from '@/core/money';
import { contractOf, paidOn, periodsOf } from './borrowing';

/** One amount of the table, and what it is for. */
interface Movement {
  /**
   * Compared as text with the bounds of the period, so it has to be written in the same sortable
   * form as they are, year first.
   */
  date: string;
  /** As in the table. */
  subject: string;
  /**
   * Empty when the lender or customer behind the amount has no name to show.
   */
  party: string;
  number: string;
  /**
   * One movement carries just one of the two amounts, and which one it is tells whether money
   * comes in or goes out.
   */
  sourceAmount?: number;
  useAmount?: number;
}

/**
 * Missing and empty values count as zero, and movementsIn then drops the movement if nothing else
 * is in it.
 */
const amountIn = (value: unknown) => readAmount((value || 0) as number);
/**
 * Null and undefined become an empty text, while a zero stays "0".
 */
const text = (value: unknown) => String(value ?? '');

/**
 * Joins the four kinds of movement and then cuts them to the period, with both the first and the
 * last day included. Movements of zero are dropped. The sort is stable, so amounts of the same day
 * stay in the order of the four lists: collected, paid out, borrowed, repaid.
 */
export function movementsIn(store: Store, start: string, end: string): Movement[] {
  const isIn = ({ date }: Movement) => start <= date && date <= end;
  const isAmount = ({ sourceAmount, useAmount }: Movement) => Boolean(sourceAmount || useAmount);
  return [...collected(store), ...paidOut(store), ...borrowed(store), ...repaid(store)]
    .filter((one) => isIn(one) && isAmount(one))
    .sort((one, other) => (one.date < other.date ? -1 : Number(one.date > other.date)));
}

/** Rents, fees and deposits on the days on which they are due. */
const collected = (store: Store): Movement[] =>
  (store.all('account_receivable') as readonly Receivable[]).flatMap((receivable) =>
    collectedOn(receivable, loanOf(store, receivable.content.loanId)),
  );

/**
 * A rent gives two movements, principal and interest, as the table has a subject for each; another
 * debt gives one movement over its whole planned amount. Without a loan the number stays empty,
 * but the amounts still count.
 */
export const collectedOn = oncePerDocument(({ content }: Receivable, loan: Stored | undefined): Movement[] => {
  const party = text(content.formData.custName);
  const number = text(loan?.content.formData.loanNum);
  return content.debt.flatMap((debt): Movement[] => {
    const own = { date: debt.planCollectDate, party, number };
    if (!isRent(debt)) return [{ ...own, subject: '押金及手续费', sourceAmount: amountIn(debt.planCollectAmount) }];
    return [
      { ...own, subject: '其中:本金', sourceAmount: amountIn(debt.principal) },
      { ...own, subject: '其中:利息', sourceAmount: amountIn(debt.interest) },
    ];
  });
});

/** Loans on the day of their payment, and what is left of the payments that contracts plan. */
function paidOut(store: Store): Movement[] {
  // Payments made and payments still planned share this subject, so positionOf adds them up in one
  // row.
  const subject = '放款金额';
  return [
    ...[LOANS, LESSEES.loans]
      .flatMap((name) => store.all(releasedOf(name)))
      .map(({ content: { formData } }) => ({
        ...{ subject, date: text(formData.actualLoanDate), party: text(formData.custName) },
        number: text(formData.loanNum),
        useAmount: amountIn(formData.loanAmount),
      })),
    ...plannedRows(store).flatMap(({ factorUniqueId, grantCount, planPaymentDate, custName, ContractCode }) => {
      // A planned row for which no payment is found gives no movement at all.
      const planned = plannedPayment(store, factorUniqueId, grantCount);
      if (!planned) return [];
      const own = { subject, date: text(planPaymentDate), party: text(custName), number: text(ContractCode) };
      // Counts only what toBePaid leaves of the plan, so that the part already paid out is not
      // taken twice.
      return { ...own, useAmount: toBePaid(store, planned) };
    }),
  ];
}

/**
 * Gives undefined when no lender is found; factsOf then leaves the party empty and treats the loan
 * as not interbank.
 */
const lenderOf = (store: Store, contract: Stored | undefined) =>
  store.find(releasedOf(LENDER.collectionName), text(contract?.content.formData.financingCustId))?.content.formData;

/**
 * The contract is looked up only when the caller hands none over; repaid already has it from the
 * period.
 */
const factsOf = (store: Store, withdrawal: Stored, contract = contractOf(store, withdrawal)) => {
  const lender = lenderOf(store, contract);
  return {
    own: { party: text(lender?.custName), number: text(withdrawal.content.formData.withdrawalCode) },
    isInterbank: lender?.custBusiType === INTERBANK,
  };
};

/**
 * A withdrawal is money coming in, and the kind of its lender decides between the interbank
 * subject and the one for institutions.
 */
const borrowed = (store: Store): Movement[] =>
  store.all('financing_contract_withdrawal_res').map((withdrawal) => {
    const { own, isInterbank } = factsOf(store, withdrawal);
    const { withdrawalDate, withdrawalAmount } = withdrawal.content.formData;
    return {
      ...own,
      date: text(withdrawalDate),
      subject: isInterbank ? '同业拆入' : '金融机构借款',
      sourceAmount: amountIn(withdrawalAmount),
    };
  });

/**
 * Each period becomes two movements on one day, since principal and interest stand in different
 * rows of the table. The interest has the same subject for both kinds of lender.
 */
const repaid = (store: Store): Movement[] =>
  periodsOf(store).flatMap((period) => {
    const { withdrawal, contract, cell } = period;
    const { own, isInterbank } = factsOf(store, withdrawal, contract);
    const date = paidOn(period);
    return [
      { ...own, date, subject: isInterbank ? '归还拆入资金' : '归还借款', useAmount: amountIn(cell.principal) },
      { ...own, date, subject: '支付利息', useAmount: amountIn(cell.interest) },
    ];
  });

/**
 * Fills the fixed rows of the empty table by subject and lets withSums finish it. Payments of 300
 * and 200 under 放款金额 give 500 as the use amount of that row. A movement whose subject matches no
 * row is left out of the sums, so the subjects written above must stay equal to those of the
 * table.
 */
export function positionOf(movements: readonly Movement[]): readonly PositionRow[] {
  const bySubject = groupBy(movements, 'subject');
  const sum = (subject: string, side: 'sourceAmount' | 'useAmount') => sumOf(bySubject[subject], side);
  return withSums(
    emptyPosition().map((row) => ({
      ...row,
      sourceAmount: sum(row.sourceSubject, 'sourceAmount'),
      useAmount: sum(row.useSubject, 'useAmount'),
    })),
  );
}
