import type { StoredQuery } from '@backend/server/contract';
import { BILLED } from '@/business/invoices/records';
import { adjustmentsFor } from '../remarks';

/** The same for receipts, which are for principal. */
export const query: StoredQuery = ({ remark1, remark2 }, { store }) =>
  adjustmentsFor(store, remark1, remark2).filter(({ paymentType }) => paymentType === BILLED.principal);
