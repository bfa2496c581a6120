/*
 * Turns today's loan rows into payment rows, latest payout first. The lists of payees, charges and
 * deposits are replaced by joined names and sums.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { loanRowsOn } from '../loanRows';

/**
 * One shape for the entries of three lists, so its fields are optional: payees use the names, the
 * other two an amount each.
 */
interface Side {
  custId?: string;
  custName?: string;
  chargeAmount?: number;
  marginCollectAmount?: number;
}

/** What was paid out, to whom, and what the customer paid for it that day. */
export const query: StoredQuery = (_, { store, now }) => {
  // Destructuring takes the three lists out, so the rows don't carry them. A payee without an
  // English name appears under custName.
  const loans = loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD')).map(
    ({ chargeList, marginList, payeeInfo, ...loan }) => ({
      ...loan,
      payeeName: listIn<Side>(payeeInfo)
        .map(({ custName }) => custName)
        .join('、'),
      payeeEnglishName: listIn<Side>(payeeInfo)
        .map(({ custId = '', custName }) => englishNameOf(store, custId) || custName)
        .join(', '),
      charges: sumOf(listIn<Side>(chargeList), 'chargeAmount'),
      deposits: sumOf(listIn<Side>(marginList), 'marginCollectAmount'),
    }),
  );
  return orderBy(loans, 'actualLoanDate', 'desc');
};
