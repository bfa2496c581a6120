import type { StoredQuery } from '@backend/server/contract';
import { adjustmentsFor } from '../remarks';

/** What is added to the remark of one kind of amount. */
export const query: StoredQuery = ({ remark1, remark2, paymentType }, { store }) =>
  adjustmentsFor(store, remark1, remark2).filter((one) => one.paymentType === paymentType);
