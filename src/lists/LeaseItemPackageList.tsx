/*
 * Draws the rows of a list as pressable cards and keeps the choice that the change and delete
 * buttons act on. The base class drives the reading: readTemplate supplies the schema, readRows
 * then asks for the documents, and completeRows finishes them and may choose the first. The choice
 * lives in the inherited selectedRows and selectedRowKeys. A press on a card and the automatic
 * choice both go through onSelectChange, which also tells the screen. Deleting looks up the lease
 * items of the chosen packages first, so that both are handed over as steps of one run.
 */
import { DeleteOutlined, EditOutlined, PlusOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import type { ReactNode } from 'react';
import { ReadFailure } from '@/components/ReadFailure';
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { type Step, writeInSteps } from '@/core/steps';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import { Debugger } from '@/engine/Debugger';
import { connectList } from './connectList';
import type { ListColumn, ListProps, ListRow, PackageListProps, RowKey, WrapColumns } from './contract';
import { documentsOf } from './query/documents';
import { columnsOf } from './view/columns';
import { ListDialog } from './view/ListDialog';
import { Opening } from './view/Opening';
import { WholeListController } from './WholeListController';

const ITEMS = { serviceName: 'assets', collectionName: 'assets_lease_item' };

/** A selectable list of cards: packages of lease items, and other documents that are chosen one at a time. */
class LeaseItemPackageListScreen extends WholeListController<PackageListProps> {
  static readonly displayName = 'LeaseItemPackageList';

  override componentDidUpdate(before: ListProps): void {
    // An equal condition in a new object changes nothing; a different one clears the choice, goes
    // back to page 1 and asks again.
    this.followCondition((before as PackageListProps).condition, this.props.condition);
  }

  protected get templateCode(): string {
    return this.props.code ?? '';
  }

  /** The dialog's form page. */
  get editRef() {
    return this.editFormRef;
  }

  protected override async readTemplate() {
    const { getSchema } = this.props;
    // With a schema from the screen no template is returned, so state.template stays undefined and
    // collectionName falls back to an empty string.
    return getSchema ? { schema: getSchema() } : super.readTemplate();
  }

  protected override async readRows(): Promise<ListRow[]> {
    const { condition, onlyRelease } = this.props;
    // The collection comes from the template in the state, so this must run after prepare, which
    // open awaits before the first query.
    const place = { serviceName: this.serviceName, collectionName: this.collectionName };
    return documentsOf({ list: this, ...place, condition, onlyRelease });
  }

  private get collectionName(): string {
    return this.state.template?.content.collectionName ?? '';
  }

  protected override async completeRows(rows: ListRow[]): Promise<ListRow[]> {
    const all = (await super.completeRows(rows)).map((row) => ({ ...row, data: row.content?.formData }));
    // These rows are new copies that the state doesn't hold yet, so they are passed along instead
    // of being read from dataSource.
    if (this.props.choosesFirst) this.chooseFirst(all);
    return all;
  }

  // ---- choosing

  /** Choosing the chosen row again leaves none. Here the keys come first. */
  onSelectChange = (keys: RowKey[], rows: ListRow[]): void => {
    // The keys are compared as joined text, so their order counts: with 'a' chosen, a press on
    // card 'a' gives 'a' again and clears the choice, while 'b' replaces it.
    const isSame = keys.length > 0 && keys.join() === this.state.selectedRowKeys.join();
    this.select(isSame ? [] : rows, isSame ? [] : keys);
  };

  private chooseFirst(rows: ListRow[]): void {
    const [first] = rows;
    const { selectedRowKeys: chosen } = this.state;
    // A choice that is still among the rows survives a new query. The check is also needed because
    // onSelectChange toggles: choosing the first row again would clear it. With 'b' chosen, rows a
    // and b change nothing, but rows a and c choose a.
    if (first && !rows.some((row) => chosen.includes(this.rowKey(row)))) {
      this.onSelectChange([this.rowKey(first)], [first]);
    }
  }

  /**
   * The base class hands over the rows first; screens of this list expect the keys first.
   */
  protected override tellSelection(rows: ListRow[], keys: RowKey[]): void {
    this.props.onSelectChange?.(keys, rows);
  }

  // ---- removing

  override onRemove = (): void => {
    const { selectedRowKeys: keys } = this.state;
    const { disableConfirmRemove, onRemove } = this.props;
    if (!keys.length) message.info(trStr('请选择要删除的数据', 'Please select what to delete'));
    else if (disableConfirmRemove && onRemove) void this.removeRows(keys).catch(tellFailure);
    else this.askToRemove(keys, undefined, () => this.removeRows(keys));
  };

  /** Packages go together with their items. */
  protected override async deleteRows(keys: RowKey[]): Promise<void> {
    // The items are found by the packages' keys, so this happens before anything is deleted.
    const items = await strict.getDocumentsByCondition<BusinessDocument>({
      payLoad: { ...ITEMS, searchFactors: whereForm({ leasePackageId: keys }, 'in') },
    });
    const ids = items.map(({ id }) => id);
    const packages: Step = { name: trStr('租赁物包', 'packages'), write: (how) => super.deleteRows(keys, how) };
    const contents: Step = {
      name: trStr('租赁物', 'lease items'),
      write: (how) => strict.deleteDocuments({ ...ITEMS, ids }, how),
    };
    // Packages p1 and p2 with items i1 and i2 give two steps, items ahead of packages; without
    // items the packages are the single step.
    await writeInSteps(ids.length ? [contents, packages] : [packages]);
  }

  /** The first package stays, and packages go only within a task, unless the screen lifts these rules. */
  private get isRemovable(): boolean {
    const { isDisableFirstCardNotRemovable, isDisableRemovableOnlyInTaskguide } = this.props;
    const [first] = this.state.dataSource;
    // First means the position in the rows on show, not the order of choosing. Without rows this
    // is undefined and forbids nothing.
    const isFirst = first && this.state.selectedRowKeys.includes(this.rowKey(first));
    return (
      (isDisableFirstCardNotRemovable || !isFirst) &&
      Boolean(isDisableRemovableOnlyInTaskguide || taskGuide().inTaskGuideWorkSpace(this))
    );
  }

  // ---- drawing

  override render(): ReactNode {
    const { state } = this;
    const { dataSource, failure, loading, selectedRows } = state;
    if (loading) return <Opening list={this} />;
    // A failed opening leaves loading set and is left to Opening above, so this shows failed
    // queries, and a retry asks for the rows without preparing again.
    if (failure) return <ReadFailure failure={failure} retry={() => void this.onQuery()} />;
    const columns = this.columns();
    const [chosen] = selectedRows;
    return (
      <div className="package-list">
        <Debugger component={this} />
        {dataSource.map((row, index) => (
          <PackageCard
            key={this.rowKey(row)}
            columns={columns}
            row={row}
            index={index}
            isChosen={state.selectedRowKeys.includes(this.rowKey(row))}
            onChoose={() => this.onSelectChange([this.rowKey(row)], [row])}
          />
        ))}
        {!this.isReadonly && (
          <>
            <Button type="dashed" icon={<PlusOutlined />} onClick={() => this.onAdd()}>
              {trStr('新增', 'Add')}
            </Button>
            {chosen && action(trStr('修改', 'Change'), <EditOutlined />, () => this.onModify(chosen))}
            {chosen && this.isRemovable && action(trStr('删除', 'Delete'), <DeleteOutlined />, this.onRemove)}
          </>
        )}
        <ListDialog list={this} />
      </div>
    );
  }

  private columns(): ListColumn[] {
    const { schema } = this.state;
    const wrapColumns = this.props.refData?.wrapColumns as WrapColumns | undefined;
    const columns = columnsOf(this, {}).filter(({ dataIndex }) => dataIndex);
    // The screen may replace the columns; if it returns null or undefined, the list's own stay,
    // but an empty array counts as an answer.
    return (schema && wrapColumns?.(columns, { schema, component: this })) ?? columns;
  }
}

const action = (title: string, icon: ReactNode, run: () => void) => (
  <Button type="text" icon={icon} title={title} aria-label={title} onClick={run} />
);

interface CardProps {
  columns: readonly ListColumn[];
  row: ListRow;
  index: number;
  isChosen: boolean;
  onChoose: () => void;
}

/**
 * The first column becomes the heading and the next two the small lines: of columns a to e, a card
 * shows a, b and c.
 */
const PackageCard = ({ columns: [title, ...more], row, index, isChosen, onChoose }: CardProps) => {
  const content = (column: ListColumn | undefined) => {
    const value = column?.dataIndex ? findPropValue(row, column.dataIndex) : undefined;
    // A column's own render also gets missing values; without one, null and undefined become empty
    // text, while 0 stays '0'.
    return column?.render ? column.render(value, row, index) : String(value ?? '');
  };
  return (
    <button type="button" className="package-card" aria-pressed={isChosen} onClick={onChoose}>
      <b>{content(title)}</b>
      {more.slice(0, 2).map((column) => (
        <small key={column.key}>{content(column)}</small>
      ))}
    </button>
  );
};

export const LeaseItemPackageList = connectList<PackageListProps, LeaseItemPackageListScreen>(
  LeaseItemPackageListScreen,
);

export default LeaseItemPackageList;
