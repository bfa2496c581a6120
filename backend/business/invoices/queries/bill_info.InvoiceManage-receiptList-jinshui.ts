import type { StoredQuery } from '@backend/server/contract';
import type { Due } from '@/business/invoices/records';
import { billsOf } from '../bills';
import { billRow } from '../rows';

/** The bills of an amount due, the newest first. */
export const query: StoredQuery = ({ debtId, paymentType }, { store }) =>
  billsOf(store, { debtId: String(debtId), paymentType: paymentType as Due['paymentType'] })
    .map(billRow)
    .toReversed();
