import { Pagination, type PaginationProps } from 'antd';
import { trStr } from '@/core/utilsI18n';

export const TotalText = (total: number): string =>
  trStr(`共${total}条记录`, total === 1 ? '1 item in total' : `Total ${total} items`);

/** The kit's pager with the number of records in front. */
export const TotalPagination = (props: PaginationProps) => <Pagination showTotal={TotalText} {...props} />;
