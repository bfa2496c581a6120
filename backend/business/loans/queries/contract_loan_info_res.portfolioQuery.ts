/*
 * Answers with one row for each loan that positionsOn lists on a month-end day, joining fields
 * from the loan's form with the figures of its position. What a contract has left to pay out goes
 * on a single row, so summing the column counts it once per contract. Any other day is refused
 * before the store is read.
 */
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { groupBy, pick, sortBy } from 'lodash-es';
import { isMonthEnd } from '@/core/dateUtil';
import { positionsOn, unfundedOf } from '../positions';

/** All loans as they stood when a month ended. */
export const query: StoredQuery = ({ 'queryFormData.period': period }, { store }) => {
  const date = String(period ?? '');
  if (!isMonthEnd(date)) throw unprocessable('报告日期请选择月末日期 / Please choose the last day of a month');
  const positions = positionsOn(store, date);
  // What a contract still promises stands once: at the newest of its loans that is listed.
  const newest = new Map(
    sortBy(positions, 'loan.content.formData.loanNum').map(({ loan }) => [loan.content.formData.contractId, loan.id]),
  );
  // Read from the store rather than from positions, so a loan missing from that list still counts
  // as drawn from its contract.
  const paidOut = paidOutBy(store, date);
  // Rows keep the order of positions; the sort served the map only. There a later entry replaces
  // an earlier one, so of loans 01 and 02 on one contract, 02 carries the unfunded amount and 01
  // shows 0.
  return positions.map(({ loan: { id, content }, position }) => {
    const { contractId } = content.formData;
    return {
      id,
      uniqueId: id,
      period: date,
      custEnglishName: englishNameOf(store, content.formData.custId),
      ...pick(content.formData, ['custName', 'loanNum', 'contractId', 'contractCode', 'loanAmount', 'actualLoanDate']),
      ...position,
      unfunded: newest.get(contractId) === id ? unfundedOf(store, contractId, paidOut[String(contractId)]) : 0,
    };
  });
};

/**
 * Dates compare as ISO text. A loan without a payout date counts as '9', which sorts after every
 * day of this era and so drops out.
 */
const paidOutBy = (store: Store, date: string): Record<string, Stored[]> =>
  groupBy(
    store.all('contract_loan_info_res').filter(({ content }) => String(content.formData.actualLoanDate ?? '9') <= date),
    'content.formData.contractId',
  );
