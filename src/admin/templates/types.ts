/**
 * A template describes one kind of business document: the form that edits it and the list that finds it. Templates are
 * designed by administrators and stored on the server, so everything beyond `type` may be missing, and keys that are not
 * named here belong to the widget, plug-in or screen that reads them.
 *
 * `Configurable<T>` marks a setting that may hold an expression in place of its value; such a setting is read through
 * `getSchemaValue`.
 */

import type { ChartRoot } from '@/components/charts/elements';

export interface TemplateRecord {
  /** Identity of the stored record, the target of a replacement or a removal. */
  id: string;
  /** The code by which screens name the template. */
  uniqueCode: string;
  alteredTime?: string;
  /** Another one after each change. */
  revision?: string;
  content: TemplateContent;
  [documentField: string]: unknown;
}

export interface TemplateContent {
  title?: string;
  /** The service and the collection that hold the documents. The service "hiden" marks a template that stays for good. */
  serviceName?: string;
  collectionName?: string;
  category?: string;
  schema: DocumentSchema;
  [key: string]: unknown;
}

/**
 * What a look-up by code answers. For an unknown code that is a record without `content.schema`; only a template whose
 * stored schema can't be read has an `id` all the same.
 */
export type FoundTemplate = TemplateRecord | MissingTemplate;
interface MissingTemplate {
  uniqueCode: string;
  id?: string;
  content?: Omit<Partial<TemplateContent>, 'schema'> & { schema?: undefined };
}

type Configurable<T> = T | string;

export type SchemaType = 'string' | 'number' | 'integer' | 'boolean' | 'object' | 'array' | 'refField';

/** Names a plug-in function and hands it settings of its own. */
export interface PluginCall {
  function: string;
  params?: unknown;
  [setting: string]: unknown;
}

interface Node {
  type?: SchemaType;
  title?: string;
  /** The label that is shown; one that begins with "eval:" is an expression. */
  description?: string;
  enName?: string;
  properties?: Record<string, FieldSchema>;
  required?: string[];
  items?: ItemSchema;
  listSchema?: ListSchema;
  buttons?: ButtonRecord[];
  [key: string]: unknown;
}

/** The form schema: the root of a document's fields, with the settings of the whole page. */
export interface DocumentSchema extends Node {
  dependencies?: Record<string, unknown>;
  definitions?: Record<string, FieldSchema>;
  'ui:groupOrder'?: string[];
  collapseConfig?: Record<string, { isEllipsis?: boolean }>;
  globalConfig?: { readonlyFields?: { condition: string; editableFields?: string[] }[] };
  apiConfig?: {
    queryOne?: QueryOneConfig;
    create?: WriteConfig & { responseIdLocation?: string };
    modify?: WriteConfig;
    release?: { appendData?: Record<string, unknown> };
  };
  /** Each may stop the saving. */
  beforeSave?: PluginCall[];
  /** Run when the content of a document without an id is built: numbers, first values. */
  beforeCreate?: PluginCall[];
  initFormData?: PluginCall[];
  refData?: Record<string, PluginCall>;
  /** Run by the server at a release. */
  dataProcessors?: string[];
  clearFiledsValue?: string[];
  /** Fields that screens fill anew from other documents: always, or when those have changed. */
  refreshField?: Record<string, { alwaysRefresh?: boolean }>;
  versionConfig?: {
    showDifference?: boolean;
    compareCommitId?: string;
    showWorkItemDifference?: boolean;
  };
  uiSchema?: {
    validateConfig?: { isValidateListRequiredField?: boolean };
    isShowCollapseButton?: boolean;
    /** Fields that stand below the name of the record wherever one is in it. */
    facts?: string[];
    [key: string]: unknown;
  };
  /** The template whose form previews this one. */
  previewSchemaCode?: string;
  /** Which lists a schedule needs: flag, list, label, and the categories of customers that are asked for it. */
  listCheckConfigs?: unknown;
  /** In the web-UI configuration: draws edit pages with borders. */
  editFormBorder?: boolean;
  /** The chart part of a chart template. */
  bizchartSchema?: ChartRoot;
}

interface QueryOneConfig {
  urlExpression?: string;
  method?: string;
  /** A record or its JSON text. */
  params?: Configurable<Record<string, unknown>>;
  isSuccessExpression?: string;
  responseFormDataLocation?: string;
}

interface WriteConfig {
  url?: string;
  method?: string;
  /** A record or its JSON text. */
  body?: Configurable<Record<string, unknown>>;
  requestFormDataLocation?: string;
  isSuccessExpression?: string;
  successAlertMessageExpression?: string;
  errorAlertMessageExpression?: string;
  responseFormDataLocation?: string;
  hideSuccessAlertMessage?: boolean;
}

export interface FieldSchema extends Node {
  default?: unknown;
  enum?: unknown[];
  enumNames?: string[];
  format?: string;
  minLength?: number;
  maxLength?: number;
  minimum?: number;
  maximum?: number;
  orderNum?: number;
  /** The tab that holds the field. */
  section?: string;
  /** The collapsible panel that holds the field. */
  group?: string;
  uiSchema?: {
    uiWidget?: { widgetName?: string; uiConfig?: UiConfig };
    rules?: RuleRecord[];
    [key: string]: unknown;
  };
  $ref?: string;
  /** A "refField" stands for a field of another template; readers of templates get that field in its place. */
  refSchema?: string;
  refField?: string;
  overwrite?: Partial<FieldSchema>;
  /** The paths of lists in `overwrite` that are whole; the others hold only changed elements. */
  wholeLists?: readonly (readonly string[])[];
}

/** The rows of an array field: with `listSchema` they are drawn as a list of their own. */
type ItemSchema = FieldSchema;

/** The UI kit's rule keys; `validator` names a plug-in, whose further settings stand beside it. */
export interface RuleRecord {
  required?: boolean;
  message?: string;
  min?: number;
  max?: number;
  len?: number;
  pattern?: string;
  type?: string;
  validator?: string;
  [setting: string]: unknown;
}

/** Stored as true, as 1 or as their texts; or an expression. */
type Switch = Configurable<boolean> | 0 | 1;

/**
 * The settings of a field, by which its widget, its column and its search are drawn. What each widget reads, it declares
 * in its `settings`. The widget of a business area adds keys of its own in its file:
 *
 *   declare module '@/admin/templates/types' {
 *     interface UiConfig { palette?: 'warm' | 'cold' }
 *   }
 */
export interface UiConfig {
  defaultValue?: unknown;
  /** The field is shown while this holds. */
  showExpression?: string;
  /** The field has to be filled in while this holds. */
  isMust?: Configurable<boolean>;
  disabled?: Configurable<boolean>;
  requiresRoles?: string[];
  canCollapsed?: boolean;
  /** Width in twelfths of a row. */
  colspan?: number;
  placeholder?: string;
  linkCalc?: LinkCalc[];
  linkProperties?: string[];
  linkConfig?: { showLinkExpression?: string; onClick?: string; url?: string };
  /** The field says how the record stands, and shows a mark; for codes with a word of their own, which one. */
  isState?: boolean | Record<string, 'running' | 'good' | 'waiting' | 'bad' | 'over'>;
  /** The field of the same record that holds the days late: above 0 this one is red, if it is a state with a red mark. */
  lateBy?: string;
  isShowDifference?: boolean;
  zhengxinFlag?: Switch;
  fengkongFlag?: Switch;

  // Columns

  width?: number | string;
  enWidth?: number | string;
  align?: 'left' | 'center' | 'right';
  /** Path of the value in a row; "content.formData." and the field's name when absent. */
  fieldLocation?: string;
  editableInList?: Configurable<boolean>;
  mergePrediction?: string;
  needTotal?: boolean;
  /** Conditions and styles in turn: a condition, its style, a condition, its style… */
  tdStyleConfig?: unknown[];
  isUpdateField?: boolean;
  updateFieldConfig?: { uniqueIdLocation?: string; collectionName?: string };

  // Search fields

  isDefaultSearchLabel?: boolean;
  /** The field switches what the list shows, and is no condition for its rows. */
  isNoCondition?: boolean;
  wrapUserDefineOperations?: string;

  // Texts and numbers

  maxLength?: number | string;
  precision?: number;
  separator?: string;
  wrapData?: string;
  dataType?: 'object' | 'string';
  mode?: string;

  // What display getters write a value by

  displayFun?: string;
  displayExpression?: string;
  rawContent?: unknown;
  formatStr?: string;
  /** A parameter type, some of its codes, and the field whose remark says more than their names, as a list in one text. */
  otherField?: string;

  // Parameter items

  /** The parameter type whose items are offered. */
  paramCode?: string;
  /** Further types, separated by commas, that `paramCode` may come to name. */
  moreParamCodes?: string;
  optionFilter?: string;
  optionProps?: string;
  optionFormat?: string;
  iconConfig?: unknown;
  isAlwaysEn?: Switch;
  singleLine?: Switch;
  isAPPSpace?: Switch;
  isRadio?: Switch;
  isEachParamUseOneLine?: Switch;
  changeDisabled?: string;
  notChangeValue?: string;
  filterId?: string;
  showAllName?: Switch;
  linkMark?: string;
  onlyLeaf?: Switch;
  modelTitle?: string;
  isItemSelectReturn?: string;

  // Dates

  timeType?: 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second';
  defaultDate?: Configurable<string>;
  disableValues?: string;
  operator?: '>' | '>=' | '=' | '<' | '<=';
  datePickerProps?: unknown;

  // Users, documents and other records to pick

  serviceName?: string;
  collectionName?: string;
  displayFiledName?: string;
  /** Notes for whoever works on the template: what is shown, and where it comes from. */
  showData?: string;
  dataRoot?: string;
  /** The code of a template. */
  code?: string;
  codes?: unknown;
  condition?: unknown;
  flexibleCondition?: unknown;
  onlyRelease?: Switch;
  url?: string;
  fieldFactors?: unknown;
  hierarchicalFactors?: unknown;
  requiresPermission?: Switch;
  sortFactors?: unknown;
  querySecondOrg?: Switch;
  shareMG?: Switch;
  unwinds?: unknown;
  command?: unknown;
  defaultRecord?: unknown;
  defaultRecordFormData?: unknown;
  refreshDataFlag?: Switch;
  refreshDataConfig?: unknown;
  mapValues?: unknown;
  excludeKeys?: string[];
  keyMapping?: Record<string, string>;
  refreshFormKey?: Switch;
  editable?: Switch;
  roleCode?: unknown;
  userOrder?: unknown;

  // Data of services

  apiConfig?: unknown;
  getDataSource?: string;
  treeRecordMap?: unknown;
  isCheck?: Switch;
  showCheckBox?: Switch;
  isHideSwitcher?: Switch;
  isSelectFirst?: Switch;
  isRefreshDataSourceWhenRootFormDataChange?: Switch;
  isAlwaysGetDataSource?: Switch;
  readonly?: Switch;

  // Lists, forms and links inside the form

  queryCode?: string;
  queryListProps?: unknown;
  saveQueryListDataToFormData?: Switch;
  noAddButton?: boolean;
  noRemoveButton?: boolean;
  wrapColumns?: string;
  showsRow?: string;
  /** Rows of an inner list can be ticked where they are only read. */
  isSelectableReadonly?: boolean;
  isEditable?: boolean;
  autoMountToFormData?: Switch;
  tabs?: unknown;
  linkButtonProps?: unknown;
  type?: string;
  function?: string;
  /** Paths of a value outside of the field. */
  refData?: string;
  target?: string;

  // Files and ratings

  fileListProps?: unknown;
  dataListProps?: unknown;
  catalogId?: string;
  identification?: unknown;
  allowType?: string;
  linkName?: string;
  doImportExcel?: string;
  targetField?: string;
  ratingCode?: string;
}

/** A processor that runs when the field changes. */
export interface LinkCalc {
  function: string;
  params?: unknown;
  target?: string;
}

export interface ButtonRecord {
  btnName?: string;
  type?: string;
  /** The operation of the screen that the button calls. */
  onClick?: string;
  showExpression?: string;
  [key: string]: unknown;
}

/** A column: its settings are laid over those of the field with the same name. */
export type ColumnSchema = Partial<FieldSchema>;

interface WatermarkConfig {
  isWatermark?: Configurable<boolean>;
  text?: string;
  width?: Configurable<number>;
  height?: Configurable<number>;
  font?: string;
  color?: string;
  rotate?: Configurable<number>;
}

export interface TableConfig {
  fixHeader?: boolean;
  fixColumn?: boolean;
  /** Number of columns that stay at each side. */
  left?: number;
  right?: number;
  tableWidth?: number | string;
  tableHeight?: number | string;
  isAutoTableWidth?: boolean;
  defaultWidth?: number | string;
  [key: string]: unknown;
}

/** A header above several columns; a text names a column. */
export type ColumnGroup = string | { key?: string; title?: string; children?: ColumnGroup[]; [key: string]: unknown };

/** The list settings: inside `content.schema` of a template, or inside `items` of an array field. */
export interface ListSchema {
  displayColumns?: Record<string, ColumnSchema>;
  exportDisplayColumns?: Record<string, ColumnSchema>;
  buttons?: ButtonRecord[];
  noAddButton?: boolean;
  noAddButtonAdv?: string;
  noRemoveButton?: boolean;
  noRemoveButtonAdv?: string;
  /** Only the value false keeps the list from querying when it opens. */
  isQueryOnInit?: Configurable<boolean>;
  /** Pages that one query brings. */
  preloadPageCount?: number;
  isFrontendPagination?: boolean;
  hidePagination?: boolean;
  mergeConfig?: { colorKey?: string; colors?: string[] };
  mergeColumns?: ColumnGroup[];
  tableConfig?: TableConfig;
  apiConfig?: {
    queryList?: {
      rowKey?: string;
      method?: string;
      url?: string;
      searchFactors?: unknown;
      dataSourceLocation?: string;
      [key: string]: unknown;
    };
    remove?: {
      confirmMessage?: string;
      urlExpression?: string;
      method?: string;
      params?: unknown;
    };
  };
  datasource?: string;
  serviceName?: string;
  collectionName?: string;
  /** The pipeline that the server runs for the list, as JSON text; its "$$:" names are bound at each query. */
  command?: string;
  totalUpFields?: string[];
  afterQuery?: PluginCall[];
  getModifySchemaCode?: string;
  isCloseModalOnSave?: Configurable<boolean>;
  popupWidth?: number | string;
  hideTitle?: boolean;
  appHasTopButton?: Configurable<boolean>;
  isUseUserDefineQuery?: Configurable<boolean>;
  userDefineQuery?: {
    freeQueryFields?: string[];
    fixedQueryFields?: [field: string, preset: { operator?: string; operationValue?: unknown }][];
    autoQueryOnDimMount?: boolean;
  };
  isHideTable?: Configurable<boolean>;
  collapseConfig?: { isCollapseTable?: boolean; collapseName?: string };
  /** A dashboard above the table. */
  component?: string;
  componentConfig?: Record<string, unknown>;
  watermarkConfig?: WatermarkConfig;
  exportPdfConfig?: { width?: Configurable<number>; fileName?: string; watermark?: WatermarkConfig };
  exportExcelConfig?: { sheetTitle?: string; fileName?: string };
  operationColumnConfig?: {
    edit?: { showExpression?: string };
    delete?: { showExpression?: string };
    emptyContent?: string;
  };
  hideOperationColumn?: boolean;
  appConfig?: { isListItemReadonly?: Configurable<boolean>; tableConfig?: TableConfig; usePcOnAddRow?: boolean };

  /** Lists inside a form. */
  single?: boolean;
  mapValues?: unknown;
  keyMapping?: Record<string, string>;
  excludeKeys?: string[];
  mapConstants?: Record<string, unknown>;
  defaultHasOneRow?: boolean;
  isButtonInPanel?: boolean;
  onRemoveConfirmMessage?: string;
  [key: string]: unknown;
}
