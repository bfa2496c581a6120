/**
 * Stored schemas carry no code: where a document needs a business rule, the schema names one of these small functions.
 * A file `plugins/<subject>.ts` of any folder exports tables of them, one per family:
 *
 *   export const validators: Rules['validators'] = {
 *     async licenseNumberIsFree({ value, rule }, { strict }) { … return rule.message; },
 *   };
 *
 * What a schema can tell a rule stands beside the tables, under the same names: `export const settings: RuleSettings`,
 * and what administrators call them in `titles`.
 *
 * A rule gets the record of its call, and all that lies outside it as services, so it is tried without a page.
 */
import type { Organization } from '@/admin/access/types';
import type { getBaseRate, getWeekdays } from '@/admin/params';
import type { DocumentSchema, PluginCall, RuleRecord } from '@/admin/templates/types';
import type { DocumentContent, Document as documents, FormValues, strict } from '@/core/documents';
import type { ask, Notices } from '@/core/notices';
import type { Step } from '@/core/steps';
import type { TaskGuide } from '@/core/taskGuide';
import type { SignedInUser } from '@/core/user';
import type { isUpload } from '@/files/service';
import type { ListHandle, ListRow } from '@/lists/contract';
import type { FieldSchema, FormPageHandle, FormPageState, WidgetProps } from '../contract';
import type { Settings, Words } from '../settings';
import type { say } from '../telling';

type Awaitable<T> = T | Promise<T>;
type Rule<Call, Result> = (call: Call, services: PluginServices) => Awaitable<Result>;

export interface PluginServices {
  /** Rejects when it could not ask: for every check whose "nothing" means free or allowed. */
  strict: typeof strict;
  /** Answers nothing after a failure: for labels and options. */
  documents: typeof documents;
  message: Notices['message'];
  /** For the form itself: takes the place of what it said before, and goes with the next save. */
  say: typeof say;
  modal: Notices['modal'];
  /** Whether the user agrees. */
  ask: typeof ask;
  /** Asks a service of the platform; rejects when that failed. */
  get: (path: string) => Promise<unknown>;
  /** Sends a record to a service of the platform; rejects when that failed. */
  post: (path: string, body: unknown) => Promise<unknown>;
  /** For a rule that goes on after a failure: the user hears of it, unless somebody told already. */
  tellFailure: (error: unknown) => void;
  /** The base rate in force on a day; rejects when it could not be asked. */
  baseRate: typeof getBaseRate;
  /** How many working days there are between two days, both counted; rejects when that could not be asked. */
  workingDays: typeof getWeekdays;
  user: () => SignedInUser;
  /** The name of a user; the empty text when it can't be had. */
  userName: (id: string) => Promise<string>;
  /** The organisation in which the user works now. */
  currentGroup: () => Promise<Pick<Organization, 'code'> | undefined>;
  /**
   * The next serial of a counter, from the address that a schema gives; rejects with `failure` when there is none.
   * `isReturnedFirst` takes one that was given back, if there is any.
   */
  serial: (url: string, failure: string, isReturnedFirst?: boolean) => Promise<string>;
  /** Whether a file belongs to what the condition says; rejects when that can't be found out. */
  isUpload: typeof isUpload;
  /** The day that business rules count from, "YYYY-MM-DD". */
  businessDate: () => string;
  now: () => Date;
  /** Where a screen stands in a process. */
  taskGuide: () => TaskGuide;
}

/** What a widget passes on to its rules: all its properties but the schema and the name. */
type FieldContext = Omit<Partial<WidgetProps>, 'schema' | 'label' | 'value'>;

export interface ValidatorCall extends FieldContext {
  /** The rule record with its expressions resolved; `field` is the field's name. */
  rule: RuleRecord & { field: string };
  value: unknown;
  /** The data of the whole form with the new value in it; for a field in a row, with the row's fields over them. */
  rootFormData: FormValues;
}

/**
 * What a rule writes into other documents once this one is stored, so that a refused save leaves no traces there. What
 * fails is told, and comes again with the next save: a repeated write has to lead to the same.
 */
type AfterSave = (write: Step) => void;

export interface BeforeSaveCall {
  /** A copy: writing into it changes nothing that is saved. */
  data: FormValues;
  /** Fills fields of the document, such as its number. They are stored with it and stay when the save is refused. */
  fill: (values: FormValues) => void;
  afterSave: AfterSave;
  schema: DocumentSchema;
  params: unknown;
  props: FormPageHandle['props'];
  state: Readonly<FormPageState>;
}

export interface GeneratorCall {
  data: DocumentContent;
  params: unknown;
  /** The properties of the form page. */
  context: FormPageHandle['props'];
  state: Readonly<FormPageState>;
  /** The page's first form. */
  jsonSchemaForm?: object;
  /** What a rule has drawn for this document and isn't stored yet: after a refused save the next try uses it again. */
  drawn?: Map<string, string>;
  afterSave?: AfterSave;
}

export interface DisplayCall {
  value: unknown;
  schema?: FieldSchema;
  rootFormData?: FormValues;
  [property: string]: unknown;
}

export interface RefDataCall {
  params: unknown;
  /** The properties of the screen that loads the data. */
  context: Readonly<Record<string, unknown>>;
  extInfo: { schemaCode?: string; key: string; [further: string]: unknown };
}

export interface ProcessorCall extends FieldContext {
  changedValue: unknown;
  params: unknown;
  /** The record that holds the changed field, with the new value. */
  formData: FormValues;
  /** The data of the whole form. For a cell, its row stands there as it was: it is written when the user pauses. */
  rootFormData: FormValues;
  rootOnChange: (values: FormValues) => void;
}

export interface AfterQueryCall {
  component: ListHandle;
  /** The rows as the server returned them. */
  response: ListRow[];
  afterQuery: PluginCall;
}

/** The families, and what their members answer. */
export interface Rules {
  /** A text says what is wrong; anything empty means that the value is right. */
  validators: Record<string, Rule<ValidatorCall, string | false | null | undefined>>;
  /** False stops the save; the hook tells the user why. One that only checks is made by refusing.ts. */
  beforeSave: Record<string, Rule<BeforeSaveCall, unknown>>;
  /** Numbers and other content of a document that is stored for the first time: the whole new content. */
  beforeCreate: Record<string, Rule<GeneratorCall, DocumentContent>>;
  /** What a new document starts with: the whole new content. */
  initFormData: Record<string, Rule<GeneratorCall, DocumentContent>>;
  /** The text that stands for a value. */
  displayFun: Record<string, Rule<DisplayCall, unknown>>;
  /** The reference data kept under the entry's key. */
  refData: Record<string, Rule<RefDataCall, unknown>>;
  /**
   * The target's new value, one value per target as a list, or nothing (also the empty list) to leave the targets alone;
   * see linkCalc.ts. A save waits for it. What concerns more than the targets, such as rows that change in place, is
   * written once through `changeDocument`, and isn't answered.
   *
   * A value that follows from the one before it in the list can be a function of that and of the newest data: while the
   * server was asked, the user may have changed what else it depends on.
   */
  linkCalc: Record<string, Rule<ProcessorCall, unknown>>;
  /** The rows to show instead, or nothing to keep them. */
  afterQuery: Record<string, Rule<AfterQueryCall, ListRow[] | null | undefined>>;
}

export type Family = keyof Rules;
export type RuleOf<F extends Family> = Rules[F][string];

/** Old names in stored schemas, per family: `export const aliases: Aliases = { validators: { oldName: 'newName' } }`. */
export type Aliases = { readonly [F in Family]?: Readonly<Record<string, string>> };

/**
 * The settings of rules, per family. Their keys are those of the record that names the rule: "params.fieldName" of a hook
 * or a processor, "compareTo" of a validator. Display getters read the settings of their field.
 */
export type RuleSettings = { readonly [F in Family]?: Readonly<Record<string, Settings>> };

/** What administrators know the rules by, per family; without a title that is the name. */
export type RuleTitles = { readonly [F in Family]?: Readonly<Record<string, Words>> };
