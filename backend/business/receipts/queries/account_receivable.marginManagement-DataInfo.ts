/*
 * Narrows the deposits of all receivables down to one loan, whose id arrives as activationId, and
 * to those with a remainder above zero. Customer and contract are taken from the receivable's
 * form, sellerId and activationNo from the loan itself.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf, managerOf } from '@backend/server/customers';
import { depositsOf } from '../depositMoves';
import { loanOf } from '../dues';

/** The deposits of a loan on which something is left, with what their refund begins with. */
export const query: StoredQuery = ({ activationId }, { store }) =>
  depositsOf(store)
    .filter(({ receivable, marginRemain }) => receivable.content.loanId === activationId && marginRemain > 0)
    .map(({ receivable: { content }, payer, marginCollectAmount, marginRemain }) => {
      const { custId, custName, contractId, contractCode } = content.formData;
      // A loan that isn't found leaves both of its fields undefined; one without an activationNo
      // shows its loanNum there.
      const loan = loanOf(store, content.loanId)?.content.formData;
      return {
        ...{ activationId, loanId: activationId, payer, custId, custName, custEnName: englishNameOf(store, custId) },
        ...{
          contractId,
          contractCode,
          primaryMG: managerOf(store, content.formData),
          marginCollectAmount,
          marginRemain,
        },
        ...{ sellerId: loan?.sellerId, activationNo: loan?.activationNo ?? loan?.loanNum },
      };
    });
