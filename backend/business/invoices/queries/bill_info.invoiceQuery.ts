/*
 * Sorts the rows of what is due by `planCollectDate` and lays a kept bill over each row that has
 * one.
 */
import type { StoredQuery } from '@backend/server/contract';
import { orderByShared } from '@backend/store/finding';
import { keptBill } from '../bills';
import { dayAt, dueRows } from '../rows';

/** What is due, with the bills that are only kept here. */
export const query: StoredQuery = (_, call) =>
  orderByShared(dueRows(call.store, dayAt(call)), 'planCollectDate').map((row) => {
    const kept = keptBill(call.store, row);
    if (!kept) return row;
    const { billNo, billState, remark } = kept.content.formData;
    // `id` goes on naming the row, so the bill's own id travels as `invoiceId`, and its remark as
    // `billRemark`.
    return { ...row, invoiceId: kept.id, billNo, billState, billRemark: remark };
  });
