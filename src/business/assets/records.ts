/** Each quarter the firm says of its loans how safe they are. */
export const RECOGNITIONS = { collectionName: 'assets_recognition_info', serviceName: 'archive' } as const;

export interface Recognition {
  /** The process in which it was said. */
  flowId?: string;
  /** The first day of the quarter. */
  quarter?: string;
  loanId?: string;
  loanNum?: string;
  contractCode?: string;
  custId?: string;
  custName?: string;
  remainingPrincipal?: number;
  overdueDays?: number;
  /** A code of the parameter type "assetRiskType". */
  riskResult?: string;
  reason?: string;
}

/** What a list of them shows: what was said the last time, and what is said now. */
export interface Classified {
  lastRiskType?: string;
  uniqueIdLast?: string;
  riskResultCur?: string;
  uniqueIdCur: string;
  /** The state of the record in which it is said now. */
  revision?: string;
}

declare module '@/core/documents' {
  interface Records {
    assets_recognition_info: Recognition;
  }
}
