/*
 * Reads all rows of a list in one go and keeps them in the state, so that turning a page needs no
 * request. A query stores the rows and then has the page and the marks for joined cells worked out
 * from them; a page change repeats only this second step. Checking the rows uses the same paging
 * state to visit the pages one after the other. Subclasses say only how the rows are read.
 */
import type { TableProps } from 'antd';
import { readCustomerNames } from '@/core/lookups';
import { isChangedCell } from '@/engine/columns/cells';
import type { ColumnField } from '@/engine/columns/columnFields';
import type { ListProps, ListRow, ListState } from './contract';
import { ListController } from './ListController';
import { generateColSpanInDataSource } from './merging';

/** Lists that read all their rows at once and page within them. */
export abstract class WholeListController<P extends ListProps> extends ListController<P> {
  /** The rows, where the screen doesn't give them. */
  protected abstract readRows(): Promise<ListRow[]>;

  onQuery = (): Promise<void> =>
    this.ask(
      async (isNewest) => {
        const { initListData }: ListProps = this.props;
        // Rows given by the screen are taken as they are: neither customer names nor completeRows
        // are applied to them. Null or undefined counts as no rows.
        if (initListData) return (typeof initListData === 'function' ? await initListData() : initListData) ?? [];
        const rows = await this.readRows();
        // Rows come in two shapes, documents with their values in formData and flat records.
        await readCustomerNames({ rows: rows.map((row) => row.content?.formData ?? row) });
        // A newer query may have started during the awaits above; the work of completing is then
        // spared.
        return isNewest() ? this.completeRows(rows) : rows;
      },
      (dataSource) => {
        const { current, pageSize } = this.state.pagination.props;
        // Fewer rows may come back than before. On page 5 with 10 rows a page, an answer of 23
        // rows has 3 pages, so page 3 is shown instead of an empty one.
        return { dataSource, ...this.paged(dataSource, Math.min(current, pagesOf(dataSource, pageSize)), pageSize) };
      },
    );

  onPageChange = (current: number, pageSize: number): void =>
    void this.change(this.paged(this.state.dataSource, current, pageSize));

  /** Cells are joined within a page, so the marks change with its size. */
  private paged(dataSource: ListRow[], current: number, pageSize: number): Partial<ListState> {
    const { schema = {} } = this.state;
    const { hidePagination } = schema.listSchema ?? {};
    const isApart = (row: ListRow, column: ColumnField) => isChangedCell({ list: this, row }, column);
    const options = { dataSource, schema, hidePagination, pagination: { pageSize }, isApart };
    return {
      pagination: { props: { current, pageSize, total: dataSource.length } },
      dataSourceWithColSpanFlag: generateColSpanInDataSource(options),
    };
  }

  /** Only drawn cells can be checked, so the pages are turned over. One with an error stays open. */
  protected override async checkRows(): Promise<string[] | undefined> {
    const { schema = {}, dataSource, pagination } = this.state;
    const { current, pageSize } = pagination.props;
    const hasRules = Object.values(schema.properties ?? {}).some(({ uiSchema }) => uiSchema?.rules?.length);
    // One pass is enough if no field has rules, nothing can be edited or all rows are on one page.
    const isWhole = !hasRules || this.isReadonly || schema.listSchema?.hidePagination;
    const pages = isWhole ? 1 : pagesOf(dataSource, pageSize);
    const turnTo = (page: number) => this.change({ pagination: { props: { ...pagination.props, current: page } } });
    for (let turned = 0; turned < pages; turned += 1) {
      // Starts at the open page and wraps around: from page 3 of 4 it goes on to 4, 1 and 2. The
      // change is awaited because the next check needs the cells of that page.
      if (turned) await turnTo(((current - 1 + turned) % pages) + 1);
      const messages = await super.checkRows();
      if (messages?.length) return messages;
    }
    // Without errors the user is back on the page where the check began.
    if (pages > 1) await turnTo(current);
    return undefined;
  }

  onTableChange: TableProps<ListRow>['onChange'] = ({ current = 1, pageSize = 10 }) =>
    this.onPageChange(current, pageSize);
}

/**
 * An empty list still has one page, which keeps the current page at 1 or above: 0 rows give 1, 21
 * rows at 10 a page give 3.
 */
const pagesOf = (rows: readonly ListRow[], pageSize: number): number => Math.max(Math.ceil(rows.length / pageSize), 1);
