/** A customer who is late goes over to another collector: a document for each customer of the process. */
import type { CustomerId } from '@/business/customers/records';

export interface CaseTransfer {
  /** The process. */
  flowId?: string;
  contractNo?: string;
  custUniqueId?: CustomerId;
  custCode?: string;
  custName?: string;
  location?: string;
  sales?: string;
  /** Who collects now. */
  collectorPredue?: string;
  /** Who shall collect from then on. */
  collectorNew?: string;
  transferReason?: string;
  maxArrear?: number;
  overdueAmount?: number;
  lastPaymentDate?: string;
  applyDate?: string;
}

declare module '@/core/documents' {
  interface Records {
    case_transfer_info: CaseTransfer;
  }
}

export const TRANSFERS = { collectionName: 'case_transfer_info', serviceName: 'contract' } as const;

/** The start screen of transfers, which gets the customers in its address. */
export const TRANSFER_START = '/Collection/CaseTransfer';
