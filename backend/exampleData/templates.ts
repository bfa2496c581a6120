/**
 * Short forms for the templates of the example data:
 *
 *   const POLICY: FieldRow[] = [['policyNo', '保单号', 'Policy no.', 'InputWidget', { must: true }], …];
 *   const TITLE = ['保单', 'Policy'] as const;
 *   export const examples = [
 *     template('insurancePolicy', TITLE, 'insurance_policy', form(POLICY), { serviceName: 'contract' }),
 *     template('insurancePolicyQuery', TITLE, 'insurance_policy', list(POLICY, { search: ['policyNo'] })),
 *   ];
 *
 * The English of a title is written once: where it stands already, as in the menu, the Chinese text is enough.
 */
import type { TemplateText } from '@backend/office/making';
import { type Title, text } from '@backend/server/texts';
import { omit } from 'lodash-es';
import type {
  ButtonRecord,
  DocumentSchema,
  FieldSchema,
  ListSchema,
  RuleRecord,
  UiConfig,
} from '@/admin/templates/types';
import type { ChartRoot } from '@/components/charts/elements';

interface TemplateOptions {
  /** The service whose documents it draws. */
  serviceName?: string;
  /** A value of the parameter type `SchemaCategory`. */
  category?: string;
}

/** A template as it is stored. Of its options, the category can be given alone. */
export const template = (
  uniqueCode: string,
  title: Title | string,
  collectionName: string,
  schema: DocumentSchema,
  options: string | TemplateOptions = {},
) => {
  const { serviceName = 'archive', category = 'customer' } =
    typeof options === 'string' ? { category: options } : options;
  return { uniqueCode, content: { title: text(title), serviceName, collectionName, category, schema } };
};

/**
 * The text of an office document: office/wordFiles.ts says how it is written, office/scope.ts what is filled in. `form` is
 * the form of the records that fill it, `lists` are documents that refer to them.
 */
export const officeTemplate = (
  uniqueCode: string,
  title: Title | string,
  content: string,
  filled: { form: string } & Pick<TemplateText, 'lists' | 'isFixed'>,
) => ({
  uniqueCode,
  content: {
    title: text(title),
    serviceName: 'archive',
    collectionName: '',
    category: 'pageofficeJSON',
    schema: {},
    text: content,
    ...filled,
  },
});

interface FieldOptions extends UiConfig {
  /** These two belong to the field itself, not to its widget. */
  rules?: RuleRecord[];
  must?: boolean;
}

export type FieldRow = readonly [
  name: string,
  chinese: string,
  english: string,
  widget?: string,
  options?: FieldOptions,
  /** Further keywords of the field, such as its `enum`, or a `type` that the widget doesn't tell. */
  more?: Partial<FieldSchema>,
];

const TYPES: Record<string, FieldSchema['type']> = {
  InputNumberWidget: 'number',
  CheckboxesParamWidget: 'array',
  CheckboxWidget: 'boolean',
};

export interface FieldSet {
  properties: Record<string, FieldSchema>;
  required: string[];
}

/** The fields of one group of one section, in the order in which they stand. */
export function fields(
  rows: readonly FieldRow[],
  { section, group }: { section?: Title | string; group?: Title | string } = {},
): FieldSet {
  const place = { ...(section && { section: text(section) }), ...(group && { group: text(group) }) };
  const properties: FieldSet['properties'] = {};
  const required: string[] = [];
  for (const [name, description, enName, widgetName = 'InputWidget', options = {}, more] of rows) {
    const { rules, must, ...uiConfig } = options;
    if (must) required.push(name);
    properties[name] = {
      type: TYPES[widgetName] ?? 'string',
      description,
      enName,
      ...place,
      ...more,
      uiSchema: { uiWidget: { widgetName, uiConfig }, ...(rules && { rules }) },
    };
  }
  return { properties, required };
}

/** Several groups as one schema, numbered through. */
export function together(...sets: readonly FieldSet[]): FieldSet {
  const entries = sets.flatMap(({ properties }) => Object.entries(properties));
  return {
    properties: Object.fromEntries(entries.map(([name, field], at) => [name, { ...field, orderNum: at + 1 }])),
    required: sets.flatMap(({ required }) => required),
  };
}

/** Lists of rows, each under its own name as a heading. */
export const titledLists = (...lists: readonly FieldRow[]): FieldSet =>
  together(...lists.map((list) => fields([list], { group: [list[1], list[2]] })));

/** A field whose value is a list of rows, shown as a table with a form for each row. */
export function innerList(
  name: string,
  chinese: string,
  english: string,
  rows: readonly FieldRow[],
  options?: FieldOptions,
  listSchema?: ListSchema,
): FieldRow {
  const displayColumns = Object.fromEntries(rows.map(([column]) => [column, {}]));
  const items: FieldSchema = {
    type: 'object',
    ...together(fields(rows)),
    listSchema: { displayColumns, ...listSchema },
  };
  return [name, chinese, english, 'SysDocumentListWidget', { colspan: 12, ...options }, { type: 'array', items }];
}

/** The same for rows that are there: none are added or removed, and all stand in the table. */
export const givenRows = (
  name: string,
  chinese: string,
  english: string,
  rows: readonly FieldRow[],
  options?: FieldOptions,
): FieldRow =>
  innerList(
    name,
    chinese,
    english,
    rows,
    { noAddButton: true, noRemoveButton: true, ...options },
    { hideOperationColumn: true, hidePagination: true },
  );

export const SAVE: ButtonRecord = {
  btnName: '保存',
  enName: 'Save',
  type: 'primary',
  onClick: 'saveHandler',
  showExpression: '!props.readonlyPage',
};
export const LATER: ButtonRecord = {
  btnName: '暂存',
  enName: 'Save for later',
  onClick: 'saveButNotValidHandler',
  showExpression: '!props.readonlyPage',
};
export const SEARCH: ButtonRecord = { btnName: '查询', enName: 'Search', type: 'primary', onClick: 'onQuery' };
export const RESET: ButtonRecord = { btnName: '重置', enName: 'Reset', onClick: 'onReset' };
export const EXPORT: ButtonRecord = { btnName: '导出', enName: 'Export', onClick: 'onExport' };
export const ADD: ButtonRecord = { btnName: '新增', enName: 'Add', type: 'primary', onClick: 'onAdd' };

/** Hands what was chosen or filled in to the screen, which goes on with it. */
export const START: ButtonRecord = {
  btnName: '发起流程',
  enName: 'Start the process',
  type: 'primary',
  onClick: 'onSelectFinish',
};

/** A form with a button that saves it. */
export const form = (rows: readonly FieldRow[], buttons: ButtonRecord[] = [SAVE]): DocumentSchema => ({
  type: 'object',
  ...together(fields(rows)),
  buttons,
});

interface ListOptions extends ListSchema {
  /** The fields of the search form; dates are searched by period there. */
  search: readonly string[];
  searchButtons?: ButtonRecord[];
}

/** A list template holds search form and columns in one. What isn't searched by is hidden in the form, not in the list. */
export function list(rows: readonly FieldRow[], options: ListOptions): DocumentSchema {
  const { search, searchButtons = [SEARCH, RESET, EXPORT], ...listSchema } = options;
  const missing = search.find((name) => !rows.some(([column]) => column === name));
  if (missing) throw new Error(`a list is searched by "${missing}", which is none of its fields`);
  const columns = rows.map(([name, , , widgetName = 'InputWidget']) => {
    return [name, { uiSchema: { uiWidget: { widgetName, uiConfig: { showExpression: 'true' } } } }] as const;
  });
  // A phone's bar takes texts and codes; other fields are searched by in a dialog.
  const isBarEnough = rows.every(([name, , , widget = '']) => {
    return !search.includes(name) || ['InputWidget', 'SelectParamWidget'].includes(widget);
  });
  // What nobody changes in the form is searched by all the same.
  const searched = rows.map(([name, chinese, english, widget, { disabled: _, ...config } = {}, more]): FieldRow => {
    const showExpression = String(search.includes(name));
    // A day that is no condition says as of when the rows are.
    const isPeriod = widget === 'DateWidget' && !listSchema.isUseUserDefineQuery && !config.isNoCondition;
    return [name, chinese, english, isPeriod ? 'DateRangeWidget' : widget, { ...config, showExpression }, more];
  });
  return {
    type: 'object',
    properties: together(fields(searched)).properties,
    buttons: searchButtons,
    listSchema: { displayColumns: Object.fromEntries(columns), appHasTopButton: !isBarEnough, ...listSchema },
  };
}

/** The fields of a form for the list of its documents: what a new one begins with is nothing to search by. */
export const withoutDefaults = (rows: readonly FieldRow[]): FieldRow[] =>
  rows.map(([name, chinese, english, widget, options, more]) => {
    return [name, chinese, english, widget, omit(options, 'defaultValue'), more];
  });

/** A list with several sets of columns. It opens with the first; its screen shows the others in turn. */
export function withColumns(schema: DocumentSchema, ...sets: readonly (readonly string[])[]): DocumentSchema {
  const { displayColumns = {} } = schema.listSchema ?? {};
  const shown = sets.map((names, at) => [
    `displayColumns${at || ''}`,
    Object.fromEntries(names.map((name) => [name, displayColumns[name] ?? {}])),
  ]);
  return { ...schema, listSchema: { ...schema.listSchema, ...Object.fromEntries(shown) } };
}

/** What is only asked for needs no column. */
export const without = (schema: DocumentSchema, ...asked: string[]): DocumentSchema => ({
  ...schema,
  listSchema: { ...schema.listSchema, displayColumns: omit(schema.listSchema?.displayColumns, asked) },
});

/** One template for the documents that belong to a record: the columns of their list, and the form that opens a row. */
export const sublist = (rows: readonly FieldRow[], listSchema?: ListSchema): DocumentSchema => ({
  ...form(rows),
  listSchema: {
    displayColumns: Object.fromEntries(rows.map(([name]) => [name, {}])),
    isCloseModalOnSave: true,
    ...listSchema,
  },
});

type Settings = Readonly<Record<string, string>>;

/**
 * Names the form of a record and, in their order, what belongs to it; `relatedFieldName` is the field that holds the
 * record's id. `RecordPage` draws its tabs from that.
 */
export function relation(
  uniqueCode: string,
  title: Title | string,
  main: Settings,
  children: readonly (readonly [code: string, title: Title | string, settings: Settings])[],
) {
  const valued = (settings: Settings): FieldSchema => ({
    type: 'object',
    properties: Object.fromEntries(Object.entries(settings).map(([name, description]) => [name, { description }])),
  });
  const entries = children.map(([code, name, settings], at) => {
    return [code, { ...valued({ order: String(at + 1), ...settings }), description: text(name) }] as const;
  });
  const properties = { mainCode: valued(main), children: { type: 'object', properties: Object.fromEntries(entries) } };
  return template(uniqueCode, title, '', { type: 'object', properties } as DocumentSchema);
}

export const amount = { precision: 2 };

/** Room for some sentences, as wide as the form. */
export const wide = { colspan: 12, maxLength: 1000 };

/** For columns in which neighbours with the same value stay cells of their own; a list joins them otherwise. */
export const apart: UiConfig = { mergePrediction: '$:false' };

/** A column with this field of the rows. Those of the server's own queries hold their values at the top. */
export const at = (fieldLocation: string, width?: number) => ({ fieldLocation, width, ...apart });

export const shown = (name: string, chinese: string, english: string, width = 110): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  at(name, width),
];

export const money = (name: string, chinese: string, english: string, width = 140): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, ...at(name, width) },
];

/** Numbers of days, terms or things. */
export const count = (name: string, chinese: string, english: string, width = 90): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 0, ...at(name, width) },
];

/** Fields that are red while the days in one of them are above 0. */
export const late = (lateBy: string, ...rows: readonly FieldRow[]): FieldRow[] =>
  rows.map(([name, chinese, english, widget, options, more]) => {
    return [name, chinese, english, widget, { ...options, lateBy }, more];
  });

export const YES_OR_NO = { enum: ['1', '0'], enumNames: ['是', '否'] };

type ChartQuery = Required<Pick<ListSchema, 'collectionName'>> & {
  serviceName?: string;
  /** The values that the stored query takes: "$$:whereCondition" is what the list around the chart is searched for. */
  command?: object;
};

/** A chart with the query that finds its rows; `components/charts/elements.ts` says what may stand in it. */
export const chart = (
  uniqueCode: string,
  title: Title,
  { serviceName = 'archive', collectionName, command = {} }: ChartQuery,
  bizchartSchema: ChartRoot,
) => {
  const listSchema: ListSchema = {
    datasource: 'mongodb',
    serviceName,
    collectionName,
    command: JSON.stringify(command),
    apiConfig: { queryList: { dataSourceLocation: 'content' } },
  };
  const schema = { type: 'object', listSchema, bizchartSchema } as const;
  return template(uniqueCode, title, collectionName, schema, { serviceName, category: 'payment' });
};
