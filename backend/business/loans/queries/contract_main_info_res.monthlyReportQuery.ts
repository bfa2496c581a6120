/*
 * Reports one month per contract: principal before it, money paid out and collected during it, and
 * principal and arrears at its end. Each loan is first reduced to its own moves by movesOf; loans
 * with nothing to show drop out, and the rest are grouped by contract and summed. Arrears in days
 * are the worst of the loans, not their sum.
 */
import { collectedOf, receivableOf } from '@backend/business/receipts/receivables';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import { unprocessable } from '@backend/server/calls';
import type { Stored, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { oncePerDocument } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import type { Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { standingOf } from '../positions';

/** How the loans of each contract stood before and after a month, and what moved in it. The month that runs ends today. */
export const query: StoredQuery = ({ 'queryFormData.reportMonth': asked }, { store, now }) => {
  const month = String(asked ?? '');
  // Checked before any date is built from it; '2026-13' fails here.
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) throw unprocessable('请选择月份 / Please choose a month');
  const today = dayjs(now()).format('YYYY-MM-DD');
  // The opening day is the last one of the month before: for 2026-05 it is 2026-04-30.
  const before = dayjs(month).subtract(1, 'day').format('YYYY-MM-DD');
  const end = dayjs(month).endOf('month').format('YYYY-MM-DD');
  // ISO days sort as text, so the earlier one wins. On 2026-05-20, May is cut off at 2026-05-20
  // and April at 2026-04-30.
  const [last = today] = [end, today].sort();
  const loans = store
    .all(releasedOf(LOANS))
    .filter(({ content }) => String(content.formData.actualLoanDate ?? '9') <= last)
    .map((loan) => movesOf(loan, receivableOf(store, loan.id), month, before, last))
    .filter(({ principalBefore, paidOut, collected, position }) => {
      // A loan stays if any of the four is not zero. A contract whose loans all drop out gets no
      // row, so no group below is empty and Math.max has at least one value.
      return principalBefore || paidOut || collected || position.overdueAmount;
    });
  return Object.entries(groupBy(loans, 'contractId')).map(([contractId, own]) => {
    const { custId, custName, contractCode } = own[0]?.loan.content.formData ?? {};
    const positions = own.map(({ position }) => position);
    return {
      ...{ id: contractId, uniqueId: contractId, contractId, contractCode },
      ...{ custId, custName, custEnglishName: englishNameOf(store, custId) },
      principalBefore: sumOf(own, 'principalBefore'),
      paidOut: sumOf(own, 'paidOut'),
      collected: sumOf(own, 'collected'),
      principalAfter: sumOf(positions, 'remainingPrincipal'),
      overdueAmount: sumOf(positions, 'overdueAmount'),
      overdueDays: Math.max(...positions.map(({ overdueDays }) => overdueDays)),
    };
  });
};

/**
 * Reads neither store nor clock: whatever the result depends on has to come in as an argument.
 */
const movesOf = oncePerDocument(
  (loan: Stored, receivable: Receivable | undefined, month: string, before: string, last: string) => {
    const { actualLoanDate, loanAmount, contractId } = loan.content.formData;
    // A loan paid out after the opening day counts as paid out, not as principal before. With
    // 1,200,000 standing and 1,000,000 paid out in April, the month ends at 2,200,000 if nothing
    // is repaid.
    const isNew = String(actualLoanDate) > before;
    return {
      contractId: String(contractId),
      loan,
      principalBefore: isNew ? 0 : standingOf(loan, receivable, before).remainingPrincipal,
      paidOut: isNew ? loanAmount : 0,
      collected: collectedIn(receivable, month),
      position: standingOf(loan, receivable, last),
    };
  },
);

/**
 * Counts by the day on which money came in, not by the day the rent was due. Items without a date
 * match no month, and debts that aren't rents are left out.
 */
const collectedIn = (receivable: Receivable | undefined, month: string): number =>
  sumOf(receivable?.content.debt.filter(isRent) ?? [], ({ collectItemInfo }) =>
    collectedOf(collectItemInfo.filter(({ thisCollectDate = '' }) => thisCollectDate.startsWith(month))),
  );
