/*
 * Serves three lists, told apart by the "mode" of the request: command2 reads the manufacturers'
 * requests, command1 narrows the loan rows to leases, and any other mode returns them whole.
 */
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { loanRowsOn } from '../loanRows';

const ASKED_FOR = ['loanNum', 'custName', 'loanAmount', 'estimateLoanDate'];

/** The loans of all customers, those on leases, or what the lessees of manufacturers have asked for. */
export const query: StoredQuery = (_, { store, query: asked, now }) => {
  // Returns early, since these requests come from another collection and have no loan rows.
  if (asked.get('mode') === 'command2') {
    return store.all('manufacturer:contract_loan_info').map(({ id, status, content: { formData } }) => ({
      id,
      uniqueId: id,
      ...pick(formData, ASKED_FOR),
      manufacturerName: store.find('customer_basic_info_res', String(formData.custId))?.content.formData.custName,
      isPaidOut: status === 'RELEASE' ? '1' : '0',
    }));
  }
  const loans = loanRowsOn(store, dayjs(now()).format('YYYY-MM-DD'));
  return asked.get('mode') === 'command1' ? loans.filter(({ businessType }) => businessType === 'lease') : loans;
};
