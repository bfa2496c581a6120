/** The search, the pages, the totals and the removal of a list screen; `QueryList` draws it. */
import type { TableProps } from 'antd';
import { cloneDeep, isEqual, orderBy } from 'lodash-es';
import { isPhone } from '@/core/device';
import type { BusinessDocument, FormValues, SortFactor } from '@/core/documents';
import { replyAs } from '@/core/documents/replies';
import { computeSettings, evaluateRule, findPropValue, orElse } from '@/core/expressions';
import { freshKey } from '@/core/ids';
import { message } from '@/core/notices';
import { askConfigured, renewAfterFailure, tellFailure } from '@/core/request';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { createImage, mountDomWatermark, type Watermark } from '@/core/watermark';
import { afterQuery, getSchemaValue } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import { finishBeforeSave } from '@/engine/pendingWrites';
import type {
  ImportSettings,
  ListProps,
  ListRow,
  ListState,
  QueryListHandle,
  QueryListProps,
  QueryOptions,
  RowKey,
} from './contract';
import { loadDashboard } from './dashboards';
import { getDefaultFormData } from './defaults';
import { firstSet, fixedRows, ofUser, rowsOfSet } from './flexible/conditions';
import { ListController } from './ListController';
import { generateColSpanInDataSource } from './merging';
import { searchFields } from './phone/fields';
import { type Answer, questionOf, type RowsQuery, readRows } from './query/rows';
import { type ConditionRow, fixedStages, type Search, searchByRows, searchByValues, sortStages } from './query/search';

/** Rows of one request where all rows are wanted. */
const PORTION = 1000;

type ListWatermark = Watermark & { isWatermark?: unknown };

export type ShowProgress = (done: number, total: number) => void;
type Resolve = (rows: ListRow[]) => void;

export abstract class QueryListController extends ListController<QueryListProps> implements QueryListHandle {
  queryFormData: FormValues = {};
  /** The search values are other ones than those of the last query. */
  queryFormDataChanged = false;
  /** What the rows on show were searched by. What is typed since then waits for the next search. */
  protected search?: Search;
  queryFormRef?: FormPageHandle;
  userDefineQueryRef?: { conditionRows(): readonly ConditionRow[] | undefined };
  standardTableRef: { state: { hideColumnKeys: string[] } } | null = null;
  /** The element that a watermark is laid over. */
  readonly domId = `list-${freshKey()}`;

  preloadPageCount = 1;
  /** The rows of all pages that the last query brought, from `startPage` to `endPage`. */
  dataSource: ListRow[] = [];
  dataSourceWithColSpanFlag: ListRow[] = [];
  startPage = 1;
  endPage = 1;
  /** All rows are in hand, so the pager needs no query. */
  isWhole = false;
  /** The totals of the search. */
  _sumData?: ListRow;
  private sorter: SortFactor[] = [];
  /** The rows in the order in which they came. */
  private answered: ListRow[] = [];

  protected get templateCode(): string {
    return this.props.queryCode;
  }

  override get searched(): FormValues | undefined {
    return this.search?.queryFormData;
  }

  get isUseUserDefineQuery(): boolean {
    return this.setting('isUseUserDefineQuery') === true;
  }

  keepTable = (table: QueryListController['standardTableRef']): void => {
    this.standardTableRef = table;
  };

  /** A setting of the list, which may be an expression over the list. */
  setting = <T = unknown>(path: string): T | undefined =>
    getSchemaValue<T>(this, this.state.schema, `listSchema.${path}`);

  // ---- opening

  protected override async prepare(): Promise<void> {
    const { user, dispatch } = this.props;
    // Names for the ids in the cells; the list doesn't wait for them.
    if (!user?.allUserIdAndName) void dispatch({ type: 'user/getAllUserIdAndName' }).catch(console.warn);
    if (!user?.AllGroupIdAndName) void dispatch({ type: 'user/getAllGroupIdAndName' }).catch(console.warn);
    await super.prepare();
    await loadDashboard(this.state.schema?.listSchema?.component);
    this.preloadPageCount = this.state.schema?.listSchema?.preloadPageCount || 1;
    this.resetSearch();
    await this.change({
      ...searchFields(this),
      isInFlow: this.props.isInFlow === true || taskGuide().inTaskGuideWorkSpace(this),
      appHasTopButton: this.setting('appHasTopButton') === true,
      isQueryOnInit: this.setting('isQueryOnInit'),
    });
    const { isWatermark, width, height, ...watermark } = this.setting<ListWatermark>('watermarkConfig') ?? {};
    if (isWatermark !== true) return;
    const size = { ...(width && { width: Number(width) }), ...(height && { height: Number(height) }) };
    void mountDomWatermark({ idOrDom: this.domId, img: createImage({ ...watermark, ...size }), ...size });
  }

  protected override get isQueriedAtOnce(): boolean {
    return this.state.isQueryOnInit !== false;
  }

  private resetSearch(isReset = false): void {
    const { schema } = this.state;
    const { initFormData, initQueryFormData, queryFormData } = this.props;
    this.queryFormData = {
      ...(schema && getDefaultFormData(this, schema)),
      ...(typeof initFormData === 'function' ? initFormData(isReset) : initFormData),
      ...initQueryFormData,
      ...queryFormData,
    };
    this.queryFormDataChanged = false;
    this.search = undefined;
  }

  // ---- searching

  /** The search form reports each change with its data before it and the fields that changed. */
  onFormChange = (before: FormValues, changed: FormValues): void => {
    const values = { ...before, ...changed };
    // The form's first report tells what it opened with, which is no change.
    this.queryFormDataChanged ||= !isEqual(values, this.queryFormData);
    this.queryFormData = values;
    this.props.onQueryFormChange?.(before, changed, this, this);
  };

  /** The user asked for a search: it begins with the first page. */
  onSearch = async (options: QueryOptions = {}): Promise<void> => {
    const { formProps, ignoreValidteForms } = this.props;
    const { validate } = (formProps ?? {}) as { validate?: (page?: FormPageHandle) => unknown };
    try {
      const verdict = ignoreValidteForms ? undefined : await validate?.(this.queryFormRef);
      if (verdict !== undefined && verdict !== null && !verdict) return;
      this.queryFormDataChanged = true;
      // The phone's bar shows what is searched for, too.
      const values = this.isUseUserDefineQuery ? this.state.values : this.queryFormData;
      void this.change({ queryFormModalVisible: false, values });
      await this.queryForUser(options);
    } catch (error) {
      tellFailure(error);
    }
  };

  /** The screen may take a search over, for instance to refuse one that finds too much. */
  private async queryForUser(options?: QueryOptions): Promise<void> {
    const { onQuery1 = this.onQuery } = this.props;
    await onQuery1(options);
  }

  /** The phone's bar searches by the one field that is chosen there. */
  handleSearchBarClick = async (value: unknown): Promise<void> => {
    const { searchValue = '', values } = this.state;
    await this.searchFromBar({ [searchValue]: value }, { ...values, [searchValue]: value });
  };

  clearSearchBar = (): Promise<void> => this.searchFromBar({}, {});

  private async searchFromBar(queryFormData: FormValues, values: FormValues): Promise<void> {
    this.queryFormData = queryFormData;
    this.queryFormDataChanged = true;
    // The search form begins anew with what the bar asked for.
    await this.change({ values, queryFormKey: freshKey() });
    await this.queryForUser().catch(tellFailure);
  }

  onReset = async (): Promise<void> => {
    this.resetSearch(true);
    await this.clear();
    await this.onQuery({ resetFlag: true });
  };

  onResetWithData = async (): Promise<void> => {
    this.resetSearch(true);
    // Nobody has asked for rows, so that there are none says nothing.
    this.isFirstUnfilteredQuery = false;
    await afterQuery(this, []);
    await this.clear();
  };

  onSelectChange = this.select;
  onResetSelectRow = (): void => this.select([], []);

  /** How many rows a page has until the user wants others. */
  protected get firstPageSize(): number {
    return 10;
  }

  /** The rows on show are those that fit some value of the search form. */
  protected get isSearched(): boolean {
    return Object.values(this.search?.queryFormData ?? {}).some((value) => !isEmptyValue(value));
  }

  private clear(): Promise<void> {
    return this.change({
      ...this.withoutRows(),
      pagination: { props: { current: 1, pageSize: this.firstPageSize, total: 0 } },
      values: {},
      queryFormKey: freshKey(),
      queryFormModalVisible: false,
    });
  }

  /** The user's conditions as they are now, or those of the rows on show where these are only paged or exported. */
  private async searchFor({ pageFlag, exportFlag }: QueryOptions): Promise<Search> {
    if (!this.search || !(pageFlag || exportFlag)) {
      this.queryFormDataChanged = false;
      const { search: before } = this;
      this.search = await this.currentSearch();
      // What is ticked can't be seen any more. Choosers gather rows of several searches.
      if (before && !this.props.isToChooseFrom && !isEqual(before, this.search)) this.select([], []);
    }
    return this.search;
  }

  private kept?: Promise<BusinessDocument | undefined>;

  /** The first set of conditions that the user keeps: it counts from the first query on. */
  firstKeptSet(): Promise<BusinessDocument | undefined> {
    this.kept ??= firstSet(ofUser(this.props)).catch((error: unknown) => {
      this.kept = undefined;
      throw error;
    });
    return this.kept;
  }

  private async currentSearch(): Promise<Search> {
    const { queryFormData } = this;
    const { schema = {}, searchValue = '', values } = this.state;
    if (!this.isUseUserDefineQuery) return searchByValues(queryFormData, schema);
    const { whereCondition, matches } = searchByRows(
      this.userDefineQueryRef?.conditionRows() ?? rowsOfSet(await this.firstKeptSet(), fixedRows(schema)),
      schema,
    );
    // The phone's bar narrows the flexible query further.
    const typed = await searchByValues({ [searchValue]: values[searchValue] }, schema);
    return {
      queryFormData,
      whereCondition: {
        arrayObj: [...whereCondition.arrayObj, ...typed.whereCondition.arrayObj],
        mapObj: { ...whereCondition.mapObj, ...typed.whereCondition.mapObj },
      },
      matches,
    };
  }

  // ---- querying

  private stopRenewing?: () => void;

  override componentDidMount(): void {
    super.componentDidMount();
    this.stopRenewing = renewAfterFailure(this.renew);
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.stopRenewing?.();
  }

  /** What was typed into cells stays, and so does the value of a form around the list. */
  private readonly renew = async (wasLost: boolean): Promise<void> => {
    const sheet = document.getElementById(this.domId);
    const isBusy = !sheet || sheet.closest('[inert]') || sheet.querySelector('[data-unsaved]');
    if (!this.search || this.state.isQuerying || isBusy || this.props.queryListWidget) return;
    if (wasLost && !this.props.isToChooseFrom) this.select([], []);
    await this.onQuery({ pageFlag: true, renewFlag: true });
  };

  /** The rows of the former customer must not stay when the form around the list gets another one. */
  override componentDidUpdate(before: ListProps): void {
    if (before === this.props || !this.search || this.state.loading) return;
    if (this.asksOtherWith(before as QueryListProps)) finishBeforeSave(this.askAnew());
  }

  asksOtherWith = (props: QueryListProps): boolean => {
    const { search } = this;
    if (!search) return true;
    const question = (of: QueryListProps) => orElse<unknown>(undefined, () => questionOf(this, of, search));
    return !isEqual(question(props), question(this.props));
  };

  private async askAnew(): Promise<void> {
    const { props } = this.state.pagination;
    this.props.onOtherQuestion?.();
    this.select([], []);
    await this.change({ ...this.withoutRows(), pagination: { props: { ...props, current: 1, total: 0 } } });
    await this.onQuery({ pageFlag: true, otherQuestionFlag: true });
  }

  onQuery = async (options: QueryOptions = {}): Promise<void> => {
    if (options.exportFlag) {
      await this.change({ dataSourceExport: await this.collectRows() });
      return;
    }
    const { current, pageSize } = this.state.pagination.props;
    const page = this.queryFormDataChanged && !options.pageFlag ? 1 : current;
    await this.ask(
      async (isNewest) => {
        const search = await this.searchFor(options);
        const answerFor = async (wanted: number): Promise<Answer> => {
          const found = await this.readBlock(search, wanted, pageSize, options);
          if (!isNewest()) return found;
          const isFiltered = search.whereCondition.arrayObj.length > 0;
          return { ...found, rows: await this.completeRows(found.rows, found.page, isFiltered) };
        };
        const answer = await answerFor(page);
        const total = Number(answer.page.totalElements ?? answer.rows.length);
        const last = Math.max(Math.ceil(total / pageSize), 1);
        // The last rows of the last page were removed: the page before it is the last one now.
        return page > last && isNewest() ? { ...(await answerFor(last)), shown: last } : { ...answer, shown: page };
      },
      (answer) => this.take(answer, answer.shown, pageSize),
      options,
    );
    options.resolveDataSource?.(this.state.dataSource);
  };

  /** The page with those that come along, or all rows where the template wants them in hand. */
  private readBlock(search: Search, page: number, pageSize: number, options: QueryOptions): Promise<Answer> {
    const { isFrontendPagination, hidePagination } = this.state.schema?.listSchema ?? {};
    if (isFrontendPagination || hidePagination) return this.readAll(search, options);
    const pager = { current: firstOfBlock(page, this.preloadPageCount), pageSize };
    return this.read(search, pager, this.preloadPageCount, options);
  }

  private async read(
    search: Search,
    pager: RowsQuery['pager'],
    preloadPageCount: number,
    options: QueryOptions,
  ): Promise<Answer> {
    const { schema = {} } = this.state;
    const fixed = fixedStages(this.props);
    if (!fixed) return { rows: [], page: { totalElements: 0 }, isWhole: true };
    const order = this.sorter.length ? this.sorter : (this.props.sortFactors ?? []);
    return readRows({
      list: this,
      schema,
      serviceName: this.serviceName,
      search,
      stages: [...fixed, ...sortStages(order)],
      pager,
      preloadPageCount,
      options,
    });
  }

  /** Every row of the search, in portions that neither server nor page feel. */
  private async readAll(search: Search, options: QueryOptions, show?: ShowProgress): Promise<Answer> {
    const first = await this.read(search, { current: 1, pageSize: PORTION }, 1, options);
    if (first.isWhole) return first;
    const rows = [...first.rows];
    const total = Number(first.page.totalElements ?? rows.length);
    for (let current = 2; rows.length < total; current += 1) {
      show?.(rows.length, total);
      const next = await this.read(search, { current, pageSize: PORTION }, 1, options);
      if (!next.rows.length) break;
      rows.push(...next.rows);
    }
    return { ...first, rows, isWhole: true };
  }

  /** All rows of the search as the list shows them, for exports. */
  async collectRows(show?: ShowProgress): Promise<ListRow[]> {
    if (this.isWhole) return this.dataSource;
    const options = { exportFlag: true };
    const { rows, page } = await this.readAll(await this.searchFor(options), options, show);
    return this.completeRows(rows, { ...page, isExport: true }, true);
  }

  private take(answer: Answer, page: number, pageSize: number): Partial<ListState> {
    this.isWhole = answer.isWhole ?? false;
    this.answered = answer.rows;
    this.dataSource = this.isWhole ? this.inOrder(answer.rows) : answer.rows;
    this.startPage = firstOfBlock(page, this.preloadPageCount);
    this.endPage = this.startPage + this.preloadPageCount - 1;
    this._sumData = answer.sums;
    const total = this.isWhole ? answer.rows.length : Number(answer.page.totalElements ?? answer.rows.length);
    const pagination = { props: { current: page, pageSize, total } };
    this.dataSourceWithColSpanFlag = this.marked(this.dataSource, pageSize);
    return { pagination, ...this.rowsOfPage(page, pageSize) };
  }

  protected override withoutRows(): Partial<ListState> {
    this.isWhole = false;
    // No page is in hand now, not even those beside the one that failed.
    this.endPage = 0;
    this.dataSource = [];
    this.answered = [];
    this._sumData = undefined;
    return super.withoutRows();
  }

  protected override renewRows(renew: (rows: ListRow[]) => ListRow[]): Partial<ListState> {
    this.answered = renew(this.answered);
    this.dataSource = renew(this.dataSource);
    this.dataSourceWithColSpanFlag = renew(this.dataSourceWithColSpanFlag);
    return super.renewRows(renew);
  }

  private marked(dataSource: ListRow[], pageSize: number): ListRow[] {
    const { schema = {} } = this.state;
    const { hidePagination } = schema.listSchema ?? {};
    return generateColSpanInDataSource({ dataSource, schema, hidePagination, pagination: { pageSize } });
  }

  /** Rows that are all in hand stay together, and the table shows its page of them. */
  private rowsOfPage(page: number, pageSize: number): Pick<ListState, 'dataSource' | 'dataSourceWithColSpanFlag'> {
    const from = ((page - 1) % this.preloadPageCount) * pageSize;
    const cut = (rows: ListRow[]) => (this.isWhole ? rows : rows.slice(from, from + pageSize));
    return { dataSource: cut(this.dataSource), dataSourceWithColSpanFlag: cut(this.dataSourceWithColSpanFlag) };
  }

  /** Marks the rows on show anew, after a screen has changed them. */
  updateDataSourceWithColSpanFlag = (): Promise<void> => {
    const { dataSource, pagination } = this.state;
    return this.change({ dataSourceWithColSpanFlag: this.marked(dataSource, pagination.props.pageSize) });
  };

  // ---- paging and order

  onPageChange = async (current: number, pageSize: number, resolve?: Resolve): Promise<void> => {
    const { props } = this.state.pagination;
    const isOtherSize = pageSize !== props.pageSize;
    const page = isOtherSize ? 1 : current;
    await this.change({ pagination: { props: { ...props, current: page, pageSize } } });
    const isInBlock = !isOtherSize && page >= this.startPage && page <= this.endPage && this.preloadPageCount > 1;
    // The answer to a query that is on its way would turn the page back.
    if (this.state.isQuerying || !(this.isWhole || isInBlock))
      return this.onQuery({ pageFlag: true, paginationFlag: true, resolveDataSource: resolve });
    if (isOtherSize) this.dataSourceWithColSpanFlag = this.marked(this.dataSource, pageSize);
    await this.change(this.rowsOfPage(page, pageSize));
    const from = (page - 1) * pageSize;
    resolve?.(this.isWhole ? this.dataSource.slice(from, from + pageSize) : this.state.dataSource);
  };

  onTableChange: TableProps<ListRow>['onChange'] = (pager, _filters, sorter, { action }) => {
    const { current = 1, pageSize = 10 } = pager;
    if (action !== 'sort') {
      void this.onPageChange(current, pageSize);
      return;
    }
    this.sorter = [sorter].flat().flatMap(({ field, order }) => {
      return order ? [{ field: [[field].flat().join('.')], direction: order }] : [];
    });
    void this.sortRows();
  };

  /** Rows that are all in hand are ordered here, others by the server; either way the first page comes. */
  private async sortRows(): Promise<void> {
    const { pageSize, total } = this.state.pagination.props;
    const pagination = { props: { current: 1, pageSize, total } };
    if (!this.isWhole) {
      await this.change({ pagination });
      await this.onQuery({ pageFlag: true });
      return;
    }
    this.dataSource = this.inOrder(this.answered);
    this.dataSourceWithColSpanFlag = this.marked(this.dataSource, pageSize);
    await this.change({ pagination, ...this.rowsOfPage(1, pageSize) });
  }

  private inOrder(rows: ListRow[]): ListRow[] {
    const [by] = this.sorter;
    if (!by) return rows;
    return orderBy(rows, (row) => findPropValue(row, by.field[0] ?? ''), by.direction === 'descend' ? 'desc' : 'asc');
  }

  protected override readonly completeText = ['完成！', 'Completed!'] as const;

  override get operations(): Record<string, () => unknown> {
    // A screen's own export may end in the list's, which it calls itself.
    const onExport = () => (this.props.onMyExport ? this.props.onMyExport() : this.onExport());
    return {
      ...super.operations,
      // Not waited for: a busy button would keep the user from searching for something else meanwhile.
      onQuery: () => void this.onSearch(),
      // Some templates name the screen's part of the search; it is checked and begins with the first page all the same.
      ...(this.props.onQuery1 && { onQuery1: () => void this.onSearch() }),
      onReset: this.onReset,
      onResetWithData: this.onResetWithData,
      onResetSelectRow: this.onResetSelectRow,
      onExport,
      onExportAsync: onExport,
      onExportHugeExcel: onExport,
      onExportHugeExcel_V2: onExport,
      onExportJson: this.onExportJson,
      onExportPdf: this.onExportPdf,
      doImportExcel: this.importWorkbook,
    };
  }

  // ---- workbooks and other files

  onExport = async (): Promise<void> => {
    if (isPhone()) message.warning(trStr('请在PC端操作.', 'Please operate on the PC side.'));
    else await (await operations()).exportWorkbook(this);
  };
  onExportAsync = (): Promise<void> => this.onExport();
  onExportHugeExcel = (): Promise<void> => this.onExport();
  onExportHugeExcel_V2 = (): Promise<void> => this.onExport();
  onExportJson = async (): Promise<void> => (await operations()).exportJson(this);
  onExportPdf = async (): Promise<void> => (await operations()).exportPdf(this);

  /** Lets the user choose a workbook and hands its rows to the screen, or to the list's own import. */
  importWorkbook = async (): Promise<void> =>
    (await import('./import/operations')).importWorkbook(this).catch(tellFailure);

  doImportExcel = async (_file: File, rows: FormValues[], settings?: ImportSettings): Promise<void> =>
    (await import('./import/operations')).importRows(this, rows, settings);

  // ---- removing rows

  /** Rows of several pages may be gone, so the first page comes. */
  override removeSelectedRows = (keys?: unknown): Promise<void> => this.removeRows(this.chosenKeys(keys), 1);

  /** Asks, then removes; the page stays. */
  remove = (keys: RowKey[]): void => {
    const said = this.state.schema?.listSchema?.apiConfig?.remove?.confirmMessage;
    this.askToRemove(keys, said || trStr('确定要删除吗?', 'Delete this?'), () => this.removeRows(keys));
  };

  protected override async deleteRows(keys: RowKey[]): Promise<void> {
    const isElsewhere = this.state.schema?.listSchema?.datasource === 'mysql_url';
    await (isElsewhere ? this.removeDataInMySql(keys) : super.deleteRows(keys));
  }

  /** Removes rows through the address in the template. Without an address nothing is sent. */
  removeDataInMySql = async (ids: RowKey[]): Promise<void> => {
    const { props, state } = this;
    const { schema } = state;
    const { urlExpression = '', method = 'POST', params } = schema?.listSchema?.apiConfig?.remove ?? {};
    const values = computeSettings(recordIn(params), this);
    const url = orElse<unknown>('', () =>
      evaluateRule(urlExpression, { props, state, ids, schema, params: values, method }),
    );
    if (!url || typeof url !== 'string') {
      throw new Error(
        trStr('删除地址配置有误，未删除任何数据', 'The address for deleting is faulty; nothing was deleted'),
      );
    }
    replyAs('done', await askConfigured(url, method, values as object));
  };
}

/** Writing files needs libraries that a list does well without. */
const operations = () => import('./export/operations');

const firstOfBlock = (page: number, pages: number): number => Math.floor((page - 1) / pages) * pages + 1;

/** Settings may be a record or its JSON text; a text that is none stays as it is. */
function recordIn(params: unknown): unknown {
  if (typeof params !== 'string') return cloneDeep(params);
  return orElse<unknown>(params, () => JSON.parse(params) as unknown);
}
