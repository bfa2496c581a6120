/**
 * The documents that a customer hands in for an application. Each customer has a list for each application, which began as
 * a copy of the firm's configured list; rows say for which kinds of customers they apply.
 */
import type { BusinessDocument, FormValues } from '@/core/documents';
import type { CustomerId } from '../records';

export const DOCUMENT_LISTS = { collectionName: 'documentList_list_info', serviceName: 'customer' } as const;
/** Tables that say more of a customer's business than its own record; each schedule belongs to a list. */
export const SCHEDULES = { collectionName: 'document_attached', serviceName: 'customer' } as const;
/** Stands for the application in lists and schedules that belong to none. */
export const OUTSIDE = 'noFlow';

type Text = readonly [chinese: string, english: string];
type GroupName = 'lawCompanyFile' | 'financialFile' | 'otherFile';

export interface Group {
  name: GroupName;
  title: Text;
  /** Said while required documents of the group have no file. */
  missing: Text;
}

export const GROUPS: readonly Group[] = [
  {
    name: 'lawCompanyFile',
    title: ['法律文件及公司基本信息', 'Legal and company documents'],
    missing: ['请上传法律文件及公司基本信息相关文件', 'Please upload the legal and company documents'],
  },
  {
    name: 'financialFile',
    title: ['财务资料', 'Financial documents'],
    missing: ['请上传财务相关文件', 'Please upload the financial documents'],
  },
  {
    name: 'otherFile',
    title: ['其他资料', 'Other documents'],
    missing: ['请上传其他相关文件', 'Please upload the other documents'],
  },
];

/** What the step of an application says of one customer's documents. Older records hold "1" and 1 for true. */
export interface DocumentFlags {
  /** Whether the configured documents are asked of the customer at all. */
  getconfFlag?: unknown;
  /** Reviews ask for the licence and the articles of association. */
  uploadBusLinessRuleFlag?: unknown;
  /** Reviews ask for the judicial documents. */
  uploadJudicialFlag?: unknown;
  /** These are kept with the list for the screens that show it later. */
  uploadLegalModalOnly?: unknown;
  uploadOtherFileFlag?: unknown;
  getconfigurationFlag?: unknown;
}

export interface DocumentRow extends FormValues {
  /** Uploads name it as their `fileId`. */
  id: string;
  dataName?: string;
}

export type DocumentListFields = DocumentFlags &
  Partial<Record<GroupName, DocumentRow[]>> & {
    custId?: CustomerId;
    applyId?: string;
    custName?: string;
    custEnglishName?: string;
    flowDocumentFlag?: unknown;
  };

export type DocumentList = BusinessDocument<DocumentListFields> & { schemaUniqueCode?: string };

/** In annual reviews and corrections, the list is another one. */
export type FlowFlag = 'AnnualReview' | 'Correct' | (string & {}) | null;

interface ListKind {
  /** Code of the template that its documents name. */
  code: string;
  flow?: FlowFlag;
  title: Text;
}

const CREDIT: ListKind = { code: 'DocumentListShow', title: ['授信资料', 'Credit application'] };
const KINDS: readonly ListKind[] = [
  CREDIT,
  { code: 'AnnualDocumentListShow', flow: 'AnnualReview', title: ['年审资料', 'Annual review'] },
  { code: 'CorrectDocumentListShow', flow: 'Correct', title: ['修正资料', 'Correction'] },
];

export const kindOfFlow = (flow?: FlowFlag): ListKind => KINDS.find((kind) => flow && kind.flow === flow) ?? CREDIT;
export const kindOfList = ({ schemaUniqueCode }: DocumentList): ListKind =>
  KINDS.find(({ code }) => code === schemaUniqueCode) ?? CREDIT;
