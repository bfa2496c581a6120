import { PlusSquareOutlined } from '@ant-design/icons';
import { Button, Modal, Spin } from 'antd';
import { isEqual, set } from 'lodash-es';
import type { ReactNode } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { later } from '@/components/later';
import { isPhone } from '@/core/device';
import type { DocumentContent } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { sumOf } from '@/core/money';
import { tellFailure } from '@/core/request';
import { typeInto } from '@/core/typing';
import { trStr } from '@/core/utilsI18n';
import { earlierRowOf } from '@/engine/columns/cells';
import { generateDataIndexesInSchema } from '@/engine/columns/columnFields';
import type { FormPageHandle } from '@/engine/contract';
import { doMapValues } from '@/engine/mapping';
import { connectList } from './connectList';
import type {
  EmbeddedListProps,
  ListProps,
  ListRow,
  ListState,
  QueryListHandle,
  QueryListProps,
  SaveKind,
} from './contract';
import { getDefaultFormData } from './defaults';
import { columnsOf } from './view/columns';
import { ListButtons } from './view/ListButtons';
import { ListDialog } from './view/ListDialog';
import { ListRows } from './view/ListRows';
import { Opening } from './view/Opening';
import { WholeListController } from './WholeListController';

const QueryList = later(
  () => import('./QueryList'),
  () => <Spin className="list-waiting" />,
);

/** A list inside a form. Its rows belong to the form's data and are edited in their cells; on a phone, in a panel. */
class EmbeddedListScreen extends WholeListController<EmbeddedListProps> {
  /** The row that the panel has added and nobody has saved yet. */
  private addedRow?: string;
  /** The row that was added last, as long as it isn't drawn yet. */
  private newRow?: string;
  /** Whether the user goes on in the cells of that row. */
  private isTyping = false;
  private popup: QueryListHandle | null = null;
  private drawnWith?: DocumentSchema;

  /** The rows are drawn together with the form's other fields, or each change of a cell would draw the table twice. */
  static getDerivedStateFromProps(
    { initListData }: EmbeddedListProps,
    { loading, dataSource }: ListState,
  ): Partial<ListState> | null {
    return !loading && Array.isArray(initListData) && initListData !== dataSource ? { dataSource: initListData } : null;
  }

  protected get templateCode(): string {
    return this.props.code ?? '';
  }

  protected override async readTemplate() {
    this.drawnWith = this.props.getSchema();
    return { schema: this.drawnWith };
  }

  /** The page around the list has changed its template, such as the headings of its columns. */
  private followTemplate(): void {
    const schema = this.props.getSchema();
    if (this.state.loading || schema === this.drawnWith || isEqual(schema, this.drawnWith)) return;
    this.prepare().catch(tellFailure);
  }

  protected override async readRows(): Promise<ListRow[]> {
    return [];
  }

  protected override async firstQuery(): Promise<void> {
    await super.firstQuery();
    const { schema, dataSource } = this.state;
    if (!dataSource.length && !this.isReadonly && schema?.listSchema?.defaultHasOneRow === true) this.SYS_onAddRow();
    this.handOverButtons();
  }

  /** The form has other rows now: the user changed one, or a rule did. */
  override componentDidUpdate(before: ListProps, { isSelectingMode }: ListState): void {
    const { initListData, readonlyPage, rootFormData } = this.props;
    if (Array.isArray(initListData) && initListData !== before.initListData && !this.state.loading) void this.onQuery();
    if (
      readonlyPage !== before.readonlyPage ||
      rootFormData !== before.rootFormData ||
      isSelectingMode !== this.state.isSelectingMode
    )
      this.handOverButtons();
    this.showNewRow();
    this.followTemplate();
  }

  /** The panel's header draws what it was given last, so it gets the buttons anew when others may be due. */
  private handOverButtons(): void {
    if (this.isButtonInPanel && !this.state.loading) this.props.setPanelExtra?.(this.renderButtons());
  }

  /** A new row may stand on another page. Whoever adds one at a desk goes on in its first cell. */
  private showNewRow(): void {
    const { newRow: id, state } = this;
    const at = id ? state.dataSource.findIndex((row) => this.rowKey(row) === id) : -1;
    if (!id || at < 0) return;
    const { current, pageSize } = state.pagination.props;
    const page = Math.floor(at / pageSize) + 1;
    if (page !== current) {
      this.onPageChange(page, pageSize);
      return;
    }
    this.newRow = undefined;
    if (!this.isTyping) return;
    this.isTyping = false;
    typeInto(document.querySelector(`[data-row-key="${CSS.escape(id)}"] :is(input:not([type=checkbox]), textarea)`));
  }

  private get isButtonInPanel(): boolean {
    return Boolean(this.props.setPanelExtra) && this.state.schema?.listSchema?.isButtonInPanel !== false;
  }

  // ---- adding rows

  override onAdd = (): void => {
    if (this.props.onAdd) this.props.onAdd();
    else this.onAddRow();
  };

  /** Adds a row of defaults where it will stand. */
  SYS_onAddRow = (): string | undefined => {
    const { onCreate } = this.props;
    if (!onCreate) {
      console.warn('onAddRow只配置在内嵌列表的新增按钮，不能配置在QueryList中!');
      return undefined;
    }
    const id = onCreate({ formData: getDefaultFormData(this, this.state.schema ?? {}) }, true);
    this.newRow = id;
    void this.onQuery();
    return id;
  };

  onAddRow = (): string | undefined => {
    const id = this.SYS_onAddRow();
    if (!id) return id;
    if (!isPhone() || this.state.schema?.listSchema?.appConfig?.usePcOnAddRow) {
      this.isTyping = true;
      return id;
    }
    this.addedRow = id;
    this.openDialog({ id, readonlyPage: false }, trStr('新增', 'Add'));
    return id;
  };

  override onDetail = (row: ListRow): void => {
    const earlier = earlierRowOf({ list: this, row });
    const id = String(this.rowKey(row));
    const historyDocument = earlier && { id, uniqueId: id, content: earlier.content ?? { formData: earlier } };
    this.openDialog({ id, readonlyPage: true, historyDocument });
  };

  mendRow = (row: ListRow): boolean => {
    if (this.state.schema?.listSchema?.hideOperationColumn || !this.isOpenedToChange(row)) return false;
    const showMessages = (page: FormPageHandle) => page.validateForms();
    this.openDialog({ id: String(this.rowKey(row)), readonlyPage: false, onLoaded: showMessages });
    return true;
  };

  /** A row that was added in the panel and not saved goes again. */
  protected override closeDialog(): void {
    if (this.addedRow) this.props.onRemove?.([this.addedRow], true);
    this.addedRow = undefined;
    super.closeDialog();
  }

  /** The panel holds one row only, so it closes once that is in the form, unless the template keeps it open. */
  protected override afterSave(formState: object, kind?: SaveKind): void {
    this.addedRow = undefined;
    super.afterSave(formState, kind);
    if (this.state.schema?.listSchema?.isCloseModalOnSave === undefined) this.onModalCallback();
  }

  // ---- choosing documents that become rows

  onQueryListModalCallback = (): void => {
    void this.change({ queryListModalProps: { visible: false } });
    void this.onQuery();
  };

  onPopupSelect = (row?: ListRow): void => {
    const { listSchema = {} } = this.state.schema ?? {};
    const { mapValues, excludeKeys, keyMapping } = listSchema;
    const chosen = listSchema.single === false ? this.popup?.state.selectedRows : undefined;
    if (listSchema.single === false && !chosen) {
      console.error(
        '多选数据出错, 检查是否因为listSchema.single配置为false, 但实际却是单选的弹出框. 单选时single应配置为true!',
      );
    }
    for (const item of chosen ?? (row ? [row] : [])) {
      const content: DocumentContent = item.content ?? { formData: { ...item } };
      const values = { item: { ...item, content }, mapValues, excludeKeys, keyMapping } as Parameters<
        typeof doMapValues
      >[0];
      this.newRow = this.props.onCreate?.({ formData: doMapValues(values) });
    }
    this.onQueryListModalCallback();
  };

  // ---- drawing

  /** The totals that the template asks for, over the rows of the form. */
  private get sums(): ListRow | undefined {
    const { schema = {}, dataSource } = this.state;
    const names = schema.listSchema?.totalUpFields ?? [];
    const rows = dataSource.filter((row) => !row._removed);
    if (!names.length) return undefined;
    const sums: ListRow = { _sum: true };
    for (const { name, dataIndex } of generateDataIndexesInSchema(schema)) {
      if (names.includes(name))
        set(
          sums,
          dataIndex,
          sumOf(rows, (row) => findPropValue(row, dataIndex)),
        );
    }
    return sums;
  }

  renderButtons(): ReactNode {
    const { queryList } = this.state.schema?.listSchema ?? {};
    return (
      <>
        <ListButtons list={this} own={['add', 'remove']} isInside />
        {queryList && !this.isReadonly ? (
          <Button
            icon={<PlusSquareOutlined />}
            onClick={() => void this.change({ queryListModalProps: { visible: true } })}
          >
            {trStr('选择', 'Select')}
          </Button>
        ) : null}
      </>
    );
  }

  override render(): ReactNode {
    const { state } = this;
    if (state.loading) return <Opening list={this} />;
    const isEditable = !this.isReadonly && !isPhone();
    return (
      <div className="list list-inside">
        {!this.isButtonInPanel && <div className="list-head">{this.renderButtons()}</div>}
        <ListRows
          list={this}
          columns={columnsOf(this, { isEditable })}
          // Inputs of rows with equal values must not become one.
          dataSourceWithColSpanFlag={isEditable ? undefined : state.dataSourceWithColSpanFlag}
          sums={this.sums}
          onChange={this.onTableChange}
          onPageChange={this.onPageChange}
          isShort
        />
        <ListDialog list={this} />
        {this.renderPopup()}
      </div>
    );
  }

  private renderPopup(): ReactNode {
    const { schema, queryListModalProps } = this.state;
    const { queryList, single } = schema?.listSchema ?? {};
    if (!queryList) return null;
    const isMany = single === false;
    return (
      <Modal
        open={queryListModalProps?.visible ?? false}
        title={trStr('选择', 'Select')}
        width="80%"
        destroyOnHidden
        footer={isMany ? undefined : null}
        onOk={() => this.onPopupSelect()}
        onCancel={this.onQueryListModalCallback}
      >
        <QueryList
          {...(queryList as QueryListProps)}
          isQueryListPopup
          noAddButton
          noRemoveButton
          hideOperationColumn
          hideSelection={!isMany}
          isToChooseFrom={isMany}
          onPopupSelect={isMany ? undefined : this.onPopupSelect}
          ref={(popup: QueryListHandle | null) => {
            this.popup = popup;
          }}
        />
      </Modal>
    );
  }
}

export const EmbeddedList = connectList<EmbeddedListProps, EmbeddedListScreen>(EmbeddedListScreen);

export default EmbeddedList;
