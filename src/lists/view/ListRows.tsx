import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { StandardTable, type StandardTableProps } from '@/components/table/StandardTable';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { ResizeableTitle, RowsForm } from '@/engine';
import type { ListColumn, ListRow, ListState } from '../contract';
import type { ListController } from '../ListController';
import { RowCards } from './RowCards';

type TableSettings = Pick<
  StandardTableProps<ListRow>,
  'hidePagination' | 'hideTableAlert' | 'onChange' | 'dataSourceWithColSpanFlag'
>;

interface Props extends TableSettings {
  list: ListController;
  columns: ListColumn[];
  sums?: ListRow;
  /** Nobody has asked for rows yet, so that there are none says nothing. */
  isUnasked?: boolean;
  /** Takes the search back, if the rows were searched for. */
  onReset?: () => void;
  /** Few rows are expected: the pager comes when there are more than fit a page. */
  isShort?: boolean;
  /** The list stands in a form or a dialog. */
  isInside?: boolean;
  /** Nothing can be done with rows that are ticked. */
  hasNoUseForTicks?: boolean;
  onPageChange?: (page: number, pageSize: number) => void;
  tableRef?: (table: StandardTable<ListRow> | null) => void;
}

/** The rows of a list: a table on a desk, cards on a phone unless the template sets up a table for it. */
export function ListRows(rows: Props) {
  return (
    <RowsForm
      ref={(form) => {
        rows.list.rowsForm = form;
      }}
    >
      <TableOrCards {...rows} />
    </RowsForm>
  );
}

function TableOrCards({
  list,
  columns,
  sums,
  isUnasked,
  onReset,
  isShort,
  isInside,
  hasNoUseForTicks,
  onPageChange,
  tableRef,
  ...settings
}: Props) {
  const { props, state } = list;
  const { schema, failure, selectedRows, selectedRowKeys, pagination } = state;
  const { appConfig, hidePagination } = schema?.listSchema ?? {};
  const isPhone = usePhone();
  const empty = failure ? (
    <ReadFailure failure={failure} retry={() => void list.onQuery({ pageFlag: true })} />
  ) : isUnasked ? (
    <Nothing>{howToSearch(state, isPhone)}</Nothing>
  ) : onReset ? (
    <Nothing onReset={onReset}>{trStr('没有符合条件的记录', 'Nothing matches the search')}</Nothing>
  ) : (
    <Nothing isInside={isShort} />
  );
  const isSelectable = list.hasSelection && !hasNoUseForTicks;
  if (isPhone && !appConfig?.tableConfig) {
    return (
      <RowCards
        list={list}
        columns={columns}
        rows={hidePagination ? state.dataSource : onPage(state.dataSource, pagination.props)}
        sums={sums}
        isSelectable={isSelectable}
        onPageChange={hidePagination ? undefined : onPageChange}
        empty={empty}
        isInside={isShort || isInside}
      />
    );
  }
  return (
    <StandardTable
      ref={tableRef}
      columns={columns}
      data={{
        list: state.dataSource,
        pagination: { ...pagination.props, pageSizeOptions: SIZES, hideOnSinglePage: isShort },
      }}
      rowKey={list.rowKey}
      checked={isSelectable}
      single={props.single}
      selectedRows={selectedRows}
      selectedRowKeys={selectedRowKeys}
      getCheckboxProps={(row) => ({ ...props.getCheckboxProps?.(row), disabled: !list.isSelectable(row) })}
      onSelectRow={list.select}
      onAppRow={isPhone || props.onClickTableItem ? openOnClick(list) : undefined}
      hidePagination={hidePagination || Boolean(failure)}
      appConfig={isPhone ? appConfig : undefined}
      components={{ header: { cell: ResizeableTitle } }}
      loading={state.isQuerying || state.tableLoading}
      drawnFrom={[
        props.params,
        props.user?.allUserIdAndName,
        props.user?.AllGroupIdAndName,
        props.historyDocument,
        props.rootFormData,
        list.isReadonly,
      ]}
      sums={sums}
      // That there is nothing is said only once it is known.
      isComing={state.isQuerying && !state.dataSource.length}
      empty={empty}
      {...settings}
    />
  );
}

/** At a desk the search and its button stand above; a phone has them behind an icon, or a bar without a button. */
function howToSearch({ appHasTopButton, isInFlow, pickerColumns }: ListState, isPhone: boolean): string {
  if (isPhone && appHasTopButton && !isInFlow) return trStr('请点击放大镜查询', 'Tap the magnifying glass to search');
  if (isPhone && pickerColumns) return trStr('请在上方输入查询条件', 'Say above what to look for');
  return trStr('请点击查询', 'Search to see the rows');
}

const openOnClick = (list: ListController) => (row: ListRow, index?: number) => ({
  className: 'list-row-opens',
  onClick: () => list.onClickTableItem(row, index ?? 0),
});

/** Rows that are all in hand stay together in the state. */
function onPage(rows: readonly ListRow[], { current, pageSize }: { current: number; pageSize: number }) {
  return rows.length > pageSize ? rows.slice((current - 1) * pageSize, current * pageSize) : rows;
}

const SIZES = [10, 20, 50, 100, 200];
