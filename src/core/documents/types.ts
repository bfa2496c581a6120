/** What the document store holds and how it is asked. The client and the local back end share these shapes. */

export type FormValues = Record<string, unknown>;

export interface DocumentContent<F extends object = FormValues> {
  formData: F;
  /** Workflow state and process definition of the document. */
  flowState?: string;
  flowDefId?: string;
  [key: string]: unknown;
}

export interface BusinessDocument<F extends object = FormValues> {
  id: string;
  /** The same for the working document, its released copy and its history. */
  uniqueId: string;
  content: DocumentContent<F>;
  /** The code of the form with which it was made. */
  schemaUniqueCode?: string;
  /** Never released, changed since the last release, or released. */
  status?: 'NEW' | 'MODIFIED' | 'RELEASE';
  /** Its id, "_" and the number of the version. */
  commitId?: string;
  version?: number;
  createdTime?: string;
  createdUserId?: string;
  alteredTime?: string;
  alteredUserId?: string;
  /** Another one after each write. A write that names it is refused when the document has changed since. */
  revision?: string;
}

export interface Pager {
  current: number;
  pageSize: number;
}

export interface Page<T> {
  content: T[];
  totalElements: number;
  totalPages: number;
  [total: string]: unknown;
}

export type Operation = 'is' | 'in' | 'ne' | 'like' | 'regex';

/** A test on one field path; without `operation` (some screens write `as`) the field must equal the value. */
export interface SearchFactor {
  conditionKey: string;
  conditionValue?: unknown;
  operation?: Operation;
  as?: Operation;
}

export interface SortFactor {
  field: string[];
  direction: 'ascend' | 'descend';
}

/** Places the documents of another collection that belong to a result at the path `as` of that result. */
export interface HierarchicalFactor {
  localField: string;
  foreignField: string;
  collectionName: string;
  as: string;
}

export interface ConditionsPayload {
  serviceName?: string;
  collectionName: string;
  searchFactors?: SearchFactor[];
  sortFactors?: SortFactor[];
  hierarchicalFactors?: HierarchicalFactor[];
  fieldFactors?: unknown;
  requiresPermission?: unknown;
  querySecondOrg?: unknown;
  shareMG?: unknown;
  unwinds?: unknown;
  pager?: Pager;
}

export interface FieldUpdate {
  /** "content.formData." and the field's name, the whole "content", or a field beside it. */
  fieldName: string;
  /** Without a value the field is emptied. */
  fieldValue?: unknown;
  /** What the value is stored as; without it, as it stands. */
  fieldType?: FieldType;
}

export type FieldType =
  | 'String'
  | 'string'
  | 'double'
  | 'boolean'
  | 'list'
  | 'array'
  | 'object'
  /** A whole record. */
  | 'Document';

/** Sub-documents that are released, or opened as a new version, together with their main document. */
export interface SubObject {
  subSchemaCode: string;
  relatedFieldName?: string;
  relatedCommitFieldName?: string;
  subObject?: SubObject[];
}

export type Stage = Record<string, unknown>;

export interface Pipeline {
  command: Stage[];
}

/** The bound values of a stored query: each key is a placeholder, "$$:" and its name. */
export interface QueryBody {
  kvMap?: Record<string, unknown>;
  appendWhereCondition?: Stage[];
  totalUpFields?: string[];
}
