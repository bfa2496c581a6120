/*
 * Goes through the loans, drops those without open rents, and joins each of the others with its
 * late rents and its customer's checks.
 */
import { lateRents, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf, managerOf } from '@backend/server/customers';
import { maxBy, orderBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { dayOf } from '../overdueCustomers';

/** The loans on which something is still to be paid: the longest late first, then what falls due next. */
export const query: StoredQuery = (_, { store, now }) => {
  const today = dayOf(now());
  const rows = store.all('contract_loan_info_res').flatMap(({ id, content: { formData } }) => {
    const open = openRentsOf(receivableOf(store, id));
    if (!open.length) return [];
    const { custId, custName, contractId, contractCode, loanNum, loanAmount } = formData;
    // Rents with no overdue payment left are dropped, so they raise neither `maxArrear` nor
    // `overdueAmount`. With none left, `maxArrear` is 0.
    const late = lateRents(store, String(contractId), today, id).filter(({ overduePayment }) => overduePayment > 0);
    // Checks are matched by customer, not by loan, so two loans of one customer show the same
    // `lastCheckDate`.
    const checks = store.all('after_rent_check_info_res').filter(({ content }) => content.formData.custId === custId);
    return {
      ...{ id, uniqueId: id, custName, loanNum, contractCode, loanAmount, sales: managerOf(store, formData) },
      custEnglishName: englishNameOf(store, custId),
      remainingAmount: sumOf(open, 'principal'),
      maxArrear: Math.max(0, ...late.map(({ overdueDays }) => overdueDays)),
      overdueAmount: sumOf(late, 'overduePayment'),
      nextDate: open.map(({ planCollectDate }) => planCollectDate).find((date) => date >= today),
      lastCheckDate: maxBy(checks, ({ content }) => content.formData.checkDate ?? '')?.content.formData.checkDate,
    };
  });
  // Arrears of 30 days come before 5, and 5 before 0. Among equals the earlier `nextDate` leads,
  // and loans whose open rents all lie in the past, having none, follow.
  return orderBy(rows, ['maxArrear', 'nextDate'], ['desc', 'asc']);
};
