/*
 * Lets the user pick one or several documents of a template from a searchable table. `load` reads
 * the template's schema and then the rows; `switchCode` starts it again for another kind of
 * documents, and a change in the table repeats the query alone. All of these run through
 * `newestOnly`, which shares one counter, so just the latest request reaches the state. The choice
 * is held as keys and rows and handed to `onSelect` by the buttons. Searching happens here in the
 * browser, over the texts of the rows already read.
 */
import { SearchOutlined } from '@ant-design/icons';
import { Button, Empty, Input, Select, Spin } from 'antd';
import { Component, type ReactNode } from 'react';
import { namedTemplate } from '@/admin/templates';
import { nameFieldOf } from '@/admin/templates/fields';
import '@/admin/templates/models/sysTemplate';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import { LookUpFailure } from '@/components/lookUp';
import { StandardTable } from '@/components/table/StandardTable';
import { type ConditionsPayload, rowsOf, type SearchFactor, strict } from '@/core/documents';
import { conditionWithoutValue } from '@/core/documents/conditions';
import { findPropToValue, findPropValue, scopeOf } from '@/core/expressions';
import { checkReading } from '@/core/request';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { afterQuery, generateColumnsFromSchema, getReadonlyPage } from '@/engine';
import { transformValue } from '@/engine/columns/cellText';
import { generateDataIndexesInSchema } from '@/engine/columns/columnFields';
import type { RefData } from '@/engine/contract';
import { loadWidgets } from '@/engine/registry';
import type { AfterQuery, ListHandle, ListRow, RowKey } from '@/lists/contract';

/** What a kind of documents changes in the query. */
interface Overrides {
  serviceName?: string;
  collectionName?: string;
  command?: string;
  onlyRelease?: boolean;
  flexibleCondition?: SearchFactor[];
}

/**
 * These go into the query from the props as they are, the same for each kind of documents, and
 * take effect when the search is made by `flexibleCondition`.
 */
type Query = Partial<
  Pick<
    ConditionsPayload,
    | 'fieldFactors'
    | 'hierarchicalFactors'
    | 'requiresPermission'
    | 'sortFactors'
    | 'querySecondOrg'
    | 'shareMG'
    | 'unwinds'
  >
>;

export interface PopupListProps extends Overrides, Query {
  /** The template whose documents are offered. */
  code?: string;
  /** Several templates to switch between, each with what it changes in the query. */
  codes?: readonly (readonly [code: string, overrides?: Overrides])[];
  getSchema?: () => DocumentSchema | Promise<DocumentSchema>;
  initListData?: () => ListRow[] | undefined | Promise<ListRow[] | undefined>;
  /** What the "$" values of the command are computed from. */
  widgetData?: object;
  condition?: object;
  url?: string;
  afterQuery?: AfterQuery;
  value?: readonly RowKey[];
  /** One document is picked; otherwise several. */
  single?: boolean;
  rowKey?: string | ((row: ListRow) => RowKey);
  readonlyPage?: boolean;
  refData?: RefData;
  wrapButtons?: (buttons: ReactNode[]) => ReactNode;
  /**
   * Gets one document, or the list of the chosen ones; a document without data, or no documents, to clear the field. The
   * keys also name what was chosen before and isn't on offer.
   */
  onSelect: (picked: ListRow | ListRow[], keys: readonly RowKey[]) => void;
  onCancel: () => void;
}

/**
 * The overrides live in the state and not just in the props, because switching the kind of
 * documents replaces them.
 */
interface State extends Overrides {
  code: string;
  schema?: DocumentSchema;
  template?: TemplateRecord;
  dataSource: ListRow[];
  pagination: { props: { current: number; pageSize: number } };
  selectedRowKeys: RowKey[];
  selectedRows: ListRow[];
  selectChanged: boolean;
  /** What the rows are searched for, and how each reads. */
  sought: string;
  texts: ReadonlyMap<ListRow, string>;
  loading: boolean;
  hasFailed: boolean;
  refData: RefData;
}

/**
 * Stands for "no document" when a single one is picked; its empty form data lets the receiver read
 * fields without a check.
 */
const EMPTY: ListRow = { id: '', uniqueId: '', content: { formData: {} } };

type Props = PopupListProps & DispatchProp & { templates: Readonly<Record<string, TemplateRecord | undefined>> };

/** The documents of a template in a table, to pick from. */
class PopupListScreen extends Component<Props, State> {
  /**
   * With several templates the first one is shown, and `code` is used when there are none. Its
   * overrides come after those of the props and so win. The keys are copied from `value`, which
   * stays the caller's own list.
   */
  override state: State = {
    ...overridesOf(this.props),
    ...this.props.codes?.[0]?.[1],
    code: this.props.codes?.[0]?.[0] ?? this.props.code ?? '',
    dataSource: [],
    pagination: { props: { current: 1, pageSize: 10 } },
    selectedRowKeys: [...(this.props.value ?? [])],
    selectedRows: [],
    selectChanged: false,
    sought: '',
    texts: new Map(),
    loading: true,
    hasFailed: false,
    refData: this.props.refData ?? {},
  };

  /** Counts the loads and queries, of which only the newest counts. */
  private newest = 0;

  override componentDidMount(): void {
    void this.load();
  }

  override componentDidUpdate(_: Props, before: State): void {
    const { dataSource, sought } = this.state;
    // The texts are made when a search begins and when other rows arrive during one. Further
    // typing just filters by the texts at hand, and without a search the work is saved.
    if (sought && (dataSource !== before.dataSource || !before.sought)) this.readTexts().catch(console.error);
  }

  override componentWillUnmount(): void {
    // Makes every request under way outdated, so that no answer is put into the state after
    // unmounting.
    this.newest += 1;
  }

  /** The rows are searched as they read, by any of their columns. */
  private async readTexts(): Promise<void> {
    const { schema = {}, dataSource } = this.state;
    const fields = generateDataIndexesInSchema(schema);
    const textOf = async (row: ListRow): Promise<[ListRow, string]> => {
      const cells = fields.map((field) =>
        transformValue({ value: findPropValue(row, field.dataIndex), currentSchema: field, row, component: this }),
      );
      // One text per row, its cells parted by line breaks, so a one-line search can't match across
      // two cells. It is in lower case like the sought text.
      return [row, (await Promise.all(cells)).join('\n').toLowerCase()];
    };
    // The map is replaced as a whole and keyed by the row objects themselves, so rows of a new
    // answer have no text until they are read here.
    this.setState({ texts: new Map(await Promise.all(dataSource.map(textOf))) });
  }

  private get found(): ListRow[] {
    const { dataSource, sought, texts } = this.state;
    const text = sought.trim().toLowerCase();
    // A row whose text isn't ready yet stays in the list, or the table would be empty for a moment
    // when a search begins. A search of mere blanks shows all rows.
    return text ? dataSource.filter((row) => texts.get(row)?.includes(text) ?? true) : dataSource;
  }

  private async load(): Promise<void> {
    const { codes = [], serviceName, dispatch } = this.props;
    // The templates come first, one after the other, as the choice of kinds shows their titles.
    // The template just read is passed to `query` by hand, because the state gets it together with
    // the rows at the very end. Without a schema nothing is queried.
    await this.newestOnly(async () => {
      for (const [code] of codes) await dispatch({ type: 'sysTemplate/getTemplateByCode', code, serviceName });
      const read = await this.readSchema();
      return read && { ...read, dataSource: await this.query(read.template) };
    });
  }

  /** Takes what comes back unless something newer was asked for meanwhile. */
  private async newestOnly(ask: () => Promise<Partial<State> | undefined>): Promise<void> {
    // Raises the counter and remembers its own number. If another request starts before the answer
    // is in, the numbers differ and the answer is dropped.
    this.newest += 1;
    const own = this.newest;
    this.setState({ loading: true, hasFailed: false });
    // A failure becomes a change of the state like any other, so an outdated one is dropped by the
    // same check and `loading` ends in both cases.
    const change = await ask().catch((error: unknown): Partial<State> => {
      console.error(error);
      return { hasFailed: true };
    });
    if (own === this.newest) this.setState({ ...this.state, ...change, loading: false });
  }

  private async readSchema(): Promise<Pick<State, 'schema' | 'template'> | undefined> {
    const { getSchema, serviceName, dispatch } = this.props;
    const { code } = this.state;
    // A caller's own `getSchema` takes the place of the template. There is then no template to
    // name the collection, so `collectionName` has to come from the props or overrides, or else
    // `query` finds no rows, unless `initListData` gives them.
    const template = getSchema ? undefined : await namedTemplate(code, serviceName);
    const schema = getSchema ? await getSchema() : template?.content.schema;
    if (!schema) return undefined;
    // Both are awaited before the schema reaches the state, because the table's columns are
    // generated from it at the next drawing.
    await Promise.all([loadWidgets(schema), dispatch({ type: 'params/getSchemaParam', schema })]);
    return { schema: withColumns(schema), template };
  }

  private async query(template = this.state.template): Promise<ListRow[]> {
    const { initListData, widgetData = {}, condition, url, fieldFactors, hierarchicalFactors } = this.props;
    // Rows given by the caller replace the whole query; neither the conditions nor `afterQuery`
    // touch them.
    if (initListData) return (await initListData()) ?? [];
    // These come from the state, where the overrides of the present kind are. An override without
    // a command falls back to that of the props.
    const { command = this.props.command, flexibleCondition, onlyRelease } = this.state;
    const serviceName = this.state.serviceName ?? this.props.serviceName;
    const collectionName = this.state.collectionName ?? template?.content.collectionName;
    // As long as the customer isn't chosen, there are no contracts to choose from.
    const isOpen = conditionWithoutValue({ condition, searchFactors: flexibleCondition });
    // A command is run even if the condition still lacks a value; the other queries give no rows
    // until it is filled.
    if (!collectionName || (!command && isOpen)) return [];
    // Comes before any request, so an address that is refused here throws and ends as a failed
    // load.
    if (url) checkReading(url, 'POST');
    const ask = async (): Promise<ListRow[]> => {
      if (command) {
        // A command is asked for a single page, so at most 1000 documents are offered.
        const pagination = { current: 1, pageSize: 1000 };
        // The JSON is parsed before the "$" values are filled in, so quotes in a value can't break
        // its syntax. A malformed command throws and shows up as a failed load.
        const pipeline = findPropToValue(JSON.parse(command), scopeOf(widgetData));
        const page = await strict.getDocumentsByMongoSql({
          command: pipeline,
          serviceName,
          collectionName,
          pagination,
        });
        return rowsOf(page);
      }
      // Without search factors, `condition` itself is sent as the example that documents have to
      // match.
      if (!flexibleCondition) {
        const example = { condition: condition ?? {}, serviceName, collectionName, url };
        return onlyRelease ? strict.getReleasedDocuments<ListRow>(example) : strict.getDocuments<ListRow>(example);
      }
      const { requiresPermission, sortFactors, querySecondOrg, shareMG, unwinds } = this.props;
      const payLoad: ConditionsPayload = {
        searchFactors: flexibleCondition,
        fieldFactors,
        hierarchicalFactors,
        requiresPermission,
        sortFactors,
        collectionName,
        serviceName,
        querySecondOrg,
        shareMG,
      };
      return onlyRelease
        ? strict.getReleasedDocumentsByCondition<ListRow>({ payLoad, url })
        : strict.getDocumentsByCondition<ListRow>({ payLoad: { ...payLoad, unwinds }, url });
    };
    // The hook of the list gets this component in place of a list, as it needs no more than props
    // and state.
    return afterQuery(this as unknown as Pick<ListHandle, 'props' | 'state'>, await ask());
  }

  /** Another kind of documents: those of the former one must not be picked under its name. */
  private readonly switchCode = (code: string): void => {
    const overrides = this.props.codes?.find(([one]) => one === code)?.[1];
    // `overridesOf` names all its keys, undefined ones too, and thereby wipes what the former kind
    // had set. If A brings `onlyRelease: true` and B nothing, switching to B goes back to the
    // value of the props.
    const change = {
      code,
      ...overridesOf(this.props),
      ...overrides,
      dataSource: [],
      selectedRowKeys: [],
      selectedRows: [],
    };
    // The load waits for the callback, since it reads the code and the overrides from the state.
    this.setState({ ...this.state, ...change }, () => void this.load());
  };

  /**
   * A function of the caller comes first, then its path, then the one in the schema. Several paths
   * are joined, so values 1 and 2 give "1,2". Without a path `uniqueId` is taken, and `id` if the
   * result is null or undefined. Selection and `drawButtons` both rely on this key.
   */
  private readonly keyOf = (row: ListRow): RowKey => {
    const { rowKey } = this.props;
    if (typeof rowKey === 'function') return rowKey(row);
    const paths: unknown = rowKey ?? this.state.schema?.listSchema?.apiConfig?.queryList?.rowKey;
    if (Array.isArray(paths)) return paths.map((path) => findPropValue(row, String(path))).join(',');
    return (paths ? (findPropValue(row, String(paths)) as RowKey) : row.uniqueId) ?? row.id ?? '';
  };

  /**
   * Marks the choice as changed, which enables the select button; the keys handed in as `value`
   * alone don't.
   */
  private readonly select = (selectedRows: ListRow[], selectedRowKeys: RowKey[]): void =>
    this.setState({ selectedRows, selectedRowKeys, selectChanged: true });

  private drawButtons(): ReactNode {
    const { single, onSelect, onCancel, wrapButtons } = this.props;
    const { selectChanged, selectedRowKeys, selectedRows, dataSource } = this.state;
    // Chosen rows are added to those on show, so a choice is still found after the rows were read
    // again. Of two rows with the same key the chosen one wins, as it comes later.
    const rows = new Map([...dataSource, ...selectedRows].map((row) => [this.keyOf(row), row]));
    // Keys from `value` that have no row drop out here but are still passed to `onSelect`: with
    // the keys "1" and "9" and a row for "1" alone, one document and both keys are handed over.
    const chosen = selectedRowKeys.map((key) => rows.get(key)).filter((row) => row !== undefined);
    const buttons = [
      <Button
        key="select"
        type="primary"
        disabled={!selectChanged || !selectedRowKeys.length}
        onClick={() => onSelect(single ? (chosen[0] ?? EMPTY) : chosen, selectedRowKeys)}
      >
        {trStr('选择', 'Select')}
      </Button>,
      <Button key="clear" onClick={() => onSelect(single ? EMPTY : [], [])}>
        {trStr('清空', 'Clear')}
      </Button>,
      <Button key="cancel" onClick={onCancel}>
        {trStr('取消', 'Cancel')}
      </Button>,
    ];
    return <div className="form-picker-buttons">{wrapButtons ? wrapButtons(buttons) : buttons}</div>;
  }

  override render(): ReactNode {
    const { codes = [], single, templates } = this.props;
    const { code, schema, sought, pagination, selectedRowKeys, loading, hasFailed } = this.state;
    // On a readonly page the table has no check boxes, and a click on a row picks nothing.
    const isReadonly = getReadonlyPage(this, { schema });
    const name = schema && nameFieldOf(schema);
    return (
      <>
        {codes.length > 0 && (
          <div className="form-picker-kinds">
            {trStr('客户类型', 'Customer type')}
            <Select
              value={code}
              options={codes.map(([one]) => ({ value: one, label: trStr(templates[one]?.content.title) ?? one }))}
              onChange={this.switchCode}
            />
          </div>
        )}
        <LookUpFailure hasFailed={hasFailed} retry={() => void this.load()} />
        {schema && (
          <Input
            className="form-picker-search"
            prefix={<SearchOutlined />}
            placeholder={trStr('搜索', 'Search')}
            aria-label={trStr('搜索', 'Search')}
            allowClear
            value={sought}
            onChange={({ target }) =>
              this.setState({ sought: target.value, pagination: { props: { ...pagination.props, current: 1 } } })
            }
          />
        )}
        {schema ? (
          <StandardTable
            loading={loading}
            columns={generateColumnsFromSchema(schema, this as unknown as Pick<ListHandle, 'props' | 'state'>).map(
              (column) => ({ ...column, isFilling: column.key === name }),
            )}
            data={{
              list: this.found,
              pagination: { ...pagination.props, pageSizeOptions: [10, 20, 30, 50, 100, 200], showSizeChanger: true },
            }}
            rowKey={this.keyOf}
            checked={!isReadonly}
            single={single}
            selectedRowKeys={selectedRowKeys}
            onSelectRow={this.select}
            onRow={(row) => ({ onClick: () => !isReadonly && single && this.select([row], [this.keyOf(row)]) })}
            onChange={({ current = 1, pageSize = 10 }) => {
              // Schema and template stay as they are; just the rows are asked for again.
              this.setState({ pagination: { props: { current, pageSize } } });
              void this.newestOnly(async () => ({ dataSource: await this.query() }));
            }}
          />
        ) : loading ? (
          <Spin className="form-part-waiting" />
        ) : (
          !hasFailed && <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />
        )}
        {this.drawButtons()}
      </>
    );
  }
}

/**
 * Returns all five keys even where they are undefined, which `switchCode` relies on. Being a
 * constant below the class is no problem: the class uses it when an instance is made, after the
 * module has run.
 */
const overridesOf = ({
  serviceName,
  collectionName,
  command,
  onlyRelease,
  flexibleCondition,
}: Overrides): Overrides => ({
  serviceName,
  collectionName,
  command,
  onlyRelease,
  flexibleCondition,
});

/** Nothing can be changed from here; a template that is only a form shows all its fields. */
function withColumns(schema: DocumentSchema): DocumentSchema {
  // Columns named in the schema are kept. Otherwise each property becomes one without settings of
  // its own: properties a and b give { a: {}, b: {} }. The schema is copied and not changed, as
  // others may hold the same object.
  const { displayColumns } = schema.listSchema ?? {};
  const all = Object.fromEntries(Object.keys(schema.properties ?? {}).map((name) => [name, {}]));
  return {
    ...schema,
    listSchema: { ...schema.listSchema, displayColumns: displayColumns ?? all, hideOperationColumn: true },
  };
}

/**
 * The templates come from the store and not from the state, as `load` has them fetched by
 * dispatching; the titles of the kinds then appear by themselves.
 */
export const PopupList = connectStore(({ sysTemplate }) => ({ templates: sysTemplate.templates }))(PopupListScreen);
