/*
 * Turns each loan row of today into one flat row: the lists of payees, charges and deposits are
 * taken out and come back as a joined text and two sums.
 */
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { StoredQuery } from '../../contract';
import { loanRowsOn } from '../../rents/loanRows';

/**
 * An entry of any of the three lists; each reader takes just one field, so all are optional.
 */
interface Side {
  custName?: string;
  chargeAmount?: number;
  marginCollectAmount?: number;
}

/** What was paid out, to whom, and what the customer paid for it that day. */
export const query: StoredQuery = (_, { store, now }) => {
  const loans = loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD')).map(
    ({ chargeList, marginList, payeeInfo, ...loan }) => ({
      ...loan,
      payees: listIn<Side>(payeeInfo)
        .map(({ custName }) => custName)
        .join('、'),
      charges: sumOf(listIn<Side>(chargeList), 'chargeAmount'),
      deposits: sumOf(listIn<Side>(marginList), 'marginCollectAmount'),
    }),
  );
  // lodash ranks undefined highest, so with "desc" a loan without a payout day comes first.
  return orderBy(loans, 'actualLoanDate', 'desc');
};
