/*
 * Reports the position of each loan on the last day of a month, together with what its contract
 * still leaves to pay out. The day comes from the caller and is checked before the store is read.
 */
import { pick } from 'lodash-es';
import { isMonthEnd } from '@/core/dateUtil';
import { readAmount, subtractAmounts, sumOf } from '@/core/money';
import { unprocessable } from '../../calls';
import type { Store, StoredQuery } from '../../contract';
import { positionsOn } from '../../rents/positions';

/** All loans as they stood when a month ended. */
export const query: StoredQuery = ({ 'queryFormData.period': period }, { store }) => {
  const date = String(period ?? '');
  if (!isMonthEnd(date)) throw unprocessable('报告日期请选择月末日期 / Please choose the last day of a month');
  return positionsOn(store, date).map(({ loan: { id, content }, position }) => ({
    id,
    uniqueId: id,
    period: date,
    ...pick(content.formData, ['custName', 'loanNum', 'contractId', 'contractCode', 'loanAmount', 'actualLoanDate']),
    ...position,
    unfunded: unfundedOf(store, content.formData, date),
  }));
};

/** What the contract still promises: it stands at the loan that was paid out last. */
function unfundedOf(store: Store, { contractId, loanNum }: Record<string, unknown>, date: string): number {
  // Days are compared as text, which works for YYYY-MM-DD; a missing day becomes "undefined",
  // sorts after the digits and drops out.
  const paidOut = store
    .all('contract_loan_info_res')
    .map(({ content }) => content.formData)
    .filter((loan) => loan.contractId === contractId && String(loan.actualLoanDate) <= date);
  // A loan with a higher number carries the rest instead, so a sum over the rows doesn't count it
  // twice.
  if (paidOut.some((loan) => String(loan.loanNum) > String(loanNum))) return 0;
  const contract = store.find('contract_main_info_res', String(contractId))?.content.formData ?? {};
  // With "||" an application amount of 0 falls back to the principal, too.
  const promised = readAmount(contract.applicationAmount || contract.principal || 0);
  // 1,000 promised and 300 + 500 paid out leave 200; 1,100 paid out gives 0, not -100.
  return Math.max(0, subtractAmounts(promised, sumOf(paidOut, 'loanAmount')));
}
