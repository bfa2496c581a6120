/*
 * Names the file of either printed bill after its record's ticketNum.
 */
import type { Documents } from '@backend/office/documents';

const bill: Documents[string] = { fileName: ({ record }) => record.ticketNum };

export const documents: Documents = { invoice: bill, receiptBatchIssue: bill };
