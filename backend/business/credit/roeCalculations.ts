/** What the pricing engine keeps of each calculation. */
import { text } from '@backend/server/texts';
import { pick } from 'lodash-es';
import type { RoeCalculation, RoeRequest } from '@/business/credit/limits/roeReport';
import type { CashFlow } from '@/business/schedules/records';

export const CALCULATIONS = 'prApp_report';

const FUNDED = text(['自有资金与银行借款', 'Own money and bank loans']);

interface Calculation {
  id: string;
  /**
   * A fraction: 0.125 is kept as 12.5 in the form data, but as 0.125 in ROE_RK.
   */
  roe: number;
  custId: unknown;
  request: RoeRequest;
  /**
   * Without flows, ItCashflow becomes an empty list; of each flow, four fields are kept.
   */
  flows?: readonly CashFlow[];
}

/**
 * The id serves twice, for the document and as CALC_ID, so that either leads to the same
 * calculation. The request is kept whole, while custId comes from the caller and not from it.
 */
export const calculationOf = ({ id, roe, custId, request, flows = [] }: Calculation) => ({
  id,
  content: {
    formData: {
      custId,
      ...pick(request, ['custName', 'custEnName']),
      annualInterestRate: request.annualInterestRate,
      roe: roe * 100,
    },
    Input: {
      IsRequestParameter: request,
      ItCashflow: flows.map(({ payDate, principal, interest, cashflow }) => ({
        payDate,
        principal,
        interest,
        cashflow,
      })),
    },
    Output: { EtResult: { ROE_RK: roe, CALC_ID: id }, EtMessage: { item: [{ Text: FUNDED }] } },
  } satisfies RoeCalculation['content'],
});
