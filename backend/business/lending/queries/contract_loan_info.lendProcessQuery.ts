import type { StoredQuery } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';

const PAID_OUT = text(['已放款', 'Paid out']);
const APPLIED_FOR = text(['申请中', 'Applied for']);

/** All loans, from their application on; the newest come first. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('contract_loan_info')
    .filter(({ content }) => content.formData.contractId)
    .map(({ id, content: { formData } }) => {
      const isPaidOut = Boolean(store.find(releasedOf('contract_loan_info'), id));
      return {
        ...{ id, uniqueId: id, isPaidOut, loanState: isPaidOut ? PAID_OUT : APPLIED_FOR },
        ...pick(formData, ['loanNum', 'custName', 'contractCode', 'loanAmount']),
        loanDate: formData.actualLoanDate ?? formData.estimateLoanDate,
      };
    })
    .reverse();
