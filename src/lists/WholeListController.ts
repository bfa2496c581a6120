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
      async () => {
        const { initListData }: ListProps = this.props;
        if (initListData) return (typeof initListData === 'function' ? await initListData() : initListData) ?? [];
        return this.completeRows(await this.readRows());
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

  onPageChange = (current: number, pageSize: number): void => {
    const { dataSource, schema = {} } = this.state;
    void this.change({
      pagination: { props: { current, pageSize, total: dataSource.length } },
      dataSourceWithColSpanFlag: generateColSpanInDataSource({ dataSource, schema, pagination: { pageSize } }),
    });
  };

  onTableChange: TableProps<ListRow>['onChange'] = ({ current = 1, pageSize = 10 }) =>
    this.onPageChange(current, pageSize);
}
