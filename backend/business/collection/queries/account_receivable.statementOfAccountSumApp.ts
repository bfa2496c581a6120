/*
 * Turns each receivable that has a loan into one row, with sums, next due date and state all taken
 * from its rents.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { openOf, type Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';

/** How each loan is being paid back: what is late comes first, then what is due next. */
export const query: StoredQuery = (_, call) => {
  const today = dayjs(call.now()).format('YYYY-MM-DD');
  const rows = (call.store.all('account_receivable') as unknown as Receivable[]).flatMap(({ id, content }) => {
    const loan = call.store.find('contract_loan_info_res', content.loanId);
    // What lessees owe is no debt of the manufacturer who brought them.
    if (!loan) return [];
    const { custId, custName, contractCode } = content.formData;
    const rents = content.debt.filter(isRent);
    const open = rents.filter((rent) => openOf(rent) > 0);
    // The earliest open rent; undefined once all are paid, which makes the state '已结清'.
    const [next] = orderBy(open, 'planCollectDate');
    // Dates are compared as text, which works for YYYY-MM-DD. A rent due today is not late yet;
    // one due on the 1st is 3 days late on the 4th. While `awaitsPayout` is set, nothing counts as
    // late.
    const isLate = next && next.planCollectDate < today && !content.awaitsPayout;
    return {
      id,
      uniqueId: id,
      custName,
      custEnglishName: englishNameOf(call.store, custId),
      loanNum: loan.content.formData.loanNum,
      contractCode,
      nextDate: next?.planCollectDate,
      nextAmount: next && openOf(next),
      collectedAmount: sumOf(rents, 'collectedAmount'),
      remainingAmount: sumOf(rents, openOf),
      overdueDays: isLate ? dayjs(today).diff(next.planCollectDate, 'day') : 0,
      repayState: !next ? '已结清' : isLate ? '逾期' : '正常',
    };
  });
  // False sorts before true, so settled loans go to the end; among the rest, the oldest open date
  // leads.
  return orderBy(rows, [({ repayState }) => repayState === '已结清', 'nextDate']);
};
