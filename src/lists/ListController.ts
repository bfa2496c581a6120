/** What every list does, whatever it looks like; the lists themselves only say where their rows are and draw them. */
import { cloneDeep, isEqual, pick, uniqBy } from 'lodash-es';
import { Component } from 'react';
import type { ParamsState } from '@/admin/params/models/params';
import { demandTemplate } from '@/admin/templates';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import { askToDelete } from '@/components/askToDelete';
import { isPhone } from '@/core/device';
import { type FormValues, type Manner, strict } from '@/core/documents';
import { findPropValue, getFunction, getValue, orElse, scopeOf } from '@/core/expressions';
import { freshKey } from '@/core/ids';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { openTab } from '@/core/routing/navigation';
import type { Dispatch } from '@/core/store';
import { taskGuide } from '@/core/taskGuide';
import { trField, trSaveSuccess, trStr } from '@/core/utilsI18n';
import {
  accessTo,
  afterQuery,
  getReadonlyPage,
  getSchemaValue,
  type RowsForm,
  SELECTION,
  updateCellValue,
} from '@/engine';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { loadWidgets } from '@/engine/registry';
import { getRefData } from '@/engine/rules/refData';
import type { UserModelState } from '@/user';
import { follow } from './columnHelpers';
import type {
  ListHandle,
  ListProps,
  ListRow,
  ListState,
  PageRecord,
  QueryListProps,
  QueryOptions,
  RowKey,
  SaveKind,
} from './contract';
import { recordNameOf } from './recordName';
import { columnsOf } from './view/columns';

/** What the connection to the store adds to the properties of a list. */
interface StoreProps {
  user: UserModelState;
  currentUser: UserModelState['currentUser'];
  params: ParamsState;
  dispatch: Dispatch;
}

/** Buttons of a template that don't care which rows are ticked. */
const OF_ALL_ROWS = /^(on(Add|Complete|Export|Query|Reset)|doImport)/;

export const startState = (): ListState => ({
  loading: true,
  refData: {},
  dataSource: [],
  selectedRowKeys: [],
  selectedRows: [],
  pagination: { props: { current: 1, pageSize: 10, total: 0 } },
  modalProps: { visible: false, title: '', key: '' },
  sysDocumentEditProps: { key: freshKey(), id: '', readonlyPage: false },
  isSelectingMode: false,
  isQuerying: false,
  tableLoading: false,
  isInFlow: false,
  appHasTopButton: false,
  isQueryOnInit: true,
  dataSourceWithColSpanFlag: [],
  dataSourceExport: [],
  queryFormKey: freshKey(),
  queryFormModalVisible: false,
  buttonDisplay: 'flex',
  pickerVisible: false,
  values: {},
});

export abstract class ListController<P extends ListProps = ListProps>
  extends Component<P & StoreProps, ListState>
  implements ListHandle<P>
{
  override state = startState();
  editFormRef?: FormPageHandle;
  /** Stands around the rows whose cells are inputs. */
  rowsForm: RowsForm | null = null;
  /** The template's own query, before a screen put another one in its place. */
  storedCommand: unknown;
  private isGone = false;
  private newestQuery = 0;

  /** Code of the template that describes the rows. */
  protected abstract get templateCode(): string;
  /** Asks for the rows and shows them. */
  abstract onQuery(options?: QueryOptions): Promise<void>;

  get wrappedInstance(): this {
    return this;
  }

  get serviceName(): string {
    return this.props.serviceName || 'archive';
  }

  get isReadonly(): boolean {
    return getReadonlyPage(this, { schema: this.state.schema });
  }

  /** The search values of the rows on show, where there is a search. */
  get searched(): FormValues | undefined {
    return undefined;
  }

  /** Whether there is a form that a row opens in. */
  get hasForm(): boolean {
    const { code, recordPath, getSchema } = this.props;
    const { getModifySchemaCode, hideOperationColumn } = this.state.schema?.listSchema ?? {};
    // A list that is the form of its rows, too, says by its operations whether they open.
    const isForm = code && !(code === this.state.template?.uniqueCode && hideOperationColumn);
    return Boolean(isForm || recordPath || getSchema || getModifySchemaCode);
  }

  /** Whether rows can be ticked. */
  get hasSelection(): boolean {
    const { hideSelection, noRemoveButton } = this.props;
    if (hideSelection !== 'unused') return !hideSelection;
    const { buttons = [], listSchema = {} } = this.state.schema ?? {};
    const canRemove = !noRemoveButton && !listSchema.noRemoveButton && !this.isReadonly;
    const all = [...buttons, ...(listSchema.buttons ?? [])];
    return canRemove || all.some(({ onClick }) => onClick && !OF_ALL_ROWS.test(onClick));
  }

  /** What the list hands on to the forms that it opens. */
  get taskGuideProps(): TaskGuideProps {
    const { taskGuideContextId, taskGuideData, taskGuideFlag, onFrush } = this.props;
    return { taskGuideContextId, taskGuideData, taskGuideFlag, onFrush };
  }

  rowKey = (row: ListRow): RowKey => {
    const path = this.state.schema?.listSchema?.apiConfig?.queryList?.rowKey ?? 'uniqueId';
    return (findPropValue(row, path) as RowKey | undefined) || row.uniqueId || row.id || JSON.stringify(row);
  };

  // ---- opening

  private opening?: Promise<void>;

  override componentDidMount(): void {
    this.isGone = false;
    this.opening = this.open();
  }

  /** A list whose rows belong to something else now asks anew. */
  protected followCondition(before: FormValues | undefined, now: FormValues | undefined): void {
    if (before === now || isEqual(before, now) || this.state.loading) return;
    const { props } = this.state.pagination;
    this.select([], []);
    void this.change({ pagination: { props: { ...props, current: 1 } } }).then(() => this.onQuery({ pageFlag: true }));
  }

  override componentWillUnmount(): void {
    this.isGone = true;
  }

  /** Reads what the list is drawn from, then its first rows. The page offers it again after a failure. */
  open = async (): Promise<void> => {
    await this.change({ loading: true, failure: undefined });
    try {
      await this.prepare();
    } catch (error) {
      await this.change({ failure: asError(error) });
      return;
    }
    await this.change({ loading: false, isQuerying: this.isQueriedAtOnce });
    // A dialog can be closed before its list knows what to ask for.
    if (this.isQueriedAtOnce && !this.isGone) await this.firstQuery();
  };

  protected get isQueriedAtOnce(): boolean {
    return true;
  }

  protected async prepare(): Promise<void> {
    const { template, schema } = await this.readTemplate();
    const [params, refData] = await Promise.all([
      this.props.dispatch({ type: 'params/getSchemaParam', schema }),
      getRefData(schema, this.props, { schemaCode: this.templateCode }),
      loadWidgets(schema),
    ]);
    await this.change({ template, schema, params, refData: refData ?? {} });
  }

  protected async readTemplate(): Promise<{ template?: TemplateRecord; schema: DocumentSchema }> {
    const found = await demandTemplate(this.templateCode, this.props.serviceName);
    this.storedCommand = found.content.schema.listSchema?.command;
    const template = (await this.props.wrapSchema?.(cloneDeep(found))) ?? found;
    return { template, schema: template.content.schema };
  }

  protected async firstQuery(): Promise<void> {
    await this.onQuery({ didMountFlag: true });
  }

  // ---- asking and showing

  /** Resolves once the state holds the change; a list that has left the page takes nothing more. */
  change(change: Partial<ListState>): Promise<void> {
    if (this.isGone) return Promise.resolve();
    return new Promise((resolve) => this.setState(change as ListState, resolve));
  }

  /**
   * Runs a query whose answer is dropped when a newer one has started. A failure stays on the page until the next.
   * `read` can ask whether it still counts before it does more than reading.
   */
  protected async ask<T>(
    read: (isNewest: () => boolean) => Promise<T>,
    show: (answer: T) => Partial<ListState>,
    { renewFlag }: QueryOptions = {},
  ): Promise<void> {
    this.newestQuery += 1;
    const query = this.newestQuery;
    const isNewest = () => query === this.newestQuery;
    let outcome: Partial<ListState>;
    try {
      // The question leaves before the page draws that it waits.
      const answering = read(isNewest);
      void this.change({ isQuerying: true });
      const answer = await answering;
      if (!isNewest()) return;
      outcome = { failure: undefined, ...show(answer) };
    } catch (error) {
      if (!isNewest()) return;
      outcome = renewFlag ? {} : { failure: asError(error), ...this.withoutRows() };
    }
    await this.change({ ...outcome, isQuerying: false });
    this.renewSelection();
  }

  /** Selected rows are totalled and handed on, so they must not stay as they were before a change. */
  private renewSelection(): void {
    const { dataSource, selectedRows } = this.state;
    const rows = new Map(dataSource.map((row) => [this.rowKey(row), row]));
    if (selectedRows.some((row) => rows.has(this.rowKey(row))))
      void this.change({ selectedRows: selectedRows.map((row) => rows.get(this.rowKey(row)) ?? row) });
  }

  /** After a failure, rows of an earlier question would pass for the answer to this one. */
  protected withoutRows(): Partial<ListState> {
    return { dataSource: [], dataSourceWithColSpanFlag: [] };
  }

  isFirstUnfilteredQuery = false;
  private hadUnfilteredQuery = false;

  /**
   * The rows after the functions that the template names and the one that the screen gave. These may write documents or
   * a form's value, so rows that nobody will see don't come here.
   */
  protected completeRows(rows: ListRow[], page?: PageRecord, isFiltered = false): Promise<ListRow[]> {
    this.isFirstUnfilteredQuery = !this.hadUnfilteredQuery && !isFiltered;
    this.hadUnfilteredQuery ||= !isFiltered;
    return afterQuery(this, rows, page);
  }

  /** Keeps the selection and tells the screen. */
  select = (selectedRows: ListRow[], selectedRowKeys: RowKey[]): void => {
    void this.change({ selectedRows, selectedRowKeys });
    this.tellSelection(selectedRows, selectedRowKeys);
  };

  protected tellSelection(rows: ListRow[], keys: RowKey[]): void {
    const { onSelectChange } = this.props as Pick<QueryListProps, 'onSelectChange'>;
    onSelectChange?.(rows, keys);
  }

  isSelectable = (row: ListRow): boolean => row.disabled !== true && !this.props.getCheckboxProps?.(row).disabled;

  /** Selects the row, or no longer. */
  toggleRow = (row: ListRow): void => {
    if (!this.isSelectable(row)) return;
    const key = this.rowKey(row);
    const others = this.state.selectedRows.filter((one) => this.rowKey(one) !== key);
    const isSelected = others.length < this.state.selectedRows.length;
    const rows = isSelected ? others : [...(this.props.single ? [] : others), row];
    this.select(rows, rows.map(this.rowKey));
  };

  private isReadonlyItem(row: ListRow): boolean {
    const { props, state } = this;
    return (
      getSchemaValue(
        { props, state, listItem: row, listComponent: this },
        this.state.schema?.listSchema,
        'appConfig.isListItemReadonly',
      ) === true
    );
  }

  /** Whether a tap on the row opens it for changes. */
  isOpenedToChange = (row: ListRow): boolean =>
    !this.isReadonlyItem(row) && accessTo(row, this.state.schema ?? {}, this) === 'edit';

  /** A tap on a row opens it, in the way that the screen, the template or the page allow. */
  onClickTableItem = (row: ListRow, index: number): void => {
    const { props, state } = this;
    const { listSchema } = state.schema ?? {};
    if (props.onClickTableItem) props.onClickTableItem(row, index);
    else if (!this.hasForm) {
      if (props.onPopupSelect) this.pick(row);
      else if (props.link) follow(row, props.link, this);
      else this.showRest(row, index);
    } else if (this.isReadonlyItem(row)) this.onDetail(row);
    else if (!listSchema?.hideOperationColumn && !props.hideOperationColumn) {
      if (this.isOpenedToChange(row)) this.onModify(row);
      else this.onDetail(row);
    } else {
      // Such rows are there to be picked, or only to be read: a card doesn't show all of them.
      this.pick(row, () => this.onDetail(row));
    }
  };

  /** A row that opens nowhere still has more to say than a card can hold. */
  protected showRest(_row: ListRow, _index: number): void {}

  /** As the link in the row does it, which the screen may have guarded. */
  private pick(row: ListRow, otherwise?: () => unknown): void {
    const column = columnsOf(this, {}).find(({ key }) => key === SELECTION);
    void Promise.resolve(column?.pick ? column.pick(row) : otherwise?.()).catch(tellFailure);
  }

  changeSelectingMode = (isSelectingMode: boolean): void => {
    void this.change({ isSelectingMode });
    if (!isSelectingMode) this.select([], []);
  };

  /** What the template's buttons find under these names. Each asks the screen where that wants a say. */
  get operations(): Record<string, () => unknown> {
    return {
      onQuery: () => this.onQuery(),
      onAdd: () => this.onAdd(),
      onRemove: () => this.onRemove(),
      onModify: () => {
        const [selected] = this.state.selectedRows;
        if (selected) this.onModify(selected);
        else this.askToSelect(trStr('请选择要修改的数据', 'Please select what to change'));
      },
      ...(this.props.onComplete && !this.isReadonly && { onComplete: () => this.props.onComplete?.(this) }),
    };
  }

  /** The cards of a phone have no boxes to tick until rows are being selected. */
  private askToSelect(what: string): void {
    message.info(what);
    if (isPhone() && this.hasSelection) this.changeSelectingMode(true);
  }

  // ---- the dialog that holds a row's form

  onAdd = (formCode?: unknown): void => {
    const code = typeof formCode === 'string' ? formCode : undefined;
    if (this.props.onAdd) this.props.onAdd(code);
    else this.openDialog({ id: '', readonlyPage: false, code: code ?? this.props.code });
  };

  onModify = (row: ListRow): void =>
    this.openDialog({ id: String(this.rowKey(row)), readonlyPage: false, code: this.formCodeOf(row), record: row });

  onDetail = (row: ListRow): void =>
    this.openDialog({
      id: row.id || row.uniqueId || '',
      readonlyPage: true,
      code: this.formCodeOf(row),
      record: row,
      commitId: row.commitId,
    });

  protected openDialog(form: Omit<ListState['sysDocumentEditProps'], 'key'>, what = titleOf(form)): void {
    const { recordPath } = this.props;
    if (recordPath) {
      const { id, readonlyPage } = form;
      openTab(recordPath, { id: id || undefined, readonlyPage: readonlyPage || undefined });
      return;
    }
    const { title } = this.state.template?.content ?? {};
    void this.change({
      modalProps: { visible: true, title: title ? trField(title, undefined) : what, key: freshKey() },
      sysDocumentEditProps: { ...form, key: freshKey() },
    });
  }

  onModalCallback = (): void => this.closeDialog();

  protected closeDialog(): void {
    void this.change({
      modalProps: { ...this.state.modalProps, visible: false, key: freshKey() },
      sysDocumentEditProps: { ...this.state.sysDocumentEditProps, key: freshKey() },
    });
    void this.onQuery({ pageFlag: true });
  }

  /** The dialog's form has stored its document. */
  onSaved = (formState: object, kind?: SaveKind): void => this.afterSave(formState, kind);

  protected afterSave(formState: object, kind?: SaveKind): void {
    if (kind === 'release') message.success(trStr('发布成功!', 'Released!'));
    this.props.onDataCreate?.(formState, kind);
    this.props.onChange?.(this.state.dataSource, this, kind, formState);
    if (getSchemaValue(this, this.state.schema, 'listSchema.isCloseModalOnSave') === true) this.onModalCallback();
  }

  /** A template may choose the form by the row: with a function, or with an expression that sees the row. */
  private formCodeOf(row: ListRow): string | undefined {
    const { code } = this.props;
    const choice = this.state.schema?.listSchema?.getModifySchemaCode;
    if (!choice) return code;
    const scope = scopeOf({ props: this.props, state: this.state, row });
    const choose = getFunction(choice, scope);
    const answer = choose ? choose(row) : orElse<unknown>(undefined, () => getValue(choice, scope));
    return typeof answer === 'string' && answer ? answer : code;
  }

  // ---- removing rows

  /** Buttons hand over whatever a click brings; only a list names rows. */
  protected chosenKeys = (keys: unknown): RowKey[] =>
    Array.isArray(keys) ? (keys as RowKey[]) : this.state.selectedRowKeys;

  onRemove = (keys?: unknown): void => {
    const chosen = this.chosenKeys(keys);
    if (this.props.hasOwnRemoval && this.props.onRemove) {
      void this.props.onRemove(chosen);
      return;
    }
    if (!chosen.length) {
      this.askToSelect(trStr('请选择要删除的数据', 'Please select what to delete'));
      return;
    }
    const said =
      getSchemaValue(this, this.state.schema, 'listSchema.apiConfig.remove.confirmMessage') ??
      getSchemaValue(this, this.state.schema, 'listSchema.onRemoveConfirmMessage');
    const question = said && typeof said === 'string' ? said : undefined;
    this.askToRemove(chosen, question, () => this.removeSelectedRows(chosen));
  };

  protected askToRemove(keys: readonly RowKey[], question: string | undefined, remove: () => Promise<void>): void {
    const { schema = {}, selectedRows, dataSource } = this.state;
    const rows = uniqBy([...selectedRows, ...dataSource], this.rowKey);
    const named = rows.filter((row) => keys.includes(this.rowKey(row))).map((row) => recordNameOf(row, schema, rows));
    // Of rows on other pages only their number may be known.
    const records = [...named, ...keys.slice(named.length).map(() => ({ name: '' }))];
    void askToDelete(records, question, () => remove().catch(tellFailure));
  }

  removeSelectedRows = (keys?: unknown): Promise<void> => this.removeRows(this.chosenKeys(keys));

  /** Removes the rows, then shows this page, or the one that was open. */
  protected async removeRows(keys: RowKey[], page?: number): Promise<void> {
    if (keys.length) {
      if (this.props.onRemove) await this.props.onRemove(keys);
      else await this.deleteRows(keys);
      this.select([], []);
    }
    const { props } = this.state.pagination;
    if (page) await this.change({ pagination: { props: { ...props, current: page } } });
    await this.onQuery({ pageFlag: true });
    this.props.onChange?.(this.state.dataSource, this);
  }

  protected async deleteRows(keys: RowKey[], how?: Manner): Promise<void> {
    const { collectionName = '' } = this.state.template?.content ?? {};
    await strict.deleteDocuments({ ids: keys.map(String), serviceName: this.serviceName, collectionName }, how);
  }

  // ---- rows that are edited in the list

  /** A cell was changed: the list shows, and later saves, the row as it is now. */
  onCellChanged = (before: ListRow, after: ListRow): Promise<void> => this.change(this.withChanged([[before, after]]));

  private withChanged(changes: readonly (readonly [before: ListRow, after: ListRow])[]): Partial<ListState> {
    const identity = ({ id, uniqueId }: ListRow) => `${id} ${uniqueId}`;
    const changed = new Map(changes.map(([before, after]) => [identity(before), after]));
    return this.renewRows((rows) =>
      rows.map((row) => {
        const after = changed.get(identity(row));
        return after ? { ...row, ...pick(after, 'content', 'revision', '_stored') } : row;
      }),
    );
  }

  protected renewRows(renew: (rows: ListRow[]) => ListRow[]): Partial<ListState> {
    const { dataSource, dataSourceWithColSpanFlag, selectedRows } = this.state;
    return {
      dataSource: renew(dataSource),
      dataSourceWithColSpanFlag: renew(dataSourceWithColSpanFlag),
      selectedRows: renew(selectedRows),
    };
  }

  validateList = async (): Promise<string[] | undefined> => {
    await finishPendingWrites();
    if (this.props.ignoreValidteForms) return undefined;
    await this.opening;
    return this.checkRows();
  };

  countWrong = (): number => this.rowsForm?.countWrong() ?? 0;

  /** The messages of the first drawn row that has any. */
  protected async checkRows(): Promise<string[] | undefined> {
    return this.rowsForm?.validate(this.state.dataSource);
  }

  /** Whether a row isn't right; the user hears why. */
  private async tellWhatIsWrong(): Promise<boolean> {
    const wrong = (await this.validateList()) ?? [];
    for (const text of wrong) message.error(text);
    return wrong.length > 0;
  }

  /** The list's own save, as buttons call it. */
  saveHandler = async (): Promise<boolean> => {
    if (await this.tellWhatIsWrong()) return false;
    await this.storeRows();
    message.success(trSaveSuccess());
    return true;
  };
  onSaveList = this.saveHandler;

  saveAllRows = async (): Promise<void> => {
    if (!(await this.validateList())?.length) await this.storeRows();
  };

  private async storeRows(): Promise<void> {
    const stored: [ListRow, ListRow][] = [];
    await this.change({ tableLoading: true });
    try {
      for (const row of this.state.dataSource)
        stored.push([row, await updateCellValue({ component: this, row, newRow: row })]);
    } finally {
      // What was typed meanwhile is newer.
      const unchanged = stored.filter(([row]) => this.state.dataSource.includes(row));
      await this.change({ tableLoading: false, ...this.withChanged(unchanged) });
    }
  }

  protected readonly completeText: readonly [string, string] = ['业务单元完成！', 'Business unit completed!'];

  completeListUnit = async (): Promise<boolean> => {
    if (await this.tellWhatIsWrong()) {
      await taskGuide().startBusinessUnit(this);
      return false;
    }
    await taskGuide().completeBusinessUnit(this);
    message.success(trStr(...this.completeText));
    return true;
  };
}

/** Rows inside a form have no template, and so no title, of their own. */
function titleOf({ id, readonlyPage }: Pick<ListState['sysDocumentEditProps'], 'id' | 'readonlyPage'>): string {
  if (readonlyPage) return trStr('查看', 'View');
  return id ? trStr('编辑', 'Edit') : trStr('新增', 'Add');
}

const asError = (error: unknown): Error => (error instanceof Error ? error : new Error(String(error)));
