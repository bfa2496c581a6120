/*
 * Builds one example calculation of return on equity from limit4, taking the cash flows from its
 * whole schedule and the request from its customer and terms.
 */
import { companyOf } from '@backend/story/customers';
import { find, limits } from '@backend/story/deals';
import { wholeScheduleOf } from '@backend/story/schedules';
import { returnOnEquity } from '../returnOnEquity';
import { calculationOf } from '../roeCalculations';

const GRADE = 8;

/** The price of the limit from which 1004 draws. */
export const examples = (today: Date) => {
  const { id, customer, total, terms } = find(limits, 'limit4');
  const schedule = wholeScheduleOf({ ...terms, principal: total, paidOut: 0 }, today, {
    rate: 6,
    isOnPrincipal: false,
  });
  // The lease period is the number of terms times the months in each: 12 terms of 3 months give
  // 36. Terms not counted in months count as 1 each.
  const request = {
    ...{
      custName: companyOf(customer).name,
      custEnName: companyOf(customer).english,
      principal: total,
      annualInterestRate: terms.rate,
    },
    ...{ leasePeriod: terms.terms * ('months' in terms.every ? terms.every.months : 1), rating: GRADE },
  };
  const roe = returnOnEquity(terms.rate, GRADE) ?? 0;
  return [
    calculationOf({
      id: id.replace('limit', 'calculation'),
      roe,
      custId: customer,
      request,
      flows: schedule.cashFlows,
    }),
  ];
};
