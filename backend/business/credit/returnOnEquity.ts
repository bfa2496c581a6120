/** Stands in for the formula of the pricing engine. */
import type { Store } from '@backend/server/contract';
import { addAmounts, multiply, readAmount, roundTo, subtractAmounts } from '@/core/money';

/** There is no price for problem obligors and for those without a rating. */
const LAST_PRICED_GRADE = 19;

const FUNDING = 0.04;
const RISK_OF_A_GRADE = 0.0005;
const LEVERAGE = 5;

/** What a yearly rate, in percent, earns on the firm's equity: a fraction. */
export function returnOnEquity(annualInterestRate: unknown, grade: unknown): number | undefined {
  const rate = multiply(addAmounts(annualInterestRate), 0.01);
  if (!(Number(grade) <= LAST_PRICED_GRADE) || !rate) return undefined;
  const margin = subtractAmounts(rate, FUNDING, multiply(readAmount(Number(grade)), RISK_OF_A_GRADE));
  return roundTo(multiply(margin, LEVERAGE), 4);
}

/** The grade in force. */
export const gradeOf = (store: Store, custId: unknown): unknown =>
  store.find('customer_basic_info_res', String(custId ?? ''))?.content.formData.interiorRating;
