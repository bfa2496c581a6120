/*
 * Holds tables of cases for three functions that work on plain values: what is still to invoice,
 * the stage of a bill, and the remark for an amount due.
 */
import { expect, test } from 'vitest';
import { type BillStates, type STAGES, stageOf, stillToInvoice } from './records';
import { remarkFor } from './remarks';

// The columns are invoiced, collected, planned and left. 600 of 800 collected leaves 200; once 800
// passes the 500 collected, the rest is 1000 less 800; and 1200 of 1000 stops at 0.
test.each([
  // What was collected comes first, then the rest of the amount.
  [600, 800, 1000, 200],
  [800, 500, 1000, 200],
  [0, 0, 1000, 1000],
  [1000, 1000, 1000, 0],
  [1200, 1000, 1000, 0],
])('with %d invoiced and %d collected of %d there are %d still to invoice', (invoiced, collected, planned, left) => {
  expect(stillToInvoice(invoiced, collected, planned)).toBe(left);
});

// The cases also hold the order of the checks in `stageOf`. Order status "2" has no stage of its
// own and ends as "unordered", a ticket without an order is "issued", and `billState` "0" makes a
// receipt "noted" although receipts are otherwise "issued".
test.each<[keyof typeof STAGES, BillStates]>([
  ['unordered', { makeInvoiceType: '00' }],
  ['unordered', { makeInvoiceType: '00', updateOrderStatus: '2' }],
  ['ordered', { makeInvoiceType: '00', updateOrderStatus: '1', billIssueStatus: '3' }],
  ['failed', { makeInvoiceType: '00', updateOrderStatus: '5' }],
  ['issued', { makeInvoiceType: '00', updateOrderStatus: '4', billIssueStatus: '0' }],
  ['issued', { makeInvoiceType: '00', ticketNum: '26' }],
  ['issued', { makeInvoiceType: '01' }],
  ['voided', { makeInvoiceType: '01', redFlashType: '1' }],
  ['redLettered', { makeInvoiceType: '00', updateOrderStatus: '4', billIssueStatus: '2' }],
  ['noted', { makeInvoiceType: '01', billState: '0' }],
  ['issued', { makeInvoiceType: '00', billState: '1' }],
])('a bill is %s: %j', (stage, bill) => {
  expect(stageOf(bill)).toBe(stage);
});

// A term is padded to two digits, so 9 gives "R09" and 112 stays as it is. Type "04" uses the date
// of collection and, without one, shows no date, though `planCollectDate` is set. The ending of
// the expected text decides whether "CT" is passed.
test.each([
  [{ paymentType: '01', term: 9 }, 'F0001/2-R09-2026-03-01'],
  [{ paymentType: '01', term: 112 }, 'F0001/2-R112-2026-03-01/CT'],
  [{ paymentType: '02' }, 'F0001/2-手续费-2026-03-01'],
  [{ paymentType: '04', collectedDate: '2026-03-05' }, 'F0001/2-2026-03-05'],
  [{ paymentType: '04' }, 'F0001/2'],
] as const)('the remark for %j is %s', (row, remark) => {
  const due = { singleFactorProtocolCode: 'F0001', activationNo: '2', planCollectDate: '2026-03-01', ...row };
  expect(remarkFor(due, remark.endsWith('/CT') ? 'CT' : '')).toBe(remark);
});
