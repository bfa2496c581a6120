/** The arguments of every document call. Its result follows from the kind of its reply (endpoints.ts). */
import type {
  ConditionsPayload,
  DocumentContent,
  FieldUpdate,
  FormValues,
  Pager,
  Pipeline,
  QueryBody,
  SearchFactor,
  Stage,
  SubObject,
} from './types';

interface In {
  collectionName: string;
  serviceName?: string;
}
/** Reads by id and plain writes have no service of their own. */
interface InService {
  collectionName: string;
  serviceName: string;
}
interface Example extends In {
  condition?: object;
  contentCondition?: object;
  pager?: Pager;
  url?: string;
  /** Some callers name their template; the server has no use for it. */
  templateCode?: string;
}
interface Conditions {
  payLoad: ConditionsPayload;
  url?: string;
}
/** A template, or as much of one as a write needs. */
export interface SchemaAddress {
  uniqueCode?: string;
  content: { collectionName?: string };
}
interface Write {
  schema: SchemaAddress;
  content: Partial<DocumentContent<object>> | FormValues;
  serviceName: string;
}
/** It may bring its identity, which must be new, and the template that it belongs to. */
interface NewDocument {
  content: object;
  id?: string;
  uniqueId?: string;
  schemaUniqueCode?: string;
}
interface FromState {
  /** The state that the write was made from: the server refuses an older one than it has, with the status 412. */
  revision?: string;
}
interface Stored extends In {
  bodyObject?: QueryBody;
}
interface Paged {
  pagination: Pager;
}
interface OfSchema extends Stored {
  schemaCode: string;
}

export interface Operations {
  getDocuments: Example;
  getReleasedDocuments: Example;
  historyByExample: Example;
  getDocumentsByCondition: Conditions;
  getReleasedDocumentsByCondition: Conditions;
  historyByCondition: In & { commitId?: string; commitPropertyName?: string; searchFactors?: SearchFactor[] };
  getDocumentsByFlowHistory: { serviceName?: string; [flowKey: string]: unknown };
  getDocumentById: InService & { id: string };
  getReleasedDocumentById: InService & { id: string };
  getDocumentByUniqueId: InService & { id: string };
  getReleasedDocumentByUniqueId: InService & { id: string };
  getDocumentsByIds: In & { ids: readonly string[] };

  createDocument: Omit<Write, 'content'> & Partial<Pick<Write, 'content'>>;
  createDocuments: InService & { documents: readonly NewDocument[] };
  updateDocument: Write & FromState & { id: string };
  updateFields: In & { searchFactors: SearchFactor[]; fieldFactors: FieldUpdate[] };
  importDocuments: In & { documents: readonly object[] };
  upsertDocuments: In & { documents: readonly object[] };
  deleteDocument: In & { id: string };
  deleteDocuments: In & { ids: readonly string[] };
  deleteDocumentsByCondition: Conditions;

  release: In &
    FromState & {
      /** Without one a new document is created and released in one step. */
      id?: string;
      commitData: object;
      schemaUniqueCode?: string;
      subObjs?: SubObject[];
      dataProcessors?: readonly string[];
    };
  releaseWithVersionTable: In & {
    id: string;
    schemaUniqueCode?: string;
    subObjs?: SubObject[];
    dataProcessors?: readonly string[];
  };
  newVersion: In & { id: string; subObjs?: SubObject[] };
  versions: In & { id: string };
  getDocumentByCommitId: In & { commitId: string };

  getDocumentsByMongoSql: In & Paged & { command: Pipeline };
  getDocumentByMongoSql: In & { command: Pipeline | Stage[] };
  getDocumentsBySchemaCode: OfSchema &
    Paged & {
      mode?: string;
      bigQuery?: boolean;
      withSum?: boolean;
      totalUpFields?: string[];
      preloadPageCount?: number;
    };
  getDocumentsBySchemaCodeAndNotPage: OfSchema & { bigQuery?: boolean };
  getDocumentBySqlCode: Stored & { configCode: string };
  getDocumentsBySqlCode: Stored & Paged & { configCode: string };
  getDocumentsBySqlCodeAndNotPage: Stored & { configCode: string };
  getDocumentByRefData: OfSchema & { key: string };
  getDocumentsByRefData: OfSchema & { key: string };
  getDocumentByHome: OfSchema & { key: string };
  getDocumentsByHome: OfSchema & { key: string };
  getDocumentsByFieldAndNotPage: OfSchema & { field: string };
  getDocumentsByField: OfSchema & Paged & { field: string; mode?: string };
}
