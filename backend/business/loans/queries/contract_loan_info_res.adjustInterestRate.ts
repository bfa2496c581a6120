import { cellsInForce } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { isRent, PAY_STATUS } from '@/business/schedules/records';
import { loanRowsOn } from '../loanRows';

/** The rates of the loans that run, and from which day another one could count. */
export const query: StoredQuery = (_, { store, now }) =>
  loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD'))
    .filter(({ remainingPrincipal }) => remainingPrincipal > 0)
    .map((loan) => {
      const cells = cellsInForce(store, loan.id);
      const next = cells.find((cell) => isRent(cell) && cell.payStatus === PAY_STATUS.open);
      return { ...loan, adjustDate: next?.payDate };
    });
