/**
 * The firm's books. A business event is booked as an entry, whose lines say what it does to which ledger accounts; which ones
 * these are stands in the voucher template of the event. One service writes entries.
 */
import { fiscalYear } from '@/core/dateUtil';
import type { BusinessDocument } from '@/core/documents';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'archive' }) as const;

export const ENTRIES = place('voucher_entity');
export const TEMPLATES = place('voucher_template');

/** Posting keys: what a line does to its account. */
export const PK = { debit: '40', credit: '50' } as const;

/** What is booked, as voucher templates name it. `filter` of a template says of which kind. */
export const BOOKED = {
  /** Money that a customer owed has come in. Kinds: "lease", "factoring". */
  collected: 'collected',
  /** Receipts that nobody has claimed by the end of the month. */
  unclaimed: 'unclaimed',
  /** What a receipt leaves over. */
  balance: 'balance',
  /** Money that left the firm. Its kinds are those of payments. */
  paid: 'paid',
  /** What customers are let off, or what is given up as lost. Kinds: "lease", "factoring". */
  relieved: 'relieved',
  manual: 'manual',
} as const;

export type Booked = (typeof BOOKED)[keyof typeof BOOKED];

/** How a template makes a line: on which account, and of which of the event's amounts. */
export interface TemplateLine {
  PK: string;
  subjectNumber: string;
  amountField: string;
  costCenter?: string;
  summary?: string;
}

export interface EntryLine {
  id: string;
  PK: string;
  subjectNumber: string;
  subjectName?: string;
  /** Always above zero, but in entries that take another one back. */
  amount: number;
  costCenter?: string;
  summary?: string;
  /** Open items that settle each other have the same number, and the day on which they were cleared. */
  clearingNo?: string;
  clearingDate?: string;
}

export interface Entry {
  documentNo: string;
  /** The financial year. */
  year: string;
  postingDate: string;
  documentDate: string;
  /** Who or what has booked it, in Chinese. */
  source: string;
  /** A code of the parameter type "documentType". */
  documentType: string;
  functionName: Booked;
  /** What it belongs to: a verification item, a bank instruction. Each is booked once. */
  bookedFor?: string;
  reverseState: '0' | '1';
  /** The entry that took it back, or that it takes back. */
  reversedBy?: string;
  reverses?: string;
  /** 1: handed over to finance, in the batch of that version. */
  sendState: 0 | 1;
  versionId?: string;
  amount: number;
  custId?: string;
  custName?: string;
  contractCode?: string;
  loanId?: string;
  summary?: string;
  entryList: EntryLine[];
}

/** What somebody has entered by hand; it is booked as an entry. */
export interface ManualEntry {
  postingDate: string;
  documentType?: string;
  summary?: string;
  entryList: EntryLine[];
}

export type EntryDocument = BusinessDocument<Entry>;

declare module '@/core/documents' {
  interface Records {
    voucher_entity: Entry;
  }
}
declare module '@/engine/handed' {
  interface Handed {
    VoucherTemplatePreview: 'voucherTemplate';
    documentDetailQuery: 'handleSend';
    businessFinanceCompare: 'loading' | 'year' | 'period';
  }
}

/** October begins the next financial year. */
export const fiscalYearOf = (date: string): string => fiscalYear(date, 10);
