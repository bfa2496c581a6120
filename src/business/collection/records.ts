/** What collectors note of a contact with a customer who is late. */
import type { CustomerId, CustomerNumber } from '@/business/customers/records';

export interface CollectionDetail {
  uniqueId?: CustomerId;
  /** The number that people read. */
  custId?: CustomerNumber;
  custName?: string;
  collector?: string;
  collectorName?: string;
  /** As they were when the record was last saved. */
  overdueMaxDay?: number;
  overdueAmount?: number;
  contactPerson?: string;
  contactPhone?: string;
  traceCreator?: string;
  traceDate?: string;
  collectionMethod?: string;
  traceType?: string;
  traceDetails?: string;
  /** When the collector wants to hear of it again. */
  nextTraceDate?: string;
  /** "0" has a visit report of its own. */
  collectionReportType?: string;
  fileUploadId?: unknown;
  /** The filing or the judgment that has left it. */
  RegisterUniqueId?: string;
  JudgmentUniqueId?: string;
}

declare module '@/core/documents' {
  interface Records {
    collection_detail: CollectionDetail;
  }
}
declare module '@/engine/handed' {
  interface Handed {
    collectionDetail: 'custId';
    AssetsDatailed: 'id';
    collectionWorkbench: 'BPNo' | 'name' | 'CustomerName_CN' | 'CollectorId';
  }
}

export const COLLECTION_DETAIL = { collectionName: 'collection_detail', serviceName: 'customer' } as const;

/** The collectors' groups, which are told by their names. */
export const GROUP = { preDue: 'Pre-due', field: 'Field' } as const;
