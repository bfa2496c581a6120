import { Spin, Table, type TableProps } from 'antd';
import { omit, toPath } from 'lodash-es';
import { Component, type CSSProperties, createRef, type HTMLAttributes, type ReactNode } from 'react';
import type { TableConfig } from '@/admin/templates/types';
import type { ListColumn, ListRow, RowKey } from '@/lists/contract';
import { Debugger } from '../Debugger';
import { arrangeColumns, endingInside, fitTexts } from './layout';
import { createRowUniqueKeyGetter, type RowKeyRule } from './rowKey';
import { SumsRow, withRoomFor } from './SumsRow';
import { sameBesidesFunctions } from './sameBesidesFunctions';
import { mergeSelectedRows } from './selection';
import { TableAlert } from './TableAlert';
import { TotalText } from './TotalPagination';
import { TransposedTable } from './TransposedTable';
import './table.css';

export { operation } from './operation';
export { createRowUniqueKeyGetter } from './rowKey';
export { initTotalList } from './selection';

type KitProps<R> = TableProps<R>;
type RowEvents<R> = (row: R, index?: number) => HTMLAttributes<HTMLElement>;

export interface StandardTableProps<R extends object = ListRow> {
  columns: ListColumn<R>[];
  data?: { list?: R[]; pagination?: KitProps<R>['pagination'] };
  /** Rows that carry merge marks, drawn in place of those of `data`. */
  dataSourceWithColSpanFlag?: R[];
  /** "key" when absent. */
  rowKey?: RowKeyRule<R>;
  /** Rows can be selected; what is selected stays while the user pages. */
  checked?: boolean;
  single?: boolean;
  getCheckboxProps?: (row: R) => { disabled?: boolean };
  /** An empty list drops the selection. */
  selectedRows?: readonly R[];
  /** For owners that hold the selection themselves; `selectedRows` are its rows then. */
  selectedRowKeys?: RowKey[];
  onSelectRow?: (rows: R[], keys: RowKey[]) => void;
  onChange?: KitProps<R>['onChange'];
  onAppRow?: RowEvents<R>;
  onRow?: RowEvents<R>;
  /** The bar above the table appears only when this is false or null. */
  hideTableAlert?: boolean | null;
  /** Columns that are hidden at first. */
  hideColumnKeys?: string[];
  hidePagination?: boolean;
  /** Draws the records as columns. */
  transposed?: boolean;
  appConfig?: { tableConfig?: TableConfig };
  components?: KitProps<R>['components'];
  /** Rows with `children` are a tree. */
  expandable?: KitProps<R>['expandable'];
  loading?: boolean;
  /** The first rows are still on their way: bars stand in their place. */
  isComing?: boolean;
  /** Totals, shown as a row below the others. */
  sums?: R;
  /** Whatever else the cells show: when one of these is replaced, the table is drawn again. */
  drawnFrom?: readonly unknown[];
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
}

interface StandardTableState<R> {
  selectedRowKeys: RowKey[];
  selectedRows: readonly R[];
  given: ListColumn<R>[];
  /** The working copy, with the widths that the user gave them. */
  columns: ListColumn<R>[];
  hideColumnKeys: string[];
  isSelectAll: boolean;
}

/** The table of all list screens: a selection that survives paging, totals of it, columns that can be hidden and resized. */
export class StandardTable<R extends object = ListRow> extends Component<StandardTableProps<R>, StandardTableState<R>> {
  static readonly displayName = 'StandardTable';

  override state: StandardTableState<R> = {
    selectedRowKeys: [],
    selectedRows: [],
    given: this.props.columns,
    columns: this.props.columns,
    hideColumnKeys: this.props.hideColumnKeys ?? [],
    isSelectAll: false,
  };

  private readonly components = this.props.components;
  private readonly place = createRef<HTMLDivElement>();

  static getDerivedStateFromProps<R extends object>(
    { columns, selectedRows, selectedRowKeys }: StandardTableProps<R>,
    state: StandardTableState<R>,
  ): Partial<StandardTableState<R>> {
    return {
      ...(selectedRowKeys && { selectedRowKeys, selectedRows: selectedRows ?? state.selectedRows }),
      ...(selectedRows?.length === 0 && { selectedRowKeys: [], selectedRows: [] }),
      ...(columns !== state.given && { given: columns, columns: withWidths(columns, state.columns) }),
    };
  }

  /** What was drawn last. It stays while only the waiting sign comes or goes: hundreds of rows take their time. */
  private drawn?: ReactNode;
  /** The drawing whose long texts have got the room that there is. */
  private fitted?: ReactNode;
  /** Only the selection or widths are other ones than in the last drawing, so that the cells can stay. */
  private areCellsSame = false;

  override shouldComponentUpdate(props: StandardTableProps<R>, state: StandardTableState<R>): boolean {
    const { drawnFrom, loading, ...shown } = this.props;
    const { drawnFrom: next, loading: isLoading, ...nextShown } = props;
    const isFromSame = !next?.some((source, at) => source !== drawnFrom?.[at]);
    const isSame = isFromSame && sameBesidesFunctions([shown, this.state], [nextShown, state]);
    if (!isSame) {
      // A drawing that nobody has seen yet may have changed more.
      this.areCellsSame =
        Boolean(this.drawn) && isFromSame && sameBesidesFunctions(withoutSelection(shown), withoutSelection(nextShown));
      this.drawn = undefined;
    }
    return !isSame || loading !== isLoading;
  }

  override componentDidMount(): void {
    this.fit();
  }

  override componentDidUpdate(): void {
    this.fit();
  }

  /** Only other texts are measured: a tick or the waiting sign changes none. */
  private fit(): void {
    if (this.fitted === this.drawn || this.areCellsSame || this.props.isComing) return;
    this.fitted = this.drawn;
    if (this.place.current) fitTexts(this.place.current);
  }

  private get rowKey(): RowKeyRule<R> {
    return this.props.rowKey ?? 'key';
  }

  handleRowSelectChange = (keys: RowKey[], rows: readonly R[]): void => {
    const selectedRows = mergeSelectedRows(this.state.selectedRows, rows, keys, this.rowKey);
    this.props.onSelectRow?.(selectedRows, keys);
    this.setState({ selectedRowKeys: keys, selectedRows });
  };

  /** Another page, or another order, begins with its first row. */
  handleTableChange: KitProps<R>['onChange'] = (...change) => {
    this.place.current?.querySelector('.ant-table-content')?.scrollTo({ top: 0 });
    this.props.onChange?.(...change);
  };

  cleanSelectedKeys = (): void => this.handleRowSelectChange([], []);

  toggleHideColumn = (key: string): void =>
    this.setState(({ hideColumnKeys }) => ({
      hideColumnKeys: hideColumnKeys.includes(key)
        ? hideColumnKeys.filter((hidden) => hidden !== key)
        : [...hideColumnKeys, key],
      isSelectAll: true,
    }));

  /** The first entry of the column menu hides all columns, then shows them all. */
  toggleAllColumns = (): void =>
    this.setState(({ columns, isSelectAll }) => ({
      hideColumnKeys: isSelectAll ? [] : columns.map(({ key }) => key),
      isSelectAll: !isSelectAll,
    }));

  handleResize =
    (key: string) =>
    (_: unknown, { size }: { size: { width: number } }): void =>
      this.setState(({ given, columns }) => ({
        columns: columns.map((column, at) =>
          column.key === key ? withWidth(given[at] ?? column, size.width) : column,
        ),
      }));

  override render() {
    this.drawn ??= this.draw();
    return (
      <>
        <Debugger component={this} />
        <Spin spinning={Boolean(this.props.loading) && !this.props.isComing} delay={150}>
          {this.drawn}
        </Spin>
      </>
    );
  }

  private draw(): ReactNode {
    const { checked, data, dataSourceWithColSpanFlag, hidePagination, hideTableAlert, transposed } = this.props;
    const { appConfig, empty, isComing, onAppRow, onRow, sums } = this.props;
    const { given, columns, hideColumnKeys } = this.state;
    const isResized = columns.some(({ width }, at) => width !== given[at]?.width);
    const { listSchema } = columns.find(({ rootSchema }) => rootSchema)?.rootSchema ?? {};
    const layout = arrangeColumns({
      columns: columns.filter(({ key }) => !hideColumnKeys.includes(key)),
      tableConfig: appConfig?.tableConfig ?? listSchema?.tableConfig ?? {},
      hasColumnGroups: Boolean(listSchema?.mergeColumns),
      resize: this.handleResize,
    });
    const shown = sums ? withRoomFor(sums, layout.columns) : layout.columns;
    const { areCellsSame } = this;
    const toKit = (column: ListColumn<R>) => forKit(column, areCellsSame);
    const keyOf = createRowUniqueKeyGetter(this.rowKey);
    const Kit = transposed ? TransposedTable<R> : Table<R>;
    return (
      <div
        ref={this.place}
        className={isResized ? 'standard-table standard-table-resized' : 'standard-table'}
        onPointerOverCapture={tellWhatIsCutOff}
      >
        {(hideTableAlert === false || hideTableAlert === null) && <TableAlert table={this} checked={checked} />}
        <Kit
          bordered
          size="small"
          rowKey={(row) => keyOf(row)}
          {...(isComing
            ? { dataSource: COMING as R[], columns: shown.map(asBars), rowKey: 'key' }
            : { dataSource: dataSourceWithColSpanFlag ?? data?.list ?? [], columns: shown.map(toKit) })}
          scroll={layout.scroll}
          styles={SCROLLING}
          pagination={
            !hidePagination &&
            !isComing && {
              showSizeChanger: true,
              showQuickJumper: true,
              showTotal: TotalText,
              ...data?.pagination,
            }
          }
          components={this.components}
          expandable={this.props.expandable}
          onRow={onAppRow ?? onRow}
          onChange={this.handleTableChange}
          rowSelection={checked ? { ...this.createSelectionColumn(), ...(isComing && NOT_YET) } : undefined}
          summary={sums && (() => <SumsRow columns={shown} sums={sums} isSelectable={checked} />)}
          locale={empty ? { emptyText: empty } : undefined}
        />
      </div>
    );
  }

  private createSelectionColumn(): KitProps<R>['rowSelection'] {
    const { single, getCheckboxProps } = this.props;
    return {
      type: single ? 'radio' : 'checkbox',
      selectedRowKeys: this.state.selectedRowKeys,
      preserveSelectedRowKeys: true,
      fixed: true,
      columnWidth: 40,
      getCheckboxProps,
      onChange: (keys, rows) => this.handleRowSelectChange(keys as RowKey[], rows.filter(Boolean)),
    };
  }
}

/**
 * Columns that don't fit move under those at the sides. The kit's own scrolling would draw all rows twice to measure
 * them.
 */
const SCROLLING = { content: { overflowX: 'auto', overflowY: 'auto' } } as const;

/** Cells stay on one line; the pointer over a text that doesn't fit shows all of it. */
function tellWhatIsCutOff({ target }: { target: EventTarget }): void {
  const cell = target instanceof Element && target.closest('td');
  if (!cell || cell.title) return;
  const places = [cell, ...cell.querySelectorAll('button, button > span')];
  if (places.some((place) => place.scrollWidth > place.clientWidth)) cell.title = cell.textContent ?? '';
}

const UNIMPORTANT = new Set(['width', 'onCell', 'render', 'rootSchema']);
const substance = (column: object) => Object.entries(column).filter(([key]) => !UNIMPORTANT.has(key));

/** The user's widths stay as long as the columns are the same in substance. */
function withWidths<R>(given: ListColumn<R>[], working: ListColumn<R>[]): ListColumn<R>[] {
  if (!sameBesidesFunctions(given.map(substance), working.map(substance))) return given;
  return given.map((column, at) => withWidth(column, working[at]?.width));
}

/** Cells are as wide as their column at most, also when the user has widened it. */
function withWidth<R>(column: ListColumn<R>, width: ListColumn['width']): ListColumn<R> {
  const { onCell } = column;
  if (width === column.width || !onCell) return { ...column, width };
  const onWideCell: typeof onCell = (row, index) => {
    const cell = onCell(row, index);
    return { ...cell, style: { ...cell.style, maxWidth: width } };
  };
  return { ...column, width, onCell: onWideCell, isFilling: false, isGrowing: false };
}

/** Without a width of its own a column gets what is left; its texts must not ask for more. */
const filling = <R,>({ onCell }: Pick<ListColumn<R>, 'onCell'>, room: CSSProperties) => ({
  width: undefined,
  minWidth: room.minWidth,
  onCell: (row: R, index?: number) => {
    const cell = onCell?.(row, index);
    return { ...cell, style: { ...cell?.style, ...room } };
  },
});

const withoutSelection = (props: object) => omit(props, 'selectedRows', 'selectedRowKeys');

/** The column of the boxes keeps its place. */
const NOT_YET = { renderCell: () => null, selectedRowKeys: [], hideSelectAll: true };

const COMING: readonly object[] = Array.from({ length: 8 }, (_, key) => ({ key }));

const asBars = <R,>({ key, title, width, align, fixed, children, isFilling, isGrowing }: ListColumn<R>): object => ({
  ...{ key, title, align, fixed, width: isFilling || isGrowing ? undefined : width },
  ...(children ? { children: children.map(asBars) } : { render: () => <i className="standard-table-bar-coming" /> }),
});

/** A row may lack what a column counts on: then this cell is empty, and the page stays. */
const orNothing =
  <R,>(render: NonNullable<ListColumn<R>['render']>): typeof render =>
  (...cell) => {
    try {
      return render(...cell);
    } catch (error) {
      console.error(error);
      return null;
    }
  };

/** The kit takes the path of a nested value as a list of steps. */
const forKit = <R,>(
  { dataIndex, children, rootSchema: _, isFilling, isGrowing, isRequired, render, ...column }: ListColumn<R>,
  areCellsSame: boolean,
): object => ({
  ...column,
  ...(isRequired && { title: <>{column.title}*</> }),
  ...(render && { render: orNothing(render) }),
  shouldCellUpdate: (row: R, before: R) => !areCellsSame || row !== before,
  ...(!column.onCell && !column.fixed && { onCell: () => ({ style: endingInside(column.width) }) }),
  ...(isGrowing && filling(column, { minWidth: column.width, maxWidth: column.width })),
  ...(isFilling && filling(column, endingInside())),
  dataIndex: dataIndex && toPath(dataIndex),
  ...(children && { children: children.map((child) => forKit(child, areCellsSame)) }),
});
