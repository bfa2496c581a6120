import type { BusinessDocument } from '@/core/documents';

/** What a record of `webfs_file` says of its file. The links are the form fields that its upload sent. */
export interface FileFields {
  /** As uploaded, with its extension. */
  name: string;
  /** The extension without the dot. */
  typeName?: string;
  /** The process or document that the file belongs to. */
  flowID?: string;
  /** The catalogue that holds it; "flowCatalog" for the attachments of processes. */
  catalogId?: string;
  customerId?: string;
  uploaderId?: string;
  [link: string]: unknown;
}

export type FileRecord = BusinessDocument<FileFields>;

/** A query by example for file records. */
export interface FileExample {
  content?: { formData?: Partial<FileFields> };
}

interface CatalogueFields {
  showName: string;
  /** The name by which business units refer to the catalogue. */
  catalogueName?: string;
  /** "root" for a top catalogue. */
  parentId: string;
  [field: string]: unknown;
}

export type CatalogueRecord = BusinessDocument<CatalogueFields>;
