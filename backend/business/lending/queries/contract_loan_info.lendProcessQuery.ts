/*
 * Lists the loans that have a contract, with a state worked out from two things: whether a
 * released version of the loan exists, and how its date compares with today. The actual loan date
 * goes before the estimated one.
 */
import type { StoredQuery } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';
import { dayOf } from '@/core/dateUtil';

const PAID_OUT = text(['已放款', 'Paid out']);
const TO_BE_PAID_OUT = text(['待放款', 'To be paid out']);
const APPLIED_FOR = text(['申请中', 'Applied for']);

/** All loans, from their application on; the newest come first. */
export const query: StoredQuery = (_, { store, now }) =>
  store
    .all('contract_loan_info')
    .filter(({ content }) => content.formData.contractId)
    .map(({ id, content: { formData } }) => {
      const isPaidOut = Boolean(store.find(releasedOf('contract_loan_info'), id));
      const loanDate = formData.actualLoanDate ?? formData.estimateLoanDate;
      // The days are compared as text, and a loan dated today already counts as paid out. This
      // matters only for released loans, so a row can have `isPaidOut` true and still read as to
      // be paid out.
      const stateOfApproved = String(loanDate) > dayOf(now()) ? TO_BE_PAID_OUT : PAID_OUT;
      return {
        ...{ id, uniqueId: id, isPaidOut, loanDate, loanState: isPaidOut ? stateOfApproved : APPLIED_FOR },
        ...pick(formData, ['loanNum', 'custName', 'contractCode', 'loanAmount']),
      };
    })
    .reverse();
