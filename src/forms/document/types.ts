import type { ReactNode } from 'react';
import type { DocumentSchema, FoundTemplate, TemplateRecord } from '@/admin/templates/types';
import type { HeadProps } from '@/components/Page';
import type { BusinessDocument, DocumentContent, FormValues } from '@/core/documents';
import type { DispatchProp } from '@/core/store';
import type { SignedInUser } from '@/core/user';
import type { FormPageHandle, FormPageState, RefData, TaskGuideProps } from '@/engine/contract';

type Awaitable<T> = T | Promise<T>;
export type SaveAction = 'create' | 'modify' | 'release' | 'newVersion';

/** What an owner gives to the form page. */
export interface SysDocumentProps extends TaskGuideProps {
  /** Code of the form template. */
  code?: string;
  /** Service of the document. */
  serviceName?: string;
  /** The document to show; none opens a new one. */
  id?: string;
  /** A stored version of it. */
  commitId?: string;
  /** Values that find the document when there is no id; a new one starts when none matches. */
  condition?: FormValues;
  /** Shows the document as it is, also where a work item is looked back at. */
  notQueryFlowHistory?: boolean;
  readonlyPage?: boolean | string;
  hideButtons?: boolean;
  /** The record is a whole screen, and its name stands above it. */
  hasHead?: boolean;
  /** Draws a page around the form; the head says what the record is called and how it stands. */
  frame?: (parts: { page: FormPageHandle; head: HeadProps; form: ReactNode }) => ReactNode;
  /** The template that relates the record to what is released with it; its own template may name one as well. */
  relationConfigCode?: string;
  /** The owner takes every change over and stores it, so that the page itself holds nothing unsaved. */
  isKeptByOwner?: boolean;
  /** The fields that can be folded away are so at first. */
  isFoldedAtFirst?: boolean;

  /** What a new document starts with. */
  initFormData?: FormValues;
  /** Laid over the data whenever they are checked or stored. */
  appendData?: FormValues;
  refData?: RefData;
  /** Data of the form that holds this page. */
  parentFormData?: FormValues;
  /** The list in whose dialog the page stands. */
  parentQueryList?: object;

  /** Gives the schema in place of a template. */
  getSchema?: () => DocumentSchema | undefined;
  /** Gives a changed copy of the template. */
  wrapSchema?: (template: TemplateRecord) => TemplateRecord;
  /** Gives a changed copy of every content that is about to be stored. */
  wrapContent?: (content: DocumentContent) => DocumentContent;
  wrapButtons?: (buttons: ReactNode[]) => ReactNode[];
  /** Gives the record to show in place of a read. */
  initData?: (id: string, commitId: string | undefined, page: object) => Awaitable<BusinessDocument | undefined>;

  /** For lists whose rows live in memory: they take the place of the server. */
  onCreate?: (content: DocumentContent, flag?: true) => Awaitable<string | undefined>;
  onModify?: (id: string, content: DocumentContent) => unknown;

  /** May change the record before it is shown. */
  onDataInit?: (document: BusinessDocument) => unknown;
  /** May choose among the documents that `condition` found. */
  onDataInitByCondition?: (documents: BusinessDocument[]) => Awaitable<BusinessDocument[] | undefined>;
  onLoaded?: (page: FormPageHandle) => unknown;
  /** Told of each change with the data before it; false takes it back. */
  onFormChange?: (before: FormValues, changed: FormValues, page: FormPageHandle) => unknown;
  /** Asked before a save and a release, after the fields' own rules; false, 0 or the empty text stops it. */
  validate?: (page: FormPageHandle) => unknown;
  /** Asked before a release; an answer takes the content's place. */
  beforeCreate?: (content: DocumentContent, action: 'release') => Awaitable<DocumentContent | undefined>;
  /**
   * Releases the stored document in place of the page, for records that go out together with others. The page stores its
   * content before and reads the document afterwards.
   */
  releaseAs?: (document: BusinessDocument) => Promise<unknown>;
  /** Told after each store, with a copy of the page's state. */
  onDataCreate?: (state: FormPageState, action: SaveAction, kind?: 'create' | 'modify') => unknown;
  updateReadonlyPage?: (isReadonly: boolean) => unknown;
  /** Completes the business unit after a checked save: always, or when the function answers 1 or true. */
  autoCompleteBusinessUnitWhenSave?: boolean | ((page: FormPageHandle) => unknown);

  historyDocument?: BusinessDocument;
  showDifference?: boolean;
  compareCommitId?: string;
  showWorkItemDifference?: boolean;

  /** Functions that the template's buttons call by name, before the page's own. */
  buttonOnClick?: Readonly<Record<string, unknown>>;
  /** Functions and values that the template's buttons, expressions and rules find by name, as if they were properties. */
  offered?: Readonly<Record<string, unknown>>;
}

export interface ConnectedProps extends DispatchProp {
  templates: Readonly<Record<string, FoundTemplate>>;
  user: SignedInUser;
}
