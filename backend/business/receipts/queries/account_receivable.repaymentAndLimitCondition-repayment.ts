/*
 * Reduces the rents of one customer to a single row of totals for currentMonth, which is compared
 * as YYYY-MM text. That row is returned even when the customer has no rents.
 */
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { isRent } from '@/business/schedules/records';
import { addAmounts, sumOf } from '@/core/money';
import { openCharges } from '../contractDebts';
import { duesOn } from '../dues';

/** What a customer has to pay in a month, with what is late from earlier ones, and what of it came in. */
export const query: StoredQuery = ({ custId, currentMonth }, { store, now }) => {
  const today = dayjs(now()).format('YYYY-MM-DD');
  const dues = duesOn(store, today).filter((due) => isRent(due) && due.custId === custId);
  const monthOf = (due: { planCollectDate: string }) => due.planCollectDate.slice(0, 7);
  const ofMonth = dues.filter((due) => monthOf(due) === currentMonth);
  const late = dues.filter((due) => monthOf(due) < String(currentMonth) && due.overdueDays > 0);
  const totalBackPay = sumOf(ofMonth, 'collectedAmount');
  // With 600 collected and 400 open in the month and 250 late from before, totalNoPay is 650 and
  // totalDuePay 1250.
  const totalNoPay = addAmounts(sumOf(ofMonth, 'openAmount'), sumOf(late, 'openAmount'));
  // Contracts come from all the customer's rents, not just the month's; the Set keeps one with
  // many rents from being charged repeatedly.
  const contracts = [...new Set(dues.map(({ contractId }) => String(contractId ?? '')))].filter(Boolean);
  return [
    {
      totalDuePay: addAmounts(totalBackPay, totalNoPay),
      totalBackPay,
      totalNoPay,
      lateCharges: sumOf(contracts, (contractId) => openCharges(store, contractId, today)),
    },
  ];
};
