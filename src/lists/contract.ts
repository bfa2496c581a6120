/**
 * What others hold of a list, and how a screen asks for one.
 *
 * A screen that is only settings is a row in a file `lists.ts` of any folder; see `ListRoute` and `RecordRoute` at the end. A screen with
 * behaviour of its own draws `<QueryList queryCode="…" ref={…} />` and gets a `QueryListHandle` by its ref, as stored
 * expressions, dialogs and form widgets do.
 *
 * Forms hold lists too. `src/lists` imports the form page, so a form widget loads its list on demand:
 *
 *   const QueryList = onDemand(() => import('@/lists/QueryList'), 'QueryList');
 */
import type { HTMLAttributes, ReactNode, TdHTMLAttributes } from 'react';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import type { BusinessDocument, DocumentContent, FormValues, Pager, SearchFactor, SortFactor } from '@/core/documents';
import type { Authority } from '@/core/routing/routes';
import type { FormPageHandle, RefData, TaskGuideProps } from '@/engine/contract';
import type { SysDocumentProps } from '@/forms/document/types';
import type { RecordPageProps } from './RecordPage';

type Awaitable<T> = T | Promise<T>;

/** A document, or the flat record of a stored query. */
export interface ListRow {
  id?: string;
  uniqueId?: string;
  commitId?: string;
  revision?: string;
  content?: DocumentContent;
  /** The data as the server has them, while the row holds what could not be stored. */
  _stored?: FormValues;
  /** Marks the row of totals. */
  _sum?: true;
  /** Marks a row that only the compared version has. */
  _removed?: true;
  /** True where the row is only there to be looked at. */
  disabled?: unknown;
  /** Background of the row's cells. */
  __color?: string;
  [field: string]: unknown;
}

export type RowKey = string | number;

export interface ListColumn<R = ListRow> {
  key: string;
  title?: ReactNode;
  /** Its cells have to be filled in: a star stands behind the title. */
  isRequired?: boolean;
  /** Path of the value in a row, such as "content.formData.custName". */
  dataIndex?: string;
  width?: number | string;
  /** Takes the room that the others leave, until the user gives it a width. */
  isFilling?: boolean;
  /** Shares that room with others that do, and is never narrower than its width. */
  isGrowing?: boolean;
  align?: 'left' | 'center' | 'right';
  fixed?: 'left' | 'right';
  /** Whether the user may order the rows by this column; a function compares rows that are all in hand. */
  sorter?: boolean | ((one: R, other: R) => number);
  render?(value: unknown, row: R, index: number): ReactNode;
  onCell?(row: R, index?: number): TdHTMLAttributes<HTMLTableCellElement>;
  onHeaderCell?(column: ListColumn<R>): HTMLAttributes<HTMLTableCellElement> & { width?: number | string };
  /** Picks a row: the link in this column does it, and a tap on the row. See `guardPicks` in columnHelpers. */
  pick?(row: R): unknown;
  /** Totalled over the selected rows. */
  needTotal?: boolean;
  /** The list schema; the first column that carries one sets up the table. */
  rootSchema?: DocumentSchema;
  children?: ListColumn<R>[];
  [setting: string]: unknown;
}

export interface ColumnLink {
  /** Key of the column. */
  column: string;
  /** An address with fields of the row, "/Customer/CustAdd?id={id}", or what a click does. */
  opens: string | ((row: ListRow, list: ListHandle) => unknown);
}

/** Columns, or buttons, on their way to the page. */
export type WrapColumns = (
  columns: ListColumn[],
  context: { schema: DocumentSchema; component: ListHandle },
) => ListColumn[];
export type WrapButtons = (buttons: ReactNode[]) => ReactNode[];

/** May replace the rows of a query; a list that it returns counts, also an empty one, and nothing keeps the rows. */
export type AfterQuery = (rows: ListRow[], page?: PageRecord) => Awaitable<ListRow[] | null | undefined>;

/** The answer's page record; what is set in `totalElements` is what the pager shows. */
export interface PageRecord {
  totalElements?: number;
  /** The rows go into an export, and not on show. */
  isExport?: true;
  [member: string]: unknown;
}

/** The stored query that a list reads instead of its template's own. */
export interface StoredQueryCall {
  configCode: string;
  serviceName?: string;
  collectionName: string;
  bodyObject?: { kvMap?: Record<string, unknown> };
}

/** What all lists take. */
export interface ListProps extends TaskGuideProps {
  /** Service of the templates and the documents, "archive" when absent. */
  serviceName?: string;
  /** The form template that adding, modifying and viewing open. */
  code?: string;
  /** Stands in for a template of the list's own where its rows are stored. */
  template?: TemplateRecord;
  /** The rows are released documents. */
  queryRelease?: boolean;
  /** In its place the path of a screen, which gets `id` and `readonlyPage` by its address; none begins a new record. */
  recordPath?: string;
  readonlyPage?: boolean | string;
  noAddButton?: boolean | 1 | '1';
  isHiddenAddButton?: boolean;
  noRemoveButton?: boolean;
  hideSaveButton?: boolean;
  /** "unused": as long as the template has no button for what is ticked. */
  hideSelection?: boolean | 'unused';
  hideIndexColumn?: boolean;
  hideOperationColumn?: boolean;
  /** Only one row can be selected. */
  single?: boolean;
  /** What is ticked stays through several searches; on a phone, a tap ticks a row from the start, and opens none. */
  isToChooseFrom?: boolean;

  /** May change a deep copy of the template before it is used. */
  wrapSchema?: (template: TemplateRecord) => Awaitable<TemplateRecord>;
  wrapColumns?: WrapColumns;
  /** Columns behind those of the template. */
  appendColumns?: ListColumn[];
  /** A column whose texts lead on. */
  link?: ColumnLink;
  wrapButtons?: WrapButtons;
  afterQuery?: AfterQuery;
  /** Gives the rows in place of a query. */
  initListData?: (() => Awaitable<ListRow[] | undefined>) | ListRow[];

  /** Replaces the add dialog. */
  onAdd?: (formCode?: string) => unknown;
  /** Replaces the removal of the documents; the list has asked the user already. */
  onRemove?: (keys: RowKey[]) => unknown;
  /** With `onRemove`: it is all that removing does here, and asks in its own words. */
  hasOwnRemoval?: boolean;
  /** Told after rows were removed, and after the dialog's form was saved (with what happened and the form's state). */
  onChange?: (rows: ListRow[], list: ListHandle, kind?: SaveKind, formState?: object) => void;
  /** Told, before `onChange`, that the dialog's form was saved. */
  onDataCreate?: (formState: object, kind?: SaveKind) => unknown;
  /** Saves and completes without checking the forms of the rows. */
  ignoreValidteForms?: boolean;
  /** Completes the business unit. A button of the template calls it by this name, else the list brings one below its rows. */
  onComplete?: (list: ListHandle) => unknown;
  /** Saving the dialog's form completes the business unit that the list belongs to. */
  autoCompleteBusinessUnitWhenSave?: boolean;
  onClickTableItem?: (row: ListRow, index: number) => void;
  /** A select link stands in every row and calls this with the row. */
  onPopupSelect?: (row: ListRow) => void;
  /** False leaves a row only its view icon; true lets it be changed in a read-only list, too. */
  rowEditable?: (row: ListRow) => boolean;
  getCheckboxProps?: (row: ListRow) => { disabled?: boolean };

  /** Values of every document that the list's form adds. */
  appendData?: FormValues;
  refData?: RefData;
  /** Data of the form that holds the list; the dialog's form gets it as its parent's. */
  rootFormData?: FormValues;
  /** The properties of the form field that holds the list. */
  widgetData?: { rootFormData?: FormValues; label?: string };
  popupWidth?: number | string;
  /** May change the template of the dialog's form. */
  wrapFormSchema?: (template: TemplateRecord) => TemplateRecord;
  /** Handed to the dialog's form page. */
  getSchema?: () => DocumentSchema;
  onCreate?: SysDocumentProps['onCreate'];
  onModify?: SysDocumentProps['onModify'];
  wrapEditButtons?: WrapButtons;
  buttonOnClick?: SysDocumentProps['buttonOnClick'];

  /** The rows of the version that is compared with. */
  historyDocument?: ListRow[];

  /** Functions and values that the template's buttons and expressions find by name, as if they were properties. */
  offered?: Readonly<Record<string, unknown>>;
}

export type SaveKind = 'create' | 'modify' | 'release' | 'newVersion';

export interface QueryListProps extends ListProps {
  /** The list template, which is also the search form. */
  queryCode: string;
  /** The list is one of the screen's tabs, which stand below its name. On a phone the screen draws them. */
  tabs?: ReactNode;

  /** Laid over the default search values, when the list opens and at every reset. */
  initFormData?: FormValues | ((isReset: boolean) => FormValues);
  /** Further values that the search form and the first query start with. */
  initQueryFormData?: FormValues;
  queryFormData?: FormValues;
  /** Further properties of the search form page; `validate` may stop a query by answering false. */
  formProps?: Partial<SysDocumentProps>;
  wrapFormButtons?: WrapButtons;
  /** The fixed conditions ask for other rows now: those on show are no answer any more. */
  onOtherQuestion?: () => void;
  /** Hears of each change of the search form; the list comes as third and as fourth argument. */
  onQueryFormChange?: (before: FormValues, changed: FormValues, list: QueryListHandle, same: QueryListHandle) => void;

  onSelectChange?: (rows: ListRow[], keys: RowKey[]) => void;
  /** Gives the rows in place of the list's own query. */
  onQuery?: (options?: QueryOptions) => Awaitable<ListRow[] | undefined>;
  /** Runs when the user searches; it calls the list's `onQuery` itself when it is content. */
  onQuery1?: (options?: QueryOptions) => unknown;
  /** Conditions and order that every query carries. */
  searchFactors?: SearchFactor[];
  sortFactors?: SortFactor[];
  condition?: FormValues;
  /** Shows the documents as they are, also where a work item is looked back at. */
  disableHistoryData?: boolean;
  getDocumentsBySqlCodeParamObject?: () => Awaitable<StoredQueryCall | undefined>;
  getCollectionName?: () => string | undefined;
  getCommand?: () => unknown;

  wrapExportDataSource?: (rows: ListRow[], list: QueryListHandle, selected: ListRow[]) => Awaitable<ListRow[]>;
  /** Replaces the list's own export. */
  onMyExport?: (...args: unknown[]) => unknown;
  /** Replaces what the import does with the rows of the workbook. */
  doImportExcel?: (file: File, rows: FormValues[], settings?: ImportSettings) => unknown;
  /** `doImportExcel` puts the file in the place of what is there: one without rows is no mistake, and goes to it, too. */
  takesEmptyFiles?: true;
  /** False refuses the file. */
  beforeImportExcel?: (file: File) => Awaitable<boolean | undefined>;

  isQueryListPopup?: boolean;
  isInFlow?: boolean;
  hideTableAlert?: boolean;
  tablePanelExtra?: ReactNode;

  /** Given by a form field that holds the list, with its properties: the field, and its value. */
  queryListWidget?: object;
  queryFromFormData?: () => unknown;
}

/** The sub-list: documents of one template that belong to a parent record. */
export interface SubDocumentListProps extends ListProps {
  code: string;
  /** Field values that the rows must have. */
  condition?: FormValues;
}

/** The selectable list of packages; here the keys come first. */
export interface PackageListProps extends ListProps {
  condition?: FormValues;
  onlyRelease?: boolean;
  /** While none of the rows is chosen, the first one is. */
  choosesFirst?: boolean;
  /** With `onRemove`: nobody is asked. */
  disableConfirmRemove?: boolean;
  isDisableFirstCardNotRemovable?: boolean;
  isDisableRemovableOnlyInTaskguide?: boolean;
  onSelectChange?: (keys: RowKey[], rows: ListRow[]) => void;
}

/** A list inside a form whose rows live in the form's data; the field that holds it turns the calls into its value. */
export interface EmbeddedListProps extends ListProps {
  getSchema: () => DocumentSchema;
  /** The rows; a new list shows at once. */
  initListData: NonNullable<ListProps['initListData']>;
  /** Adds a row and answers its id at once; `isDefault` for a row made of the list's defaults. */
  onCreate?: (content: DocumentContent, isDefault?: true) => string | undefined;
  onModify?: (id: string, content: DocumentContent) => unknown;
  onRemove?: (ids: RowKey[], quiet?: boolean) => unknown;
  /** Takes the buttons into the header of the surrounding panel. */
  setPanelExtra?: (buttons: ReactNode) => void;
}

export interface ListState {
  loading: boolean;
  template?: TemplateRecord;
  /** The template's schema; a screen may store a changed one before it queries. */
  schema?: DocumentSchema;
  refData: RefData;
  /** The rows on show. */
  dataSource: ListRow[];
  selectedRowKeys: RowKey[];
  selectedRows: ListRow[];
  pagination: { props: Pager & { total: number } };
  modalProps: { visible: boolean; title: string; key: string };
  sysDocumentEditProps: {
    key: string;
    id: string;
    readonlyPage: boolean;
    code?: string;
    commitId?: string;
    record?: ListRow;
    /** The row in the version that is compared with. */
    historyDocument?: BusinessDocument;
    onLoaded?: (page: FormPageHandle) => unknown;
  };
  /** The dialog in which documents are chosen that become rows. */
  queryListModalProps?: { visible: boolean };
  isSelectingMode: boolean;
  /** A query is on its way. */
  isQuerying: boolean;
  tableLoading: boolean;
  /** Why the last query or the template could not be read, until the next try. */
  failure?: Error;

  // The search and the pages of a `QueryList`; other lists leave them as they start.

  /** The parameter items of the schema. */
  params?: unknown;
  isInFlow: boolean;
  appHasTopButton: boolean;
  isQueryOnInit: unknown;
  /** The rows on show with their merge marks and colours. */
  dataSourceWithColSpanFlag: ListRow[];
  /** Every row of the search, after a query with `exportFlag`. */
  dataSourceExport: ListRow[];
  queryFormKey: string;
  queryFormModalVisible: boolean;
  buttonDisplay: 'none' | 'flex';
  /** The phone's search bar: the field searched by, the fields on offer, and the last value of each. */
  searchValue?: string;
  pickerColumns?: { label: string; value: string; widgetName: string }[][];
  pickerVisible: boolean;
  values: FormValues;
}

export interface QueryOptions {
  /** The list's first query. */
  didMountFlag?: boolean;
  /** What the fixed conditions are bound to has changed. */
  otherQuestionFlag?: boolean;
  resetFlag?: boolean;
  /** Query the page that the pager names, not the first. */
  pageFlag?: boolean;
  paginationFlag?: boolean;
  /** Nobody has asked for it: when it fails, the rows on show stay. */
  renewFlag?: boolean;
  /** Collect every row of the search into `dataSourceExport`. */
  exportFlag?: boolean;
  resolveDataSource?: (rows: ListRow[]) => void;
}

/** What an import does to the rows of a workbook before it stores them. */
export interface ImportSettings {
  /** The column whose texts lose every space. */
  notSpace?: string;
  /** Columns of whose equal values only the first row stays. */
  notRepeat?: string[];
  /** Replaces values by those of the documents that hold them. */
  transform?: { key: string; transformFrom: string; transformTo: string }[];
  serviceName?: string;
  collectionName?: string;
}

/** A list as others hold it: live `props` and `state`, and its operations. */
export interface ListHandle<P extends ListProps = ListProps> {
  readonly props: Readonly<P>;
  readonly state: Readonly<ListState>;
  setState<K extends keyof ListState>(
    change: Pick<ListState, K> | ((state: Readonly<ListState>) => Pick<ListState, K>),
    done?: () => void,
  ): void;
  /** The list itself; stored expressions reach it by this name. */
  readonly wrappedInstance: this;

  /** What the row is selected, opened and removed by. */
  rowKey(row: ListRow): RowKey;

  /** Queries with the current conditions and draws the rows. */
  onQuery(options?: QueryOptions): Promise<void>;
  onAdd(formCode?: string): void;
  onModify(row: ListRow): void;
  onDetail(row: ListRow): void;
  /** Asks, then removes these rows, or the selected ones. */
  onRemove(keys?: RowKey[]): void;
  /** Closes the dialog and queries again. */
  onModalCallback(): void;
  /** The messages of the first row whose form is not right, or nothing. */
  validateList(): Promise<string[] | undefined>;
  /** How many cells show a message now. */
  countWrong(): number;
  /** Opens a row in its form, with the messages of its fields; false where it has none to be filled in. */
  mendRow?(row: ListRow): boolean;
  saveAllRows(): Promise<void>;
  /** Saves all rows and tells the user what came of it; false when a row isn't right. */
  saveHandler(): Promise<boolean>;
  onSaveList(): Promise<boolean>;
  completeListUnit(): Promise<boolean>;
  /** A cell of the first row was changed; the second is the row as it is now. */
  onCellChanged(before: ListRow, after: ListRow): Promise<void>;
  /** The form page of the open dialog. */
  readonly editFormRef?: FormPageHandle;
  /** The rows at hand are the first answer since the list opened to a query without conditions of the user. */
  readonly isFirstUnfilteredQuery: boolean;
}

export interface QueryListHandle extends ListHandle<QueryListProps> {
  /** The current search values. */
  queryFormData: FormValues;
  /** The search values of the rows on show; none before the first query. */
  readonly searched: FormValues | undefined;
  readonly queryFormRef?: FormPageHandle;
  readonly userDefineQueryRef?: object;
  /** Whether other rows would belong to the list if it had these properties. */
  asksOtherWith(props: QueryListProps): boolean;
  /** Selects these rows. */
  onSelectChange(rows: ListRow[], keys: RowKey[]): void;
  /** Shows the boxes by which rows are ticked on a phone. */
  changeSelectingMode(isSelectingMode: boolean): void;
  onReset(): Promise<void>;
  onResetWithData(): Promise<void>;
  onResetSelectRow(): void;
  /** Asks, then removes; the page stays. */
  remove(keys: RowKey[]): void;
  onExport(): Promise<void>;
  onExportAsync(): Promise<void>;
  onExportHugeExcel(): Promise<void>;
  onExportJson(): Promise<void>;
  onExportPdf(): Promise<void>;
  doImportExcel(file: File, rows: FormValues[], settings?: ImportSettings): Promise<void>;
}

/** What can be taken away from a list screen. All else is for its template to say. */
export type ListPart = 'add' | 'remove' | 'selection' | 'unusedSelection' | 'index' | 'operations' | 'info';

/** A setting that may be computed from the address of the screen. */
type FromAddress<T> = T | ((query: Readonly<Record<string, string>>) => T);

/**
 * A list screen that is nothing but settings. A file `lists.ts` of any folder exports a list of these as `lists`:
 *
 *   export const lists: ListRoute[] = [
 *     { path: '/Contract/cancelled', title: ['已撤销合同', 'Cancelled contracts'], list: 'contractCancelQuery', form: 'contractCancel', service: 'contract', hide: ['add', 'remove'] },
 *     { path: '/Rent/due', title: ['应收租金', 'Rents due'], list: 'rentDueQuery', condition: ({ custId }) => ({ custId }), search: () => ({ dueDate: thisMonth() }) },
 *   ];
 */
export interface ListRoute {
  path: string;
  /** Title of the tab, Chinese and English. */
  title: readonly [chinese: string, english: string];
  /** Code of the list template. */
  list: string;
  /** Code of the form that opens a row. Without form and record, rows are neither added nor opened. */
  form?: string;
  /** Path of the screen that opens a row, as "/Customer/CustAdd?id=…". */
  record?: string;
  /** "archive" when absent. */
  service?: string;
  hide?: readonly ListPart[];
  readonly?: boolean;
  single?: boolean;
  authority?: Authority;
  /** On a phone it stands alone, under a bar with the way back. */
  isScreenOnPhone?: true;
  /** Search values that the list opens with; a function computes them anew at every reset. */
  search?: FromAddress<FormValues>;
  /** Field values that all rows have, whatever is searched for. */
  condition?: FromAddress<FormValues>;
  /** Values of every document that is added here. */
  values?: FromAddress<FormValues>;
  /** A column whose texts lead on. */
  link?: ColumnLink;
  /** What the template's buttons call by name. */
  handlers?: Readonly<Record<string, (list: QueryListHandle, ...given: unknown[]) => unknown>>;
  /** Further properties of the list. */
  props?: FromAddress<Partial<QueryListProps>>;
}

/**
 * A record with its tabs, where the relation template says everything. A file `lists.ts` exports these as `records`:
 *
 *   export const records: RecordRoute[] = [
 *     { path: '/Contract/lease', title: ['租赁合同', 'Lease contract'], relation: 'leaseRelation', service: 'contract' },
 *   ];
 *
 * The address names the record: "/Contract/lease?id=…"; without an id a new one begins, and "readonlyPage=true" only shows
 * it. Where nothing belongs to the record, its form is named in place of a relation, and the list to go back to.
 */
export type RecordRoute = TabbedRecord | SingleRecord;

interface AnyRecord {
  path: string;
  /** Title of the tab, Chinese and English. */
  title: readonly [chinese: string, english: string];
  /** "archive" when absent. */
  service?: string;
  authority?: Authority;
}

export interface TabbedRecord extends AnyRecord, Pick<RecordPageProps, 'tabs' | 'refData'> {
  /** Code of the relation template: it names the record's own form, and the tabs with what belongs to the record. */
  relation: string;
  /** What new documents in the tabs get, besides the link that the relation template names. */
  values?: RecordPageProps['appendData'];
  /** Nobody changes such a record any more. */
  isClosed?: (formData: FormValues) => boolean;
}

/** A record to which nothing else belongs. */
export interface SingleRecord extends AnyRecord {
  /** Code of its form. */
  form: string;
  /** Path of the list from which people come. */
  back: string;
}
