import type { BusinessDocument } from '@/core/documents';

/** What the server answers of each document that it made. The record also keeps the members of its request. */
export interface MadeFields {
  /** Without its extension, although it may hold a dot. */
  name: string;
  typeName: string;
  chineseName?: string;
  [member: string]: unknown;
}

export type MadeDocument = BusinessDocument<MadeFields>;
