/**
 * What the firm bills its customers. Two kinds of records share one collection: a bill is an invoice or a receipt with a
 * number, and the record of an amount due says how far its billing has come and lists its bills (`invoicedList`). One module of
 * the server writes both, `backend/business/invoices/bills.ts`; it alone knows what a bill covers.
 */
import { subtractAmounts } from '@/core/money';

type Title = readonly [chinese: string, english: string];

export const BILLS = { collectionName: 'bill_info', serviceName: 'contract' } as const;

/** What is billed, by `paymentType`. */
export const BILLED = {
  /** What a loan pays back: no sale, so there is a receipt. */
  principal: '00',
  /** The rent of a direct lease, or the interest of a loan. */
  rent: '01',
  leaseCharge: '02',
  deposit: '03',
  lateCharge: '04',
  discount: '05',
  factoringCharge: '06',
  /** For ending a loan early. */
  compensation: '07',
} as const;
export type Billed = (typeof BILLED)[keyof typeof BILLED];

export const BILL_KIND = { invoice: '00', receipt: '01' } as const;
export const INVOICE_FORM = { electronic: '0', paper: '1' } as const;

/** How far the billing of an amount due has come (`invoiceState`). */
export const INVOICING = {
  open: '00',
  applied: '01',
  partly: '02',
  rejected: '03',
  voided: '04',
  submitted: '05',
  invoiced: '06',
} as const;

/** From where a state can be reached: rejected and void ones are asked for anew. */
const REACHED_FROM: Readonly<Record<string, readonly string[]>> = {
  [INVOICING.applied]: [INVOICING.open, INVOICING.rejected, INVOICING.voided],
  [INVOICING.submitted]: [INVOICING.open, INVOICING.applied],
  [INVOICING.rejected]: [INVOICING.applied, INVOICING.submitted],
  [INVOICING.invoiced]: [INVOICING.submitted, INVOICING.partly],
};
export const isNextState = (from: string, to: string): boolean => REACHED_FROM[to]?.includes(from) ?? false;

/** How much of an amount due has bills (`billStatus`), or bills that were applied for (`billStatusApply`). */
export const COVERED = {
  nothing: '1',
  partly: '2',
  fully: '3',
  /** The amount became less since, or is gone. */
  tooMuch: '4',
} as const;
/** The same, but tells apart what isn't due yet: that is billed as a whole or not at all (`billStatusFix`). */
export const NOT_DUE = '0';

/** What became of a bill (`billIssueStatus`). */
export const ISSUE = { issued: '0', voided: '1', redLettered: '2', awaited: '3' } as const;

/** The order for an invoice at the tax authority's system (`updateOrderStatus`). */
export const ORDER = { placed: '1', refused: '2', partlyInvoiced: '3', invoiced: '4', failed: '5' } as const;

/** Bills that are only kept in a list are marked as invoiced by hand (`billState`). */
export const MARKED = { open: '0', invoiced: '1' } as const;

/** What can be done with a bill. */
export type BillAction = 'order' | 'fetch' | 'dropOrder' | 'takeBack' | 'download' | 'mail' | 'relate' | 'mark';

interface Stage {
  title: Title;
  mark: 'success' | 'processing' | 'warning' | 'error' | 'default';
  may: readonly BillAction[];
}

/** Where a bill stands, and what can be done with it there. */
export const STAGES = {
  voided: { title: ['已作废', 'Void'], mark: 'default', may: [] },
  redLettered: { title: ['已红冲', 'Red-lettered'], mark: 'default', may: [] },
  noted: { title: ['待开票', 'To be issued'], mark: 'warning', may: ['mark', 'dropOrder'] },
  unordered: { title: ['订单提交失败', 'Order refused'], mark: 'error', may: ['order', 'dropOrder', 'relate'] },
  ordered: { title: ['订单提交成功', 'Ordered'], mark: 'processing', may: ['fetch', 'dropOrder', 'relate'] },
  partlyInvoiced: { title: ['订单部分开票', 'Partly invoiced'], mark: 'processing', may: ['fetch', 'relate'] },
  failed: { title: ['订单开具失败', 'Issue failed'], mark: 'error', may: ['fetch', 'dropOrder', 'relate'] },
  issued: { title: ['已开具', 'Issued'], mark: 'success', may: ['takeBack', 'download', 'mail', 'relate'] },
} as const satisfies Record<string, Stage>;

export type StageName = keyof typeof STAGES;

const BY_ORDER: Readonly<Record<string, StageName>> = {
  [ORDER.placed]: 'ordered',
  [ORDER.partlyInvoiced]: 'partlyInvoiced',
  [ORDER.invoiced]: 'issued',
  [ORDER.failed]: 'failed',
};

export type BillStates = Pick<
  Bill,
  'makeInvoiceType' | 'redFlashType' | 'billIssueStatus' | 'updateOrderStatus' | 'ticketNum' | 'billState'
>;

/** Bills entered by hand have a ticket and no order. A receipt is issued with its number. */
export function stageOf(bill: BillStates): StageName {
  const { makeInvoiceType, redFlashType, billIssueStatus, updateOrderStatus, ticketNum, billState } = bill;
  if (billIssueStatus === ISSUE.redLettered || redFlashType === ISSUE.redLettered) return 'redLettered';
  if (billIssueStatus === ISSUE.voided || redFlashType) return 'voided';
  if (billState) return billState === MARKED.invoiced ? 'issued' : 'noted';
  if (makeInvoiceType === BILL_KIND.receipt) return 'issued';
  if (!updateOrderStatus && ticketNum) return 'issued';
  return BY_ORDER[updateOrderStatus ?? ''] ?? 'unordered';
}

export const canBe = (bill: BillStates, action: BillAction): boolean =>
  (STAGES[stageOf(bill)].may as readonly BillAction[]).includes(action);

/** Of an amount due; also what a bill says of the amount for which it was made. */
export interface Due {
  debtId: string;
  paymentType: Billed;
  makeInvoiceType: string;
  contractId: string;
  projectId?: string;
  /** The customer of the contract. */
  custId: string;
  /** Who gets the bill: the customer, or who pays in its place. The next four are the receiver's. */
  customerId: string;
  custCode?: string;
  custName?: string;
  taxIdentNum?: string;
  vatType?: string;
  singleFactorProtocolCode?: string;
  activationNo?: string;
  term?: number;
  planCollectDate: string;
  planCollectAmount: number;
  collectedAmount?: number;
  collectedDate?: string;
  /** In percent. */
  taxRate: number;
  principal?: number;
  interest?: number;
  VAT?: number;
}

export interface Bill extends Partial<Due> {
  billType?: string;
  invoiceNo?: string;
  receiptNo?: string;
  /** The number of the ticket that was issued; a receipt's own number. */
  ticketNum?: string;
  /** The number of a bill that was entered by hand. */
  billNo?: string;
  /** Only those that finance marks as invoiced by hand have it. */
  billState?: string;
  orderNo?: string;
  orderedTime?: string;
  pdfurl?: string;
  /** When it was issued. */
  billDate?: string;
  remark?: string;
  reason?: string;
  applyInvoiceMoney?: number;
  /** What of the amount due had no bill when this one was applied for. */
  UnInvoiceMoney?: number;
  /** What the bill covers of its amount due. */
  associatedAmount?: number;
  /** A bill for several amounts due says what it covers of each. */
  debtIds?: Related[];
  /** "0" until it has been said for what the bill is. */
  isMatch?: string;
  billIssueStatus?: string;
  /** Set once it is void or red-lettered, with the same code as `billIssueStatus`. */
  redFlashType?: string;
  updateOrderStatus?: string;
  mailSend?: string;
  userId?: string;
  orgId?: string;
  /** Only records of amounts due have these. */
  invoiceState?: string;
  invoicedList?: {
    id: string;
    ticketNum?: string;
    billDate?: string;
    invoiceMoney: number;
    /** As `invoiceState`: invoiced, or voided. */
    billState?: string;
    remark?: string;
  }[];
  invoiceMoney?: number;
  billedSumAmount?: number;
}

/** What of an amount due is still to be invoiced: first what was collected, then the rest. */
export function stillToInvoice(invoiced: number, collected: number, planned: number): number {
  if (collected > 0 && invoiced < collected) return subtractAmounts(collected, invoiced);
  return Math.max(0, subtractAmounts(planned, invoiced));
}

export interface Related {
  debtId: string;
  paymentType: string;
  associatedAmount: number;
}

declare module '@/core/documents' {
  interface Records {
    bill_info: Bill;
  }
}
type OfDue =
  'custName' | 'singleFactorProtocolCode' | 'activationNo' | 'paymentType' | 'planCollectDate' | 'billStatus';
declare module '@/engine/handed' {
  interface Handed {
    InvoiceApply: 'record' | 'invoiceNo' | 'remark';
    ReceiptApply: 'billType';
    batchInvoiceApply: 'infoList';
    batchReceiptApply: 'infoList';
    invoiceRedFlush: OfDue | 'receiptList';
    receiptRedFlush: OfDue | 'receiptList';
    relateAccountReceivable: 'record';
    billRemarkAdjustPage: 'record';
  }
}
