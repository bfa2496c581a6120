/** What a statement is asked for, and when it isn't yet. */
import { readBookkeeping, type Term } from '@/business/receipts';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';

/**
 * The word 'undefined' counts as empty as well, so a custCode of 'undefined' doesn't pass for a
 * customer.
 */
const isFilled = (value: unknown): boolean => !isEmptyValue(value) && value !== 'undefined';

export type Objection = readonly [chinese: string, english: string];

/**
 * The order decides which objection is given: { to: 3, custName: '苏州' } has a customer, yet is
 * refused for the agreement number that its range lacks.
 */
export function objectionTo(typed: FormValues): Objection | undefined {
  const { ActivationNoFrom, to, singleFactorProtocolCode, custCode, custName } = typed;
  if ([ActivationNoFrom, to].some(isFilled) && !isFilled(singleFactorProtocolCode))
    return ['请录入单个保理协议编号的值', 'Please enter the number of an agreement'];
  if (![custCode, custName, singleFactorProtocolCode].some(isFilled))
    return ['请至少录入一个查询条件', 'Please search for something'];
  return undefined;
}

/**
 * Warns as a side effect; callers that only want to know, such as readTerms, use objectionTo and
 * stay silent.
 */
export function mayAsk(typed: FormValues): boolean {
  const objection = objectionTo(typed);
  if (objection) message.warning(`${trStr(...objection)}!`);
  return !objection;
}

/** Nothing where it isn't said whose terms these are. */
export async function readTerms(typed: FormValues, applyDate?: string): Promise<Term[]> {
  if (objectionTo(typed)) return [];
  const { singleFactorProtocolCode, ActivationNoFrom, to, state, custCode, custName } = typed;
  // The form's names differ from those asked for here: to becomes ActivationNoTo, custName becomes
  // debtorName.
  return readBookkeeping({
    ...{ contractCode: singleFactorProtocolCode, ActivationNoFrom, ActivationNoTo: to, state, custCode },
    ...{ debtorName: custName, applyDate },
  });
}
