/** Keeps how all loans stood when a month ended: what is booked later doesn't change it. */
import { unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { remove, save } from '@backend/store/versions';
import dayjs from 'dayjs';
import { isMonthEnd } from '@/core/dateUtil';
import { positionsOn } from '../positions';

export const callers = ['Finance', 'CFO'];

const BALANCES = 'month_balance_info';

export const routes: Routes = {
  'POST /api/contract/monthBalance/balanceManage/:balanceDate': ({ user, params, internals: { store }, now }) => {
    const { balanceDate = '' } = params;
    // The day itself has to be over: 31 May is refused on 31 May and taken from 1 June on. Both
    // are ISO text, so comparing them as text compares the days.
    if (!isMonthEnd(balanceDate) || balanceDate >= dayjs(now()).format('YYYY-MM-DD')) {
      throw unprocessable('请选择已结束月份的最后一天 / Please choose the last day of a month that has ended');
    }
    return store.together(() => {
      // What an earlier run kept for the same day; it decides below which rows go and which ids
      // are used again.
      const before = store.all(BALANCES).filter(({ content }) => content.formData.balanceDate === balanceDate);
      const positions = positionsOn(store, balanceDate);
      // A receipt that came to light since then may have paid a loan off.
      const isOpen = new Set<unknown>(positions.map(({ loan }) => loan.id));
      // Rows of loans that no longer have a position on that day would otherwise stay on from the
      // earlier run.
      const gone = before.filter(({ content }) => !isOpen.has(content.formData.loanId));
      remove(
        store,
        BALANCES,
        gone.map(({ id }) => id),
      );
      return positions.map(({ loan, position }) => {
        const { custId, custName, loanNum } = loan.content.formData;
        const { remainingPrincipal, accruedInterest, overdueAmount } = position;
        const custEnglishName = englishNameOf(store, custId);
        const balance = { loanId: loan.id, balanceDate, remainingPrincipal, accruedInterest, overdueAmount };
        // A loan that was kept before is saved under its old id, so running a month twice renews
        // its row and doesn't add a second.
        const id = before.find(({ content }) => content.formData.loanId === loan.id)?.id;
        save(
          store,
          BALANCES,
          { id, content: { formData: { custId, custName, custEnglishName, loanNum, ...balance } } },
          user.id,
        );
        return balance;
      });
    });
  },
};
