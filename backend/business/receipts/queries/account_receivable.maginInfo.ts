/*
 * Flattens each deposit that depositsOf finds into a row, and looks up the loan, the payer's name
 * and the customer's English name in the store. The id joins receivable and payer, as a receivable
 * can have deposits of several payers.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { depositsOf } from '../depositMoves';

/** The deposits that customers have paid, with what became of them. */
export const query: StoredQuery = (_, { store }) =>
  depositsOf(store).map(({ receivable: { id, content }, payer, ...deposit }) => {
    // A loan that isn't found leaves loanNum undefined, but the deposit is still listed.
    const loan = store.find('contract_loan_info_res', content.loanId)?.content.formData;
    const { custId } = content.formData;
    return {
      id: `${id} ${payer}`,
      uniqueId: `${id} ${payer}`,
      loanId: content.loanId,
      loanNum: loan?.loanNum,
      ...pick(content.formData, ['custId', 'custName', 'contractId', 'contractCode']),
      custEnName: englishNameOf(store, custId),
      payer,
      payerName: store.find('customer_basic_info_res', payer)?.content.formData.custName,
      ...deposit,
    };
  });
