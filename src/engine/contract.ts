/**
 * What a widget is made of. The frame (`widget()` in frame.tsx) carries all that widgets share: read-only text with the
 * difference to an earlier version, the form item with its label, the required rule and the field's own rules, the
 * default at the first drawing, and the order of a change (the field's processors first, then the new value). A widget
 * adds its control and nothing else:
 *
 *   export const ColorWidget = widget<string>({
 *     draw: ({ value, disabled, change }) => <ColorPicker value={value} disabled={disabled} onChange={(c) => change(c.toHexString())} />,
 *   });
 *
 * Controls that are narrow by nature, as for dates and numbers, fill their field with the class `form-wide`.
 *
 * A file `widgets/<name>.tsx` of any folder exports widgets under the names that stored schemas use; see registry.ts.
 */
import type { Component, ComponentType, ReactNode } from 'react';
import type { DocumentSchema, FieldSchema, TemplateRecord, UiConfig } from '@/admin/templates/types';
import type { BusinessDocument, DocumentContent, FormValues } from '@/core/documents';
import type { Step } from '@/core/steps';
import type { WrapColumns } from '@/lists/contract';
import type { WidgetSettings, Words } from './settings';

export type { DocumentSchema, FieldSchema, UiConfig };

/** Reference data that every field can reach, with the page's own doors behind it. */
export interface RefData {
  [key: string]: unknown;
  _rootComponent?: FormPageHandle;
  _isCollapse?: boolean;
  refreshFormKey?: () => void;
  __preview?: boolean;
  /** What the owner does for the rows of lists inside the form, whether the template names it or not. */
  wrapColumns?: WrapColumns;
  showsRow?: (row: never) => boolean;
}

/** The form page as its owner, its fields and the rules hold it: live `props` and `state`, and its operations. */
export interface FormPageHandle {
  readonly props: Readonly<Record<string, unknown>>;
  readonly state: Readonly<FormPageState>;
  /** The page itself; stored expressions and older screens reach it by this name. */
  readonly wrappedInstance: this;
  setState: Component<never, FormPageState>['setState'];
  getState(): Readonly<FormPageState>;
  /** Whether closing the page would lose something. */
  readonly isUnsaved: boolean;

  /** Lays values over the form's data. */
  updateFormData(values: FormValues): Promise<void>;
  /** The same, and tells the owner as if the user had typed them. */
  formChangeHandler(values: FormValues): void;
  getFormData(): FormValues;
  getContent(): Promise<DocumentContent>;
  getSchema(): DocumentSchema | undefined;

  /** Checks all fields, drawn or not, the rows of inner lists and the schema's hooks; tells the user what is wrong. */
  validateForms(options?: { hideErrorMessage?: boolean }): Promise<boolean>;
  /** The messages of the inner lists' own checks; empty when all pass. */
  validateList(): Promise<string[]>;
  /** Brings a field before the user's eyes. */
  revealField(name: string): Promise<void>;
  /** Lists inside the form, which check their own rows. */
  readonly innerLists: Set<InnerList>;
  /** Checks and saves; false when it did not save. */
  saveHandler(options?: SaveOptions): Promise<boolean>;
  /** Saves without checks, for later; with `true` as the last step of a checked save. */
  saveButNotValidHandler(isValidate?: boolean, options?: SaveOptions): Promise<boolean>;
  /** What a change leads to in other documents is written with the next save; of several of one name, the last. */
  afterSave(write: Step): void;
  /** False when a check or the server refused; otherwise nothing. */
  release(): Promise<false | undefined>;
  newVersion(): Promise<false | undefined>;
  exportHandler(): Promise<void>;
}

export interface SaveOptions {
  /** Success is told by whatever the user has asked for. */
  isQuiet?: boolean;
}

export interface InnerList {
  /** Where its rows lie in the document's data. */
  readonly path?: WidgetProps['path'];
  /** The messages of the first row that is not right, or nothing. */
  validateList(): Promise<string[] | undefined>;
  /** How many of its fields show a message now. Without any, the page tells what is wrong. */
  countWrong?(): number;
  /** Opens a row where it is filled in, with its messages; false where that can't be. */
  mendRow?(row: FormValues): boolean;
}

export interface FormPageState {
  code: string;
  /** Empty until the document is stored. */
  id: string;
  schema?: DocumentSchema;
  template?: TemplateRecord;
  collectionName?: string;
  /** What is being edited, and what a save stores. */
  currentFormData: FormValues;
  /** The content as last read or saved. */
  currentContent?: DocumentContent;
  /** The whole record as last read or saved. */
  auditFormData?: Partial<BusinessDocument>;
  refData: RefData;
  /** The template that relates the document to its sub-documents. */
  relationConfig?: TemplateRecord;
  /** The earlier version that values are compared with. */
  historyDocument?: BusinessDocument;
  /** A new text draws all fields again. */
  formKey: string;
  /** Shows only the fields that stay when the page is folded. */
  isCollapse: boolean;
  /** How many fields are still to be mended after a failed check. */
  wrongFields?: number;
  commitId?: string;
  loading: boolean;
  /** Why the document could not be read. Nothing can be saved until it could. */
  failure?: Error;
  /** The open tab. */
  section: string;
  /** Tabs that were never opened are drawn too, so that their fields can be checked. */
  isAllDrawn: boolean;
}

/** The form kit's store of one form: fields are known by their name. */
export interface FormStore {
  validateFields(names?: readonly string[]): Promise<FormValues>;
  getFieldsValue(): FormValues;
  getFieldValue(name: string): unknown;
  setFieldsValue(values: FormValues): void;
  getFieldError(name: string): readonly string[];
}

/** What the form knows about its place in a running process. */
export interface TaskGuideProps {
  taskGuideContextId?: string;
  taskGuideData?: { actDefId?: string };
  taskGuideFlag?: unknown;
  /** Draws the workspace of the task anew. */
  onFrush?: () => void;
}

export interface WidgetProps<T = unknown> extends TaskGuideProps {
  schema: FieldSchema;
  /** The field's id in the page, such as "root_amount". */
  id: string;
  /** The field's name; its input stands in the form store under it. */
  label: string;
  /** Where the value lies in the document's data, and in the kit's form; just the name at the top level. */
  path?: readonly (string | number)[];
  value: T | undefined;
  /** The value, or the configured default while a new document has none. */
  value_defaultValue_null?: unknown;
  required?: boolean;
  disabled?: boolean;
  readonly?: boolean;
  autofocus?: boolean;
  placeholder?: string;
  multiple?: boolean;
  options?: {
    enumOptions?: readonly { label: ReactNode; value: unknown }[];
    emptyValue?: unknown;
    [key: string]: unknown;
  };
  onChange: (value: T | undefined) => void;
  /** Stands in the cell of a table: no label, no room around it. */
  isCell?: boolean;
  onBlur?: (id: string, value: unknown) => void;
  onFocus?: (id: string, value: unknown) => void;
  readonlyPage?: boolean;
  /** A rule of the whole form makes this field read-only. */
  readonlyFormItem?: boolean;
  form?: FormStore;
  refData: RefData;
  /** The record that holds the field: the document's data, or the row's for a field in a row. */
  formData: FormValues;
  parentFormData?: FormValues;
  rootFormData: FormValues;
  rootSchema?: DocumentSchema;
  auditFormData?: FormPageState['auditFormData'];
  historyDocument?: BusinessDocument;
  /** Sets several fields of the whole form at once. */
  rootOnChange: (values: FormValues) => void;
  /** Sets several fields of the record that holds the field: of the row, for a field in a row. */
  recordOnChange?: (values: FormValues) => void;
  /** The data as it is when this is called; `value` and the other data members are those of the drawing. */
  newest?: () => Pick<WidgetProps<T>, 'value' | 'formData' | 'rootFormData'>;
  /** Places buttons in the header of the panel that holds the field. */
  setPanelExtra?: (items: ReactNode[]) => void;
  rawErrors?: readonly string[];
}

/** What a control is drawn from. */
export interface Control<T> {
  value: T | undefined;
  disabled: boolean;
  /** Runs the field's change processors and reports the value. */
  change: (value: T | undefined) => void;
  /** The two parts of a change, for controls whose processors see something else than the value. */
  process: (value: unknown) => void;
  report: (value: T | undefined) => void;
  /**
   * For a control whose text isn't a value at every moment: while there is a problem, the field keeps its last value and
   * fails its checks with this message.
   */
  setProblem: (problem: string | undefined) => void;
  config: UiConfig;
  /**
   * The field's properties. `value`, `formData` and `rootFormData` are the newest whenever they are read, so a handler
   * sees what was typed elsewhere since the drawing.
   */
  props: WidgetProps<T>;
  /** To spread on the input: ties it to its label and its error text. */
  input: InputAttributes;
  placeholder: string;
}

export interface InputAttributes {
  id: string;
  autoFocus?: boolean;
  onBlur: () => void;
  onFocus: () => void;
  'aria-required'?: 'true';
  'aria-invalid'?: 'true';
  'aria-describedby'?: string;
}

type Reads = 'all' | readonly string[];

export interface WidgetDefinition<T> {
  draw: (control: Control<T>) => ReactNode;
  /** What administrators know it by. */
  title?: Words;
  /** What its fields can be told beside the common settings; see settings.ts. */
  settings?: WidgetSettings;
  /**
   * The value as it reads where it can't be changed; the value itself when absent. May draw a component of its own. A
   * value of another version than the current one comes with that version.
   */
  asText?: (value: T | undefined, props: WidgetProps<T>, earlier?: BusinessDocument) => ReactNode;
  /** The value as plain text, for exports and comparisons. */
  plainText?: (value: T | undefined, props: WidgetProps<T>) => string | Promise<string>;
  /** Names under which the widget is also known in stored schemas. */
  aliases?: readonly string[];
  /** Switches for the members that differ from the common contract. */
  without?: readonly ('default' | 'processors' | 'ownRules' | 'formItem')[];
  /** Keeps its control on read-only pages (disabled). */
  keepsControl?: boolean;
  /** Stays open to changes on read-only pages. */
  staysEditable?: (props: WidgetProps<T>) => boolean;
  /** Shows the value as text although the form can be changed. */
  isText?: (props: WidgetProps<T>) => boolean;
  /** Decides in place of the schema's list of required fields. */
  isRequired?: (props: WidgetProps<T>) => boolean;
  /** What an empty field starts with, in place of the default value that its settings name. */
  defaultOf?: (props: WidgetProps<T>) => T | undefined;
  /** What counts as nothing where a value is required; nothing, blank text and an empty list when absent. */
  isEmpty?: (value: T | undefined) => boolean;
  /**
   * Other fields whose values the drawing uses, so that it is drawn again when they change. Fields that the settings
   * of the field mention by name are known without this.
   */
  reads?: Reads | ((schema: FieldSchema) => Reads);
  /** Takes a whole row of the form: long texts, tables. */
  isWide?: boolean;
  /** Has its label above it; none where it stands in a panel of the same name. */
  labelAbove?: boolean;
}

export interface WidgetClass<T = unknown> {
  new (props: WidgetProps<T>): Component<WidgetProps<T>>;
  definition: WidgetDefinition<T>;
}

export type AnyWidget = ComponentType<WidgetProps<never>>;
