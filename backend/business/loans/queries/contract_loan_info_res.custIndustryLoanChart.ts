import type { StoredQuery } from '@backend/server/contract';
import { COMPANIES } from '@backend/server/customerRights';
import { paramItems } from '@backend/store/paramTable';
import dayjs from 'dayjs';
import { groupBy } from 'lodash-es';
import { multiply, sumOf } from '@/core/money';
import { loanRowsOn } from '../loanRows';

/** What is left of all loans in each industry, in units of 10,000 and to the cent: the chart says their total. */
export const query: StoredQuery = (_, { store, now }) => {
  const international = paramItems(store, 'ISICCode');
  const industryOf = (custId: unknown) => {
    const { custIndustry, ISICCode } = store.find(COMPANIES, String(custId))?.content.formData ?? {};
    return custIndustry || international.find(({ name }) => name === ISICCode)?.description || '';
  };
  const loans = loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD')).filter((loan) => loan.remainingPrincipal > 0);
  return Object.entries(groupBy(loans, ({ custId }) => industryOf(custId))).map(([paramItemCode, rows]) => ({
    paramItemCode,
    value: multiply(sumOf(rows, 'remainingPrincipal'), 1e-4),
  }));
};
