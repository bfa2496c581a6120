/** What collectors apply for to have letters sent: a document for each customer, with everybody who can get one. */
import type { CustomerId } from '@/business/customers/records';

export interface Recipient {
  /** This one gets a letter. */
  Select?: boolean;
  custId2: CustomerId;
  custName2?: string;
  role?: string;
  address?: string;
  cellNum?: unknown;
  /** The document to which it belongs. */
  unquied1?: string;
}

export interface LetterApplication {
  custId?: CustomerId;
  custCode?: string;
  custName?: string;
  singleFactorProtocolCode?: string;
  unpaidLPCSum?: number;
  overdueAmount?: number;
  allCollection?: number;
  overduedays?: number;
  location?: string;
  CollectionManager?: string;
  salesManager?: string;
  applyDate?: string;
  /** The process. */
  flowId?: string;
  info?: Recipient[];
  remark?: string;
}

/** Who is to get a letter, but at no address. */
export const unaddressedIn = ({ info = [] }: LetterApplication): Recipient | undefined =>
  info.find(({ Select, address }) => Select && !address?.trim());

declare module '@/core/documents' {
  interface Records {
    vorb_csgl_hjsq: LetterApplication;
  }
}

export const LETTERS = { collectionName: 'vorb_csgl_hjsq', serviceName: 'contract' } as const;

/** The letters among the files of a process. */
export const LETTER_FILES = '函件附件';
