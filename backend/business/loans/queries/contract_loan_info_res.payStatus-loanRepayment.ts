/*
 * Finds the one repayment that ranks first among the chosen loans. Loans lead to their rent plans
 * by commitId, and the plans to their repaid cells.
 */
import type { StoredQuery } from '@backend/server/contract';
import { get, orderBy } from 'lodash-es';

const RENTS = ['0', '1', '2'];
const REPAID = ['1', '2'];

interface Cell {
  rentType?: string;
  payStatus?: string;
  payDate?: string;
}

/** The last repayment of some loans; one that is open in part comes before all others. */
export const query: StoredQuery = ({ loanNums }, { store }) => {
  const ids: readonly unknown[] = Array.isArray(loanNums) ? loanNums : [];
  const loans = store.all('contract_loan_info_res').filter(({ uniqueId }) => ids.includes(uniqueId));
  const repayments = loans.flatMap(({ commitId, content: { formData } }) => {
    // Takes the first plan made for this very commit of the loan.
    const rents = store
      .all('rent_collection_res')
      .find(({ content }) => get(content, 'quotationCommitId') === commitId);
    // A loan without a plan gets an empty list and adds nothing.
    const cells = get(rents, 'content.rentSchedule.rentCells', []) as Cell[];
    return cells
      .filter(({ rentType = '', payStatus = '' }) => RENTS.includes(rentType) && REPAID.includes(payStatus))
      .map(({ payDate, payStatus }) => ({ loanNum: formData.loanNum, planDate: payDate, payStatus }));
  });
  // Status outranks date: a '2' due in March beats a '1' due in June. Without repayments the
  // result is empty.
  return orderBy(repayments, ['payStatus', 'planDate'], ['desc', 'desc']).slice(0, 1);
};
