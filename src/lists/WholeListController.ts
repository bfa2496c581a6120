import type { TableProps } from 'antd';
import type { ListProps, ListRow } from './contract';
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
        if (initListData) return (typeof initListData === 'function' ? await initListData() : initListData) ?? [];
        const rows = await this.readRows();
        return isNewest() ? this.completeRows(rows) : rows;
      },
      (dataSource) => {
        const { schema = {}, pagination } = this.state;
        const { pageSize } = pagination.props;
        const pages = Math.max(Math.ceil(dataSource.length / pageSize), 1);
        return {
          dataSource,
          dataSourceWithColSpanFlag: generateColSpanInDataSource({ dataSource, schema, pagination: { pageSize } }),
          pagination: {
            props: { pageSize, current: Math.min(pagination.props.current, pages), total: dataSource.length },
          },
        };
      },
    );

  onPageChange = (current: number, pageSize: number): void => void this.turnTo(current, pageSize);

  private turnTo(current: number, pageSize: number): Promise<void> {
    const { dataSource, schema = {} } = this.state;
    return this.change({
      pagination: { props: { current, pageSize, total: dataSource.length } },
      dataSourceWithColSpanFlag: generateColSpanInDataSource({ dataSource, schema, pagination: { pageSize } }),
    });
  }

  /** Only drawn cells can be checked, so the pages are turned over. One with an error stays open. */
  protected override async checkRows(): Promise<string[] | undefined> {
    const { schema = {}, dataSource, pagination } = this.state;
    const { current, pageSize } = pagination.props;
    const hasRules = Object.values(schema.properties ?? {}).some(({ uiSchema }) => uiSchema?.rules?.length);
    const isWhole = !hasRules || this.isReadonly || schema.listSchema?.hidePagination;
    const pages = isWhole ? 1 : Math.max(Math.ceil(dataSource.length / pageSize), 1);
    for (let turned = 0; turned < pages; turned += 1) {
      if (turned) await this.turnTo(((current - 1 + turned) % pages) + 1, pageSize);
      const messages = await super.checkRows();
      if (messages?.length) return messages;
    }
    if (pages > 1) await this.turnTo(current, pageSize);
    return undefined;
  }

  onTableChange: TableProps<ListRow>['onChange'] = ({ current = 1, pageSize = 10 }) =>
    this.onPageChange(current, pageSize);
}
