import { collectedOf, receivableOf } from '@backend/business/receipts/receivables';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import { unprocessable } from '@backend/server/calls';
import type { Store, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { positionOf } from '../positions';

/** How the loans of each contract stood before and after a month, and what moved in it. The month that runs ends today. */
export const query: StoredQuery = ({ 'queryFormData.reportMonth': asked }, { store, now }) => {
  const month = String(asked ?? '');
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) throw unprocessable('请选择月份 / Please choose a month');
  const today = dayjs(now()).format('YYYY-MM-DD');
  const before = dayjs(month).subtract(1, 'day').format('YYYY-MM-DD');
  const end = dayjs(month).endOf('month').format('YYYY-MM-DD');
  const [last = today] = [end, today].sort();
  const loans = store
    .all(releasedOf(LOANS))
    .filter(({ content }) => String(content.formData.actualLoanDate ?? '9') <= last)
    .map((loan) => {
      const { actualLoanDate, loanAmount, contractId } = loan.content.formData;
      const isNew = String(actualLoanDate) > before;
      return {
        contractId: String(contractId),
        loan,
        principalBefore: isNew ? 0 : positionOf(store, loan, before).remainingPrincipal,
        paidOut: isNew ? loanAmount : 0,
        collected: collectedIn(store, loan.id, month),
        position: positionOf(store, loan, last),
      };
    })
    .filter(({ principalBefore, paidOut, collected, position }) => {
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

const collectedIn = (store: Store, loanId: string, month: string): number =>
  sumOf(receivableOf(store, loanId)?.content.debt.filter(isRent) ?? [], ({ collectItemInfo }) =>
    collectedOf(collectItemInfo.filter(({ thisCollectDate = '' }) => thisCollectDate.startsWith(month))),
  );
